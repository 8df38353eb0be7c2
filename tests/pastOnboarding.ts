import type { BrowserContext } from "playwright-core";

/** The record of someone who has met the app before. That of a new user would shorten the first round. */
export const PAST_ONBOARDING = {
  key: "@ostrel/onboarding/v1",
  value: JSON.stringify({ version: 1, audience: "existing", status: "done" }),
};

/** The app opens on home in this browser, as for someone who has met it before. */
export const skipOnboarding = (browser: Pick<BrowserContext, "addInitScript">) =>
  browser.addInitScript(meetTheApp, PAST_ONBOARDING);

/** Runs in each page before the app, whose own opening of the database waits for this one. */
function meetTheApp({ key, value }: typeof PAST_ONBOARDING): void {
  // A page without an address has no database.
  if (location.origin === "null") return;
  const opening = indexedDB.open("ostrel");
  opening.onupgradeneeded = () => opening.result.createObjectStore("records").put(value, key);
  opening.onsuccess = () => opening.result.close();
}
