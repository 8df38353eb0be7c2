import { openAuthSessionAsync } from "expo-web-browser";

/** Whether a sign-in page of this origin can lead back into the app. */
export function canOpenAuthSession(_origin: string): boolean {
  return true;
}

/** Shows the page until it leads to the app's link, and answers that link; null when the user closed it. */
export async function openAuthSession(address: string, returnLink: string): Promise<string | null> {
  const result = await openAuthSessionAsync(address, returnLink);
  return result.type === "success" ? result.url : null;
}
