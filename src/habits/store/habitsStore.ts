/*
 * Holds the habits in memory, publishes them as a signal and turns each operation into a stored
 * change. A change waits in the queue, takes the storage lock, catches up with what is stored, and
 * is held and published only once it has been saved. Loading and repair take the same lock but
 * stay outside the queue, since changes are refused until data is held. Reminders are synchronized
 * again whenever new data is held, the day moves on or the app returns.
 */
import { createLatest } from "@/core/async/latest";
import { createQueue } from "@/core/async/queue";
import { createShared } from "@/core/async/shared";
import { randomId } from "@/core/hash";
import { onAppReturn } from "@/core/state/onAppReturn";
import { changeFields, createSignal } from "@/core/state/signal";
import {
  EMPTY_HABITS_DATA,
  findLiveHabit,
  type HabitsData,
  INITIAL_JOURNEY_ID,
} from "@/habits/records/habit";
import { habitDay } from "@/habits/records/habitDays";
import { parseHabitsData } from "@/habits/records/parseHabitsData";
import { synchronizeHabitReminders } from "@/habits/reminders/habitReminders";
import {
  deleteHabitData,
  extendHabitJourney,
  recordHabitDay,
  restartHabitJourney,
  saveHabitDraft,
} from "@/habits/rules/habitEdits";
import { deferHabitReview } from "@/habits/rules/habitReview";
import { mergeHabitsData } from "@/habits/rules/mergeHabitsData";
import {
  applyWatchHabitOperation,
  createWatchHabitsSnapshot,
  type WatchHabitResult,
} from "@/habits/watch/watchHabitOperations";
import { getAppActivity } from "@/platform/appState";
import type { Habits, HabitsOperations, HabitsState, HabitsStore } from "./habits";
import { createHabitStorage, DamagedHabitsError, withHabitStorageLock } from "./habitStorage";
import { observeHabitStorage } from "./observeHabitStorage";

const DAY_CHECK_MS = 30_000;
const NOT_READY = "Habit storage is not ready";

