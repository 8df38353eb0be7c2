/*
 * Checks what the account code accepts from the service, from the settings and from the device's
 * storage, and when a backup is due and how its age is told. The parser cases each alter one valid
 * sample, so a refusal comes from that change. The storage test goes through the fake key-value
 * store.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import { emptyImageRecovery, readAccountMetadata, saveAccountMetadata } from "./accountMetadata";
import { accountOrigin } from "./accountOrigin";
import { parseBackupStatus, parseProfile } from "./accountRecords";
import { readSession, saveSession } from "./accountSession";
import { relativeBackupTime, shouldBackUp } from "./backupRules";

// A plain object stands in for the settings, so that a test can set another origin; accountOrigin
// reads it anew on each call.
jest.mock("@/core/settings", () => ({ BACKEND_ORIGIN: "" }));
const settings = jest.requireMock("@/core/settings");

const backup = { updatedAt: 5, size: 9, contractVersion: 1 };
const profile = { id: "apple:1", provider: "apple", name: "", email: null, backup: null };

// A backup of null is taken, but a missing one is not. The long id has 271 characters, one more
// than allowed, and the last row lacks more pictures than it names.
test.each([
  [{}, true],
  [{ backup: undefined }, false],
  [{ id: "google:1" }, false],
  [{ id: "apple:".padEnd(271, "1") }, false],
  [{ backup }, true],
  [{ backup: { ...backup, size: -1 } }, false],
  [{ backup: { ...backup, images: { total: 1, missing: 2 } } }, false],
])("a profile with %j is taken: %s", (change, isTaken) => {
  expect(parseProfile({ ...profile, ...change }) !== null).toBe(isTaken);
});

// Three copies are the most. Two with the same time are refused, as the time serves as the
// revision, and so is a list with one unreadable copy.
test.each([
  [[1, 2, 3], true],
  [[1, 2, 3, 4], false],
  [[1, 1], false],
  [[1, 1.5], false],
])("a status with the recovery copies %j is taken: %s", (times, isTaken) => {
  const recovery = times.map((updatedAt) => ({ ...backup, updatedAt }));
  expect(parseBackupStatus({ version: 1, current: null, recovery }) !== null).toBe(isTaken);
});

test.each([
  "",
  "http://a.test",
  "https://a.test/api",
  "https://me@a.test",
  "https://a.test/?a",
  "https://a.test/#a",
])('"%s" is no origin of accounts', (origin) => {
  settings.BACKEND_ORIGIN = origin;
  expect(accountOrigin).toThrow("not-configured");
});

test("what was stored for one server is not used with another", async () => {
  const origin = (settings.BACKEND_ORIGIN = "https://a.test");
  const token = "t".repeat(43);
  const known = { profile: parseProfile(profile)!, backupEnabled: true, lastHash: null, lastBackupAt: null };
  const metadata = { version: 2, origin, ...known, imageRecovery: emptyImageRecovery() } as const;
  await saveSession(token);
  // Not awaited on purpose: the read below must wait for this write by itself.
  void saveAccountMetadata(metadata);
  expect([await readAccountMetadata(origin), await readSession()]).toEqual([metadata, token]);
  settings.BACKEND_ORIGIN = "https://b.test";
  expect([await readAccountMetadata(accountOrigin()), await readSession()]).toEqual([null, null]);
  // Read with the matching origin, so that only the damaged recovery state can explain the null.
  keyValueStore.entries.set("@vererazu/account/v1", JSON.stringify({ ...metadata, imageRecovery: {} }));
  expect(await readAccountMetadata(origin)).toBeNull();
});

test("unchanged data is due after a day, and when the clock went back", () => {
  // Both hashes are equal, so the age alone decides: one millisecond short of a day is not due, a
  // full day is.
  expect([86_399_999, 86_400_000, -1].map((age) => shouldBackUp(5, "h", "h", 5 + age))).toEqual([
    false,
    true,
    true,
  ]);
});

test("a backup's age is told in its largest whole unit", () => {
  const unit = (name: string) => (count: number) => count + name;
  const texts = { never: "never", justNow: "now", minutes: unit("m"), hours: unit("h"), days: unit("d") };
  // Units are cut off, not rounded: 1439 minutes are 23 hours. A time in the future reads as just
  // now.
  const told = [-5, 0.9, 1, 60, 1439, 1440].map((minutes) => relativeBackupTime(0, minutes * 60_000, texts));
  expect(told).toEqual(["now", "now", "1m", "1h", "23h", "1d"]);
});
