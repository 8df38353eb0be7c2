/*
 * Runs the habit storage against the fake key-value store and looks at the raw entries, so that
 * the order of writes and removals is checked as well as the data. Most checks read through a new
 * storage, which knows no head yet and must find its way from the entries alone. The last test
 * covers the watchdog on a stopped clock.
 */
import { captureError } from "@/core/errors/captureError";
import { testData, testHabit } from "@/habits/records/testHabits";
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { stopClock } from "@tests/clock";
import {
  createHabitStorage,
  HABITS_STORAGE_KEY as HEAD,
  habitsPieceKey,
  hasSavedHabitActivity,
  LEGACY_HABITS_STORAGE_KEY as LEGACY,
  splitHabitsText,
} from "./habitStorage";
import { observeHabitStorage } from "./observeHabitStorage";

jest.mock("@/core/errors/captureError");

const { entries } = keyValueStore;
const small = testData(testHabit("s"));
/**
 * Long enough as text to need two pieces, where the small data fits in one.
 */
const large = testData(testHabit("s".repeat(5000)));

afterEach(() => {
  keyValueStore.reset();
  jest.restoreAllMocks();
});

test("a cut never parts a surrogate pair", () => {
  // The emoji takes two code units, so a cut at 3 would fall inside it. The first piece stops at
  // 2, the second runs from 2 to 5, and "d" is left.
  expect(splitHabitsText("ab🌱cd", 3)).toEqual(["ab", "🌱c", "d"]);
});

test("long data goes in pieces and comes back whole; only the newest generation stays", async () => {
  const storage = createHabitStorage();
  expect([await storage.loadHabits(), await hasSavedHabitActivity(), entries.size]).toEqual([
    testData(),
    false,
    0,
  ]);
  await storage.persistHabits(small);
  await storage.persistHabits(large);
  expect([...entries.keys()].sort()).toEqual([HEAD, habitsPieceKey(2, 0), habitsPieceKey(2, 1)]);
  expect([await createHabitStorage().loadHabits(), await hasSavedHabitActivity()]).toEqual([large, true]);
});

test("a write that is cut off before its head leaves the old data, and its pieces go at the next load", async () => {
  const storage = createHabitStorage();
  await storage.persistHabits(small);
  // Only the head goes through setItem, after multiSet has stored the pieces, so this failure
  // leaves generation 2 without a head.
  jest.spyOn(keyValueStore, "setItem").mockRejectedValueOnce(new Error("full"));
  await expect(storage.persistHabits(large)).rejects.toThrow("full");
  expect(await createHabitStorage().loadHabits()).toEqual(small);
  expect([...entries.keys()].sort()).toEqual([HEAD, habitsPieceKey(1, 0)]);
});

test("the single value of an older version is moved once, and stays", async () => {
  const old = JSON.stringify({ ...small, version: 9 });
  entries.set(LEGACY, old);
  expect([await hasSavedHabitActivity(), entries.size]).toEqual([true, 1]);
  const storage = createHabitStorage();
  expect(await storage.loadHabits()).toEqual(small);
  await storage.persistHabits(testData());
  // The load has already written a head, so the emptied data wins over the old value, which would
  // otherwise bring the deleted habits back.
  expect([await createHabitStorage().loadHabits(), entries.get(LEGACY)]).toEqual([testData(), old]);
});

// The last case swaps two characters for two others, so the length still fits the head and only
// the parser can refuse it.
test.each<[string, () => void]>([
  ["Invalid habits head", () => entries.set(HEAD, '{"layout":2,"generation":1,"pieces":2,"length":9}')],
  ["Missing habits piece", () => entries.delete(habitsPieceKey(1, 1))],
  ["Incomplete habits pieces", () => entries.set(habitsPieceKey(1, 1), "}")],
  [
    "Invalid stored habits",
    () => entries.set(habitsPieceKey(1, 0), entries.get(habitsPieceKey(1, 0))!.replace(":10,", ":11,")),
  ],
])("damage fails with %s and is left as it is", async (message, damage) => {
  await createHabitStorage().persistHabits(large);
  // A load that succeeds removes pieces its head does not name. This one must survive a load that
  // fails.
  entries.set(habitsPieceKey(7, 0), "perhaps the rest");
  damage();
  const before = new Map(entries);
  await expect(createHabitStorage().loadHabits()).rejects.toThrow(`${message}; preserve the original data`);
  await expect(hasSavedHabitActivity()).rejects.toThrow(message);
  expect(entries).toEqual(before);
});

test("the watchdog reports a failure, and a wait only when the user sat through it", async () => {
  const clock = stopClock("2026-03-02T09:00");
  const reports = () => jest.mocked(captureError).mock.calls.map(([, context]) => context?.diagnostics);
  const hang = () => void observeHabitStorage("save", () => new Promise(() => undefined));
  hang();
  // Leaving the front clears the timer, and coming back starts no new one, so 9 seconds pass
  // without a report.
  moveApp("background");
  moveApp("active");
  await observeHabitStorage("load", async () => undefined);
  await clock.advance(9000);
  expect(reports()).toEqual([]);

  hang();
  await clock.advance(20_000);
  await expect(observeHabitStorage("load", () => Promise.reject(new Error("gone")))).rejects.toThrow("gone");
  expect(reports()).toEqual([
    { phase: "save", code: "slow" },
    { phase: "load", code: "rejected" },
  ]);
});