export function createHabitsStore(storage = createHabitStorage()): HabitsStore {
  const queue = createQueue();
  const beginSynchronization = createLatest();
  /** What the next change starts from; null until it is loaded. */
  let held: HabitsData | null = null;
  // Changes asked for and not yet settled. With three under way, busy falls only when the third
  // has ended, whether they succeed or fail.
  let unsettled = 0;
  let isRunning = false;

  function publish(change: Partial<HabitsState>) {
    // A stopped store goes on updating what it holds, but tells nobody.
    if (isRunning) changeFields<Habits>(habits, change);
  }

  function hold(data: HabitsData) {
    // Set before anything is published, because the reminder refresh below works from it.
    held = data;
    publish({ data, ready: true, loadFailed: false, isDamaged: false });
    if (isRunning) void refreshReminders();
  }

  const retryLoad = createShared(async () => {
    if (held) return;
    try {
      // The lock is needed even to load, since loading may move an older value or remove stale
      // pieces.
      hold(await observeHabitStorage("load", () => withHabitStorageLock(storage.loadHabits)));
    } catch (error) {
      publish({ loadFailed: true, isDamaged: error instanceof DamagedHabitsError });
    }
  });

  const repair = createShared(async () => {
    if (held || !habits.get().isDamaged) return;
    const { salvageHabits } = await import("./salvageHabits");
    const { finishRepair, keepCloudBackup } = await import("@/core/storage/finishRepair");
    // A full storage refuses it, and everything stays as it was.
    await keepCloudBackup()
      .then(() => withHabitStorageLock(() => storage.replaceHabits(salvageHabits)))
      .catch(() => undefined);
    // Runs after a failed replacement too. The damaged data then fails to load again, nothing is
    // held, and the closing step is left out.
    await retryLoad();
    if (!held) return;
    await finishRepair();
  });

  async function refreshReminders() {
    if (!held) return;
    // Refreshes can overlap and end in any order; an older one must not publish over the outcome
    // of a newer one.
    const isLatest = beginSynchronization();
    const reminderState = await synchronizeHabitReminders(held).catch(() => "error" as const);
    if (isLatest()) publish({ reminderState });
  }

  /** The data as it is stored now, which another tab may have changed. */
  async function catchUp(): Promise<HabitsData> {
    // Needs the lock already taken, as inTurn does. Null means that the stored head is still the
    // one this store knows.
    const newer = await observeHabitStorage("load", storage.loadNewerHabits);
    if (newer) hold(newer);
    // Not null here: changes and reads check it before they queue, and nothing ever sets it back.
    return held!;
  }

  // The queue keeps this store's jobs in order, and the lock inside it keeps other stores out from
  // the catching up to the end of the job. If catching up fails, the job does not run.
  const inTurn = <T>(job: (data: HabitsData) => T | Promise<T>) =>
    queue(() => withHabitStorageLock(async () => job(await catchUp())));

  async function change(update: (data: HabitsData) => HabitsData): Promise<void> {
    // Checked at the call, so a change made too early fails at once instead of waiting for a load.
    if (!held) throw new Error(NOT_READY);
    unsettled += 1;
    publish({ busy: true });
    try {
      await inTurn(async (data) => {
        const next = update(data);
        // An update that returns the very object it was given has changed nothing, and skips both
        // the write and the reminders.
        if (next === data) return;
        // Saved before it is held: after a failure the next change starts from the data without
        // this one.
        await observeHabitStorage("save", () => storage.persistHabits(next));
        hold(next);
      });
    } finally {
      unsettled -= 1;
      publish({ busy: unsettled > 0 });
    }
  }

  async function read<T>(select: (data: HabitsData) => T): Promise<T> {
    if (!held) throw new Error(NOT_READY);
    // A backup of what is held is still worth having when the storage cannot be read.
    await inTurn(() => undefined).catch(() => undefined);
    // Read after the turn, so it includes the changes queued before, and any that another tab has
    // stored.
    return select(held);
  }

  function followDay() {
    const today = habitDay();
    if (today === habits.get().today) return;
    publish({ today });
    void refreshReminders();
  }

  const operations: HabitsOperations = {
    retryLoad,
    repair,
    refreshReminders,
    async saveHabit(draft, id = `h-${randomId()}`) {
      await change((data) => saveHabitDraft(data, draft, id));
      return id;
    },
    extendJourney: (id, target) => change((data) => extendHabitJourney(data, id, target)),
    setEntry(id, day, status, note, attemptIndex, journeyId, options) {
      // Settled at the call, not in the turn. If a restart is queued ahead, the entry still names
      // the old journey and is refused instead of landing in the new one.
      const journey = journeyId ?? (held && findLiveHabit(held, id))?.journeyId ?? INITIAL_JOURNEY_ID;
      return change((data) =>
        recordHabitDay(data, id, day, status, note, new Date(), attemptIndex, journey, options),
      );
    },
    restartJourney(id, expectedJourneyId, firstDay) {
      const journeyId = `j-${randomId()}`;
      return change((data) => restartHabitJourney(data, id, expectedJourneyId, journeyId, firstDay));
    },
    deferReview: (id) => change((data) => deferHabitReview(data, habitDay(), id)),
    deleteHabit: (id) => change((data) => deleteHabitData(data, id)),
    setReminderTime: (reminderMinutes) => change((data) => ({ ...data, reminderMinutes })),
    restoreBackup: (backup) =>
      change((data) => {
        const incoming = parseHabitsData(backup);
        if (!incoming) throw new Error("Invalid habit backup");
        return mergeHabitsData(data, incoming);
      }),
    async importWatchOperation(operation) {
      let result: WatchHabitResult | undefined;
      // A change gives nothing back, so the result is carried out through the variable. The update
      // has run whenever the change succeeds, even if there was nothing to write.
      await change((data) => {
        const applied = applyWatchHabitOperation(data, operation);
        result = applied.result;
        return applied.data;
      });
      return result!;
    },
    // Whatever is held has passed the parser; this is its fresh copy.
    createBackup: () => read((data) => parseHabitsData(data)!),
    getWatchSnapshot: () => read((data) => createWatchHabitsSnapshot(data)),
  };

  const habits = createSignal<Habits>({
    data: EMPTY_HABITS_DATA,
    ready: false,
    loadFailed: false,
    isDamaged: false,
    busy: false,
    today: habitDay(),
    reminderState: "off",
    ...operations,
  });

  return {
    habits,
    start({ loads } = { loads: true }) {
      // Must come before the first publish, which would otherwise be dropped.
      isRunning = true;
      // Started a second time, it tells what it did meanwhile.
      publish({ busy: unsettled > 0 });
      // Publishes again what was held while stopped, and refreshes the reminders with it.
      if (held) hold(held);
      else if (loads) void retryLoad();
      const timer = setInterval(() => getAppActivity() === "active" && followDay(), DAY_CHECK_MS);
      const stopListening = onAppReturn(() => {
        publish({ today: habitDay() });
        void refreshReminders();
        // A tab that was left behind shows what the other one has recorded.
        if (held) inTurn(() => undefined).catch(() => undefined);
      });
      // The queue is left alone, so changes already asked for still reach the storage.
      return () => {
        isRunning = false;
        clearInterval(timer);
        stopListening();
      };
    },
  };
}
