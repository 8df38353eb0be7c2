import { createIntentionRepository } from "@/intentions/database/createIntentionRepository";
import type { IntentionRepository } from "@/intentions/database/repository";
import { openDatabase, resetDatabases } from "@/platform/database.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import type { Intentions, IntentionsPreferences } from "./intentions";
import { createIntentionsStore } from "./intentionsStore";

export const MORNING = new Date(2026, 4, 10, 9).getTime();
export const MINUTE = 60_000;

const clock = { now: MORNING };
let stop = () => {};

/** The device's clock; a moment is added so that no two sessions start at the same one. */
export function moveClock(milliseconds: number) {
  clock.now += milliseconds;
}

beforeEach(() => {
  clock.now = MORNING;
  jest.spyOn(Date, "now").mockImplementation(() => (clock.now += 1));
  jest.spyOn(console, "warn").mockImplementation(() => undefined);
});
afterEach(async () => {
  stop();
  await settle();
  resetDatabases();
  keyValueStore.reset();
  jest.restoreAllMocks();
});

/** Starts the app's store, again as after a restart; operations of its database can be made to fail. */
export async function openStore({
  faults = {},
  whileOpening = () => {},
  cloudAnalysis = null,
}: {
  faults?: Partial<IntentionRepository>;
  whileOpening?: (intentions: Intentions) => void;
} & Partial<IntentionsPreferences> = {}) {
  stop();
  const store = createIntentionsStore({ ...createIntentionRepository(), ...faults });
  store.setPreferences({ cloudAnalysis, weekStartDay: 0 });
  stop = store.start();
  whileOpening(store.intentions.get());
  do await settle();
  while (store.intentions.get().isStorageRetrying);
  return { ...store.intentions.get(), state: store.intentions.get };
}

/** Lets everything that was asked for reach the storage. */
export function settle(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, 5));
}

export async function readSessions(
  columns = "original_text AS text, actual_duration_seconds AS seconds, status",
): Promise<unknown[]> {
  await settle();
  const database = await openDatabase("intentions-v1.db");
  return database.all(`SELECT ${columns} FROM sessions ORDER BY started_at`);
}

export const focusOn = (intentionText: string) => ({ intentionText, plannedDurationSeconds: 1500 });
