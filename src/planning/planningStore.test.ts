/*
 * Runs the real store and repository against a fake database and compares what the store holds in
 * memory with what a second store reads back from the same file. Opening another store is how a
 * test looks at the file, because a new store starts empty and loads everything again. The tests
 * cover undo, the two-step load, the number of rows written, failed saves, refused changes and
 * damaged rows. Timing matters: the store starts its reminder synchronisation without waiting for
 * it, so some steps pause before they go on.
 */
import { addDays, toLocalDayKey } from "@/core/time/days";
import { openDatabase, resetDatabases } from "@/platform/database.fake";
import { notifications } from "@/platform/notifications.fake";
import { listPlanningOccurrences, listUnscheduledPlanningOccurrences } from "./model/occurrences";
import { keyOfState } from "./model/occurrenceStates";
import { EMPTY_PLANNING_DATA, type PlanningData } from "./model/planningData";
import { createPlanningRecurrence as repeat } from "./model/planningRecurrence";
import { calendarOf, input, on, planOf } from "./model/testPlan";
import { createPlanningStore } from "./planningStore";
import { createPlanningRepository, PLANNING_DATABASE_NAME } from "./storage/planningRepository";

const DAY = "2025-03-10";
const openFile = () => openDatabase(PLANNING_DATABASE_NAME);
/**
 * Gives work that nobody awaits, such as the load begun by `start` or a reminder synchronisation,
 * time to finish.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 5));

/**
 * `data` in the answer is a snapshot from just after the load and stays as it was; `state()` and
 * `getLatestData()` follow later changes. A failed load does not throw here, it only shows in the
 * flags.
 */
async function openStore(open = openFile) {
  const { planning } = createPlanningStore(createPlanningRepository(open));
  await planning.get().retryStorage();
  return { ...planning.get(), state: planning.get, subscribe: planning.subscribe };
}

/** The order of the states means nothing. */
function sorted(data: PlanningData) {
  const states = [...data.occurrenceStates].sort((a, b) => keyOfState(a).localeCompare(keyOfState(b)));
  return { ...data, occurrenceStates: states };
}

/**
 * SQLite counts the rows changed since the connection was opened, so only the difference between
 * two readings says anything.
 */
async function countWrites() {
  return (await (await openFile()).first<{ count: number }>("SELECT total_changes() AS count"))!.count;
}

afterEach(async () => {
  // The wait has to come first: a synchronisation still running would otherwise put notifications
  // into the fake after its reset, where the next test would find them.
  await settle();
  resetDatabases();
  notifications.reset();
});

test("after every kind of change and its undo, the file holds what memory holds", async () => {
  const store = await openStore();
  // Looked up when a change runs, not when the list is built, since each change works on what the
  // earlier ones left behind.
  const at = (day: string) => on(store.getLatestData(), day);
  const focusPlan = { focusMinutes: 40, rounds: 2, shortBreakMinutes: 5, longBreakMinutes: 0 };
  const weekly = input("a", DAY, {
    recurrence: repeat("weekly", [1, 2], null, null, 9),
    focusPlan,
    notes: "n",
  });
  const changes = [
    () => store.createIntention(weekly, "a"),
    () => store.createIntention(input("b", DAY), "b"),
    () => store.toggleOccurrence(at("2025-03-18")),
    () => store.reorderIntentions(["imported-b", "imported-a"]),
    () => store.toggleOccurrence(at(DAY)),
    () => store.updateOccurrence(at("2025-03-17"), { ...weekly, scheduledDate: "2025-03-24" }, "future"),
    () =>
      store.moveOccurrences(listPlanningOccurrences(store.getLatestData(), DAY, "2025-03-11"), "2025-03-12"),
    () => store.deleteOccurrence(at("2025-03-25"), "single"),
  ];
  for (const change of changes) {
    const before = store.getLatestData();
    // Done, undone and compared with the state before, then done again so that the next change
    // builds on it. The undo is a save of its own, so the file must come back as well as the
    // memory.
    await change();
    expect(await store.undoLastMutation()).toBe(true);
    expect(sorted((await openStore()).data)).toEqual(sorted(before));
    await change();
    expect(store.getLatestData()).not.toEqual(before);
    expect(sorted((await openStore()).data)).toEqual(sorted(store.getLatestData()));
  }
});

