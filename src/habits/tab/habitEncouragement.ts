/*
 * Holds the rewards that cards show after a recorded day, by habit id, and the history from which
 * their words are chosen. `start` begins reading the history and listens for the app's activity;
 * `celebrate` waits for that reading, checks that the habit and day still stand, then publishes a
 * reward and saves the new memory. Leaving the screen or the app clears what is shown and cancels
 * what still waits.
 */
import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import type { LocalDayKey } from "@/core/time/days";
import { findLiveHabit, type Habit, habitJourneyId, type HabitResult } from "@/habits/records/habit";
import {
  chooseHabitEncouragement,
  type EncouragementId,
  type HabitEncouragementMemory,
} from "@/habits/rules/chooseHabitEncouragement";
import type { HabitCheckInMoments } from "@/habits/rules/habitCheckInMoments";
import {
  loadHabitEncouragementHistory,
  persistHabitEncouragementHistory,
} from "@/habits/store/habitEncouragementHistory";
import type { HabitsState } from "@/habits/store/habits";
import { onAppActivityChange } from "@/platform/appState";

/** What a card shows after a recorded day, for as long as the habit still stands like this. */
export interface HabitReward {
  /**
   * Differs for each celebration, so a second reward for the same habit can start its animation
   * anew even when all else is equal.
   */
  sequence: number;
  journeyId: string;
  day: LocalDayKey;
  status: HabitResult;
  progress: number;
  message?: EncouragementId;
  milestone?: number;
  record?: number;
}

export function createHabitEncouragement(habits: ReadonlySignal<HabitsState>) {
  const rewards = createSignal<ReadonlyMap<string, HabitReward>>(new Map());
  /** A celebration waits for the history; by then a newer one, or a clear, may have come. */
  const latest = new Map<string, number>();
  let lastSequence = 0;
  let history: HabitEncouragementMemory[] = [];
  // Resolved from the outset, so a celebration before `start` goes ahead with an empty history
  // instead of hanging.
  let reading = Promise.resolve();
  /** A history that could not be read is never written over. */
  let isWritable = false;
  let isScreenActive = true;
  let isInFront = true;

  // Emptying `latest` also cancels celebrations still waiting, as their number is no longer found.
  // The signal is set only when something is shown.
  function clearRewards() {
    latest.clear();
    if (rewards.get().size > 0) rewards.set(new Map());
  }

  return {
    rewards,

    /** Reads the history; answers how to stop. */
    start(): () => void {
      // Both outcomes resolve, so awaiting `reading` does not throw; after a failure, words are
      // still chosen from the history in memory.
      reading = loadHabitEncouragementHistory().then(
        (stored) => {
          history = stored;
          isWritable = true;
        },
        () => undefined,
      );
      const stopListening = onAppActivityChange((activity) => {
        isInFront = activity === "active";
        if (!isInFront) clearRewards();
      });
      return () => {
        stopListening();
        clearRewards();
      };
    },

    setScreenActive(active: boolean) {
      isScreenActive = active;
      if (!active) clearRewards();
    },

    clearReward(habitId: string) {
      latest.delete(habitId);
      rewards.update((shown) => new Map([...shown].filter(([id]) => id !== habitId)));
    },

    /** `habit` is as it stood before the recording. */
    async celebrate(habit: Habit, day: LocalDayKey, status: HabitResult, moments?: HabitCheckInMoments) {
      if (!isScreenActive || !isInFront) return;
      lastSequence += 1;
      const sequence = lastSequence;
      latest.set(habit.id, sequence);
      await reading;
      // Read after the wait, since the day may have turned or the habit been deleted or begun a
      // new journey meanwhile.
      const { data, today } = habits.get();
      const current = findLiveHabit(data, habit.id);
      const journeyId = habitJourneyId(habit);
      if (
        latest.get(habit.id) !== sequence ||
        day !== today ||
        !current ||
        habitJourneyId(current) !== journeyId
      )
        return;

      const remembered = history.find(({ id }) => id === habit.id);
      const { message, memory, progress } = chooseHabitEncouragement(habit, day, status, remembered);
      // Replaces this habit's memory, puts it last, and drops those of habits no longer live.
      history = [...history.filter(({ id }) => id !== habit.id && findLiveHabit(data, id)), memory];
      if (isWritable) persistHabitEncouragementHistory(history).catch(() => undefined);
      const { milestone, record } = moments ?? {};
      const reward = { sequence, journeyId, day, status, progress, message, milestone, record };
      rewards.update((shown) => new Map(shown).set(habit.id, reward));
    },
  };
}
