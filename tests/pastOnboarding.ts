/** The record of someone who has met the app before. That of a new user would shorten the first round. */
export const PAST_ONBOARDING = {
  key: "@ostrel/onboarding/v1",
  value: JSON.stringify({ version: 1, audience: "existing", status: "done" }),
};

/** The `storageState` of a browser in which the app at this origin opens on home. */
export function pastOnboarding(origin: string) {
  const records = { name: "records", autoIncrement: false, indexes: [], records: [PAST_ONBOARDING] };
  const indexedDB = [{ name: "ostrel", version: 1, stores: [records] }];
  return { cookies: [], origins: [{ origin, localStorage: [], indexedDB }] };
}
