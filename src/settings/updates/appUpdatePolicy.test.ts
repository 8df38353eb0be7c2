/*
 * Pins down what the update policy accepts: how versions compare, which addresses count as the
 * app's own store listing, and which documents are refused. Most listing cases bend one valid
 * address in a single place, so a failing row names the part that is no longer checked.
 */
import { STORE_URL } from "@tests/servers/services/appUpdates";
import { parseAppUpdate } from "./appUpdatePolicy";
import { isNewerAppVersion } from "./appVersion";
import { isAppStoreUrl } from "./isAppStoreUrl";

jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);

// Parts compare as numbers: 1.10.0 is newer than 1.9.0, though it sorts lower as text. A malformed
// or missing version gives false and doesn't throw.
test.each([
  ["2.0.0", "1.9.9999", true],
  ["1.10.0", "1.9.0", true],
  ["1.2.3", "1.2.3", false],
  ["1.2.9", "1.3.0", false],
  ["2.0", "1.0.0", false],
  ["02.0.0", "1.0.0", false],
  ["2.0.0\n", "1.0.0", false],
  ["2.0.0", null, false],
])("%j is newer than %j: %s", (candidate, installed, isNewer) => {
  expect(isNewerAppVersion(candidate, installed)).toBe(isNewer);
});

// The URL parser trims a leading space and reads a backslash as a slash, so those two rows need a
// check of the raw text. Port 443 is the default of https and is accepted; 8443 is not.
test.each([
  [`${STORE_URL}&hl=ar`, "android", true],
  [STORE_URL.replace(".com/", ".com:443/"), "android", true],
  [`${STORE_URL}&id=com.other`, "android", false],
  [`${STORE_URL}&id[]=com.other`, "android", false],
  [`${STORE_URL}.other`, "android", false],
  [`${STORE_URL}#more`, "android", false],
  [` ${STORE_URL}`, "android", false],
  [STORE_URL.replace("https", "http"), "android", false],
  [STORE_URL.replace("//", "//user@"), "android", false],
  [STORE_URL.replace(".com/", ".com:8443/"), "android", false],
  [STORE_URL.replace(".com/", ".com\\"), "android", false],
  [STORE_URL.replace(".com/", ".com.other.test/"), "android", false],
  [STORE_URL.replace("details", "dev"), "android", false],
  [STORE_URL, "ios", false],
  ["https://apps.apple.com/eg/app/ostrel/id123456/", "ios", true],
  ["https://apps.apple.com/app/id1234567", "ios", false],
] as const)("%s is the app's listing on %s: %s", (url, platform, isOwn) => {
  expect(isAppStoreUrl(url, platform)).toBe(isOwn);
});

const entry = { recommendedVersion: "2.0.0", description: " جديد", storeUrl: STORE_URL };
const policyWith = (change: object) => ({
  schemaVersion: 1,
  platforms: { android: { ...entry, ...change } },
});

test("a policy gives its platform's entry and nothing else, or none", () => {
  // The unknown field is dropped, the missing minimum becomes null, and the description keeps its
  // leading space.
  expect(parseAppUpdate(policyWith({ extra: 1 }), "android")).toEqual({ ...entry, minimumVersion: null });
  // Null says that the platform has no update; leaving the platform out is an error, as the cases
  // below show.
  expect(parseAppUpdate({ schemaVersion: 1, platforms: { android: null } }, "android")).toBeNull();
});

test.each([
  [{ ...policyWith({}), schemaVersion: 2 }, "Invalid app update response"],
  [{ schemaVersion: 1, platforms: {} }, "Invalid platform update"],
  [policyWith({ description: "ج".repeat(241) }), "Invalid platform update"],
  [policyWith({ description: "سطر\nآخر" }), "Invalid platform update"],
  [policyWith({ description: "<b>" }), "Invalid platform update"],
  [policyWith({ description: "  " }), "Invalid platform update"],
  [policyWith({ storeUrl: "https://other.test/" }), "Invalid platform update"],
  [policyWith({ minimumVersion: "" }), "Invalid minimum version"],
])("a broken policy is refused (%#)", (document, message) => {
  // toThrow with a string looks for it within the message, so each row also tells which check
  // refused the document.
  expect(() => parseAppUpdate(document, "android")).toThrow(message);
});
