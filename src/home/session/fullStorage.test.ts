/*
 * Makes the database and the key-value store refuse writes while a focus round ends, then gives
 * room back and expects the round to be kept without any further action. The database module is
 * replaced by a wrapper whose run and transaction reject while mockDisk.isFull is set. Between the
 * two states, hasUnsaved must go from true to false.
 */
import { hasUnsaved } from "@/core/storage/unsaved";
import { keyValueStore } from "@/platform/keyValue.fake";
import { MINUTE, openHome } from "./testHome";

const mockDisk = { isFull: false };

jest.mock("@/platform/database.fake", () => {
  const real = jest.requireActual<typeof import("@/platform/database.fake")>("@/platform/database.fake");
  const write =
    (operation: (...args: never[]) => Promise<unknown>) =>
    (...args: never[]) =>
      mockDisk.isFull ? Promise.reject(new Error("database or disk is full")) : operation(...args);
  return {
    ...real,
    async openDatabase(name: string) {
      const database = await real.openDatabase(name);
      return { ...database, run: write(database.run), transaction: write(database.transaction) };
    },
  };
});

test("a round that a full storage refused is told of, and kept once there is room", async () => {
  jest.spyOn(console, "error").mockImplementation(() => undefined);
  const home = await openHome();
  await home.start("رياضيات");
  await home.phone.pass(24 * MINUTE);
  mockDisk.isFull = true;
  keyValueStore.failWrites = new Error("QuotaExceededError");
  // This spans minutes 24 to 26, so the round of 25 minutes ends while both stores refuse. Hence
  // the 1500 seconds expected below.
  await home.phone.pass(2 * MINUTE);
  expect(hasUnsaved.get()).toBe(true);

  mockDisk.isFull = false;
  keyValueStore.failWrites = null;
  await home.phone.pass(MINUTE / 2);
  expect(hasUnsaved.get()).toBe(false);
  await home.reopenAfter(1000);
  expect(home.phone.state).toMatchObject({ phase: "shortBreak", status: "running" });
  expect(home.flowers()).toHaveLength(1);
  expect(await home.readSessions("completed_focus_seconds AS seconds")).toEqual([{ seconds: 1500 }]);
});
