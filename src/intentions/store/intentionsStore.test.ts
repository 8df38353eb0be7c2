/*
 * Runs the store over a repository whose database and key-value storage are fakes, and checks the
 * rows that the session operations leave behind. Time moves only when a test raises `now`, so
 * start times and expected rows are exact. Session operations return before their writes are done,
 * which is why rows are read only after a short wait.
 */
import { createIntentionRepository } from "@/intentions/database/createIntentionRepository";
import type { IntentionRepository } from "@/intentions/database/repository";
import { openDatabase, resetDatabases } from "@/platform/database.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import type { Database } from "@/platform/sql";
import { createIntentionsStore } from "./createIntentionsStore";
import type { Intentions, IntentionsStore } from "./intentions";

const MORNING = new Date(2026, 4, 10, 9).getTime();
const MINUTE = 60_000;

let now: number;
let database: Database;
let stop: () => void;

beforeEach(async () => {
  now = MORNING;
  // Reads `now` again on each call, so raising the variable later moves the clock for the store as
  // well.
  jest.spyOn(Date, "now").mockImplementation(() => now);
  jest.spyOn(console, "warn").mockImplementation(() => undefined);
  database = await openDatabase("intentions-v1.db");
});
afterEach(() => {
  stop();
  resetDatabases();
  keyValueStore.reset();
  jest.restoreAllMocks();
});

/** As after a start of the app, with operations that a test lets fail. */
async function openStore(faults: Partial<IntentionRepository> = {}): Promise<{
  store: IntentionsStore;
  intentions: Intentions;
}> {
  const store = createIntentionsStore({ ...createIntentionRepository(), ...faults });
  stop = store.start();
  // `start` does not wait for the storage. The tests go on once the attempt to open it is over,
  // whether it worked or not.
  while (store.intentions.get().isStorageRetrying) await settle();
  // `intentions` is a snapshot: its operations keep working on the live store, but its state
  // fields stay as they were here.
  return { store, intentions: store.intentions.get() };
}

/** Lets everything that was asked for reach the storage. */
const settle = () => new Promise((resolve) => setTimeout(resolve, 5));

async function readSessions(columns = "original_text AS text, actual_duration_seconds AS seconds, status") {
  // Without this wait the query could run ahead of writes still under way. `rowid` then orders
  // sessions that started in the same millisecond.
  await settle();
  return database.all(`SELECT ${columns} FROM sessions ORDER BY started_at, rowid`);
}

const start = (intentionText: string) => ({ intentionText, plannedDurationSeconds: 1500 });

test("each cycle ends its session, so that the next intention gets its own", async () => {
  const { intentions } = await openStore();
  for (const text of ["رياضيات", "قراءة"]) {
    intentions.beginSession(start(text));
    intentions.finishActiveFocusRound(1500, true, true);
    // The cycle's session is still open, so this answers it and ignores the other text. Both
    // rounds add up under the first text: 1500 + 1500 = 3000, with no row for the second one.
    intentions.beginSession(start("نص آخر"));
    intentions.finishActiveFocusRound(1500, true, true);
    now += 60 * MINUTE;
    intentions.finalizeActiveFocusCycle();
  }
  expect(await readSessions()).toEqual([
    { text: "رياضيات", seconds: 3000, status: "completed" },
    { text: "قراءة", seconds: 3000, status: "completed" },
  ]);
});

test("a new text in mid-round leaves the focus so far with the old one", async () => {
  const { intentions } = await openStore();
  intentions.beginSession(start("رياضيات"));
  now += 10 * MINUTE;
  // The timer's round runs on across the change. The old text keeps 600 seconds, and the new
  // session counts from there: 1500 elapsed at the end leaves it 1500 - 600 = 900.
  intentions.reviseActiveSessionIntention("قراءة رواية", 600);
  intentions.recordActiveSessionProgress(900, true);
  now += 15 * MINUTE;
  intentions.finishActiveFocusRound(1500, true);
  expect(await readSessions()).toEqual([
    { text: "رياضيات", seconds: 600, status: "abandoned" },
    { text: "قراءة رواية", seconds: 900, status: "completed" },
  ]);
});
