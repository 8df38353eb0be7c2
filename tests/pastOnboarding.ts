/** The record of someone who has met the app before. That of a new user would shorten the first round. */
export const PAST_ONBOARDING = {
  key: "@ostrel/onboarding/v1",
  value: JSON.stringify({ version: 1, audience: "existing", status: "done" }),
};

/** The `storageState` of a browser in which the app at this origin opens on home. */
export function pastOnboarding(origin: string) {
  const store = (name: string, ...records: object[]) => ({
    name,
    autoIncrement: false,
    indexes: [],
    records,
  });
  // Playwright closes its page without waiting for the commit, which on a busy machine loses the record.
  // It does wait for the second write to be answered, and that comes only after the first is committed.
  const indexedDB = [
    { name: "ostrel", version: 1, stores: [store("records", PAST_ONBOARDING), store("waiting")] },
    { name: "ostrel", version: 1, stores: [store("waiting", { key: "done", value: "" })] },
  ];
  return { cookies: [], origins: [{ origin, localStorage: [], indexedDB }] };
}

/**
 * Runs in each page before the app, whose own opening of the database waits for this one. A `storageState` would do
 * the same on a page of its own, which takes a second.
 */
export function meetTheApp({ key, value }: typeof PAST_ONBOARDING): void {
  // A page without an address has no database.
  if (location.origin === "null") return;
  const opening = indexedDB.open("ostrel");
  opening.onupgradeneeded = () => opening.result.createObjectStore("records").put(value, key);
  opening.onsuccess = () => opening.result.close();
}
