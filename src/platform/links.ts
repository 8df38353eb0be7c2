import { Linking } from "react-native";

/** False when nothing on the device opened the address. */
export async function openLink(address: string): Promise<boolean> {
  return Linking.openURL(address).then(
    () => true,
    () => false,
  );
}

export type SystemPage = "app" | "notifications" | "sound" | "exactAlarms";

/** Opens a page of the system's settings; false when it has no such page. */
export async function openSystemPage(page: SystemPage): Promise<boolean> {
  throw new Error(`not built yet: ${page}`);
}