test("the start reads what today shows, and the first change all that was before it", async () => {
  const today = toLocalDayKey(Date.now());
  const past = addDays(today, -400);
  const before = await openStore();
  await before.createIntention(input("missed", past));
  await before.createIntention(input("series", past, { recurrence: repeat("daily") }));
  await before.createIntention(input("undated", null));
  await before.createIntention(input("today", today));
  await before.toggleOccurrence(on(before.getLatestData(), today));
  const whole = before.getLatestData();

  const { planning, start } = createPlanningStore(createPlanningRepository(openFile));
  const stop = start();
  await settle();
  const { data, isReady, hasToday } = planning.get();
  // "missed" is the one left out: a single day 400 days ago shows nothing today, while the series
  // still reaches today and "undated" has no day at all.
  expect({ isReady, hasToday, count: data.intentions.length }).toEqual({
    isReady: false,
    hasToday: true,
    count: 3,
  });
  expect(listPlanningOccurrences(data, today, today)).toEqual(listPlanningOccurrences(whole, today, today));
  expect(listUnscheduledPlanningOccurrences(data)).toEqual(listUnscheduledPlanningOccurrences(whole));

  // The store has only today's part here, so this change first reads the whole plan. All four
  // titles must still be in the file afterwards.
  await planning.get().reorderIntentions(whole.intentions.map(({ id }) => id).reverse());
  const titles = (await openStore()).data.intentions.map(({ title }) => title);
  expect(titles.sort()).toEqual(["missed", "series", "today", "undated"]);
  stop();
});

test("a tick writes one row; what changes nothing writes none and keeps the undo step", async () => {
  const store = await openStore();
  const capture = { title: "read", pathId: "p", sourceSessionId: "s", scheduledDate: DAY };
  await store.captureFocusIntention(capture);
  await store.createIntention(input("a", DAY), "key");
  const before = await countWrites();
  await store.toggleOccurrence(on(store.getLatestData(), DAY));
  // The same capture and the same key again: both rules hand back the data they were given, so
  // there is no save and the undo step of the tick survives. Only the tick adds to the count.
  await store.captureFocusIntention(capture);
  await store.createIntention(input("other", DAY), "key");
  expect(await countWrites()).toBe(before + 1);
  expect([await store.undoLastMutation(), await store.undoLastMutation()]).toEqual([true, false]);

  await store.toggleOccurrence(on(store.getLatestData(), DAY));
  // Another `pathId` makes this capture a real change. It is saved without an undo step, which
  // also drops the one left by the tick.
  await store.captureFocusIntention({ ...capture, pathId: "another" });
  expect(await store.undoLastMutation()).toBe(false);
});

test("a save that fails half-way changes nothing, and the next change goes on from before it", async () => {
  const store = await openStore();
  // ABORT takes back only the statement that failed, so any row written earlier in the same save
  // has to be undone by the repository.
  await (
    await openFile()
  ).exec(
    "CREATE TRIGGER full BEFORE INSERT ON planning_occurrence_states BEGIN SELECT RAISE(ABORT, 'disk is full'); END",
  );
  const failed = store.captureFocusIntention({
    title: "lost",
    pathId: "p",
    sourceSessionId: "s",
    scheduledDate: DAY,
  });
  await expect(failed).rejects.toThrow("full");
  expect(store.state()).toMatchObject({ isReady: true, hasStorageError: true, data: EMPTY_PLANNING_DATA });
  // The trigger is still there, but an intention without an occurrence state does not set it off.
  await store.createIntention(input("kept", DAY));
  expect(store.state().hasStorageError).toBe(false);
  expect(calendarOf((await openStore()).data)).toEqual(["03-10 kept"]);
});

