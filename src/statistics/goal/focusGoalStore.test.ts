/*
 * Tests the goal store end to end over a fake key-value storage, from a saved revision to the
 * hours that a day resolves to. Each test opens a store, waits for its first read, then saves and
 * looks at the first week of March. The fake's entries are shared by the stores of one test, which
 * is how a restart is played, and are reset after it.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import { ALL_FOCUS_GOAL_WEEKDAYS, type FocusGoalRevision } from "./focusGoal";
import { FOCUS_GOAL_STORAGE_KEY } from "./focusGoalStorage";
import { createFocusGoalStore } from "./focusGoalStore";

afterEach(() => keyValueStore.reset());

/** March 2026 begins on a Sunday. */
const from = (day: number, fields: Partial<FocusGoalRevision> = {}): FocusGoalRevision => ({
  activeWeekdays: ALL_FOCUS_GOAL_WEEKDAYS,
  effectiveFromDayKey: `2026-03-0${day}`,
  enabled: true,
  goalHours: 2,
  ...fields,
});

async function open(stored?: unknown) {
  // Storage is filled before the store starts, since the first read happens in start. Without an
  // argument the entries stay as they are, so a second open sees what the first one saved.
  if (stored) keyValueStore.entries.set(FOCUS_GOAL_STORAGE_KEY, JSON.stringify(stored));
  const store = createFocusGoalStore();
  await store.start();
  return {
    goal: store.goal.get,
    save: store.goal.get().saveRevision,
    /** The hours of the month's first seven days. */
    week: () =>
      [1, 2, 3, 4, 5, 6, 7].map(
        (day) => store.goal.get().resolveGoalForDay(`2026-03-0${day}`)?.goalHours ?? 0,
      ),
  };
}

test("every day keeps the goal that it had, over a restart", async () => {
  const { save } = await open();
  // The four saves start together; the store's queue runs them in turn, so none works from a stale
  // history.
  await Promise.all([
    save(from(2)),
    save(from(3, { goalHours: 13 })),
    save(from(4, { enabled: false })),
    save(from(5, { goalHours: 2.5, activeWeekdays: [6, 4, 4, 9] })),
  ]);
  // 13 hours are capped at 12 and 2.5 become 3. The 5th is a Thursday (4) and the 7th a Saturday
  // (6), so the 6th has no goal.
  expect((await open()).week()).toEqual([0, 2, 12, 0, 3, 0, 3]);
});

test("a save replaces its day and all later ones, and adds nothing that only repeats", async () => {
  const { goal, save, week } = await open({
    version: 1,
    revisions: [from(6, { goalHours: 5 }), from(2), from(4, { goalHours: 3 })],
  });
  // The stored revisions were out of order, yet each day finds the latest one at or before it.
  expect(week()).toEqual([0, 2, 2, 3, 3, 5, 5]);
  expect(await save(from(4))).toBe(true);
  // The revisions of the 4th and the 6th are gone, and the new one equals that of the 2nd, so it
  // is not added.
  expect(goal().preferences.revisions).toEqual([from(2)]);
});

test.each([{ activeWeekdays: [7, -1] }, { effectiveFromDayKey: "2026-02-30" }, { goalHours: Number.NaN }])(
  "%j is refused and writes nothing",
  async (fields) => {
    expect(await (await open()).save(from(2, fields))).toBe(false);
    expect(keyValueStore.entries.size).toBe(0);
  },
);

test.each([
  from(3, { goalHours: 13 }),
  from(3, { activeWeekdays: [1, 1] }),
  from(3, { effectiveFromDayKey: "2026-3-3" }),
  from(2),
])("a record with the revision %j counts as none", async (second) => {
  expect((await open({ version: 1, revisions: [from(2), second] })).goal().latestRevision).toBeNull();
});

test("a history that could not be read is not written over, and a failed write shows nothing", async () => {
  keyValueStore.failReads = new Error("locked");
  const { goal, save, week } = await open({ version: 1, revisions: [from(1, { goalHours: 4 })] });
  expect(goal().isReady).toBe(true);
  // The save tries the read again, and that fails too, so nothing is written.
  expect(await save(from(3))).toBe(false);
  keyValueStore.failReads = null;
  expect(await save(from(3))).toBe(true);
  keyValueStore.failWrites = new Error("full");
  expect(await save(from(5, { goalHours: 9 }))).toBe(false);
  // The 4 hours of the stored history survive, and the 9 hours whose write failed never show.
  expect(week()).toEqual([4, 4, 2, 2, 2, 2, 2]);
});