test("until a load has succeeded nothing is written or cancelled, and one of the two flags always holds", async () => {
  await (
    await openStore()
  ).createIntention(input("a", DAY, { recurrence: repeat("daily"), reminderMinutes: 600 }));
  await settle();
  let isBroken = true;
  // The first load fails; once `isBroken` is false the same store can open the file.
  const store = await openStore(() => (isBroken ? Promise.reject(new Error("locked")) : openFile()));
  const flags: boolean[] = [];
  store.subscribe(() => flags.push(store.state().isReady || store.state().hasStorageError));
  isBroken = false;

  // The file could be opened by now, yet a change does not repeat a failed load by itself, so all
  // four are refused.
  const refused = [
    store.createIntention(input("b", DAY)),
    store.undoLastMutation(),
    store.createBackup(),
    store.restoreBackup(planOf()),
  ];
  expect((await Promise.allSettled(refused)).map(({ status }) => status)).toEqual(Array(4).fill("rejected"));
  // With the empty data of the failed load a synchronisation would cancel the twelve reminders set
  // before; it returns early instead.
  await store.retryReminders();
  expect(notifications.planned.size).toBe(12);
  expect(store.state()).toMatchObject({ isReady: false, hasStorageError: true });

  // Not awaited on purpose: the creation queues behind the load and therefore sees "a".
  void store.retryStorage();
  await store.createIntention(input("b", DAY));
  expect(store.getLatestData().intentions.map(({ title }) => title)).toEqual(["a", "b"]);
  expect(flags).not.toContain(false);
});

test("many pages load in their order; damaged rows are skipped, stay, and do not upset a later reorder", async () => {
  // Counts down from t999 to t0, so the load order cannot be mistaken for the order of the names.
  // Row 0 is t999, row 3 is t996.
  const titles = Array.from({ length: 1000 }, (_, index) => `t${999 - index}`);
  await (await openStore()).restoreBackup(planOf(...titles.map((title) => input(title, DAY))));
  const file = await openFile();
  await file.exec(`
    UPDATE planned_intentions SET scheduled_date = 'soon' WHERE sort_order = 0;
    UPDATE planned_intentions SET recurrence_kind = 'weekly', recurrence_weekdays = '{' WHERE sort_order IN (1, 2);
    UPDATE planned_intentions SET focus_plan = '{"rounds":0}' WHERE sort_order = 3;
    INSERT INTO planning_occurrence_states VALUES ('t999', '${DAY}', 'open', NULL, NULL, NULL, 1);
  `);
  const store = await openStore();
  // t999, t998 and t997 are skipped for their date or recurrence. t996 stays, as a bad focus plan
  // does not cost the whole intention.
  expect(store.data.intentions.map(({ title }) => title)).toEqual(titles.slice(3));
  expect(store.data.occurrenceStates).toEqual([]);

  await store.reorderIntentions(["t5", "t6"]);
  await store.createIntention(input("last", DAY));
  expect((await openStore()).data).toEqual(store.getLatestData());
  // 1000 restored rows, the three unreadable ones among them, and "last".
  expect(await file.first("SELECT count(*) AS count FROM planned_intentions")).toEqual({ count: 1001 });
});

test("a named focus is asked for only once it is saved", async () => {
  const store = await openStore();
  // The key is refused before anything is saved, so no request may appear.
  await expect(store.prepareNamedFocus("habit 1", "run")).rejects.toThrow("Invalid named focus");
  expect(store.state().focusRequest).toBeNull();
  await store.prepareNamedFocus("habit-1", "run");
  expect(store.state().focusRequest?.occurrence.intentionId).toBe((await openStore()).data.intentions[0]!.id);
});
