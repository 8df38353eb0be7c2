import { milestoneFeedback, selectionFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import {
  currentAttemptIndex,
  findLiveHabit,
  type Habit,
  habitJourneyId,
  type HabitStatus,
  isAnswered,
} from "@/habits/records/habit";
import { isHabitDue } from "@/habits/records/habitSchedule";
import { habitCheckInMoments } from "@/habits/rules/habitCheckInMoments";
import { habitEntryOn } from "@/habits/rules/habitEvents";
import { habitProgress, isHabitComplete } from "@/habits/rules/habitProgress";
import { formatHabitFailure } from "@/habits/rules/habitWording";
import type { Habits } from "@/habits/store/habits";
import { createHabitEncouragement } from "./habitEncouragement";

/** Records today from a card, and takes it back. Each takes the habit as its card showed it. */
export function createHabitCardRecording(
  habits: ReadonlySignal<Habits>,
  onJourneyComplete?: (habitId: string) => void,
) {
  const { rewards, start, celebrate, clearReward, setScreenActive } = createHabitEncouragement(habits);
  const state = createSignal({ notice: "", working: false });
  const clearNotice = () => changeFields(state, { notice: "" });

  /** The card's habit as the store holds it, when today can be recorded now. */
  function recordable(shown: Habit): Habit | null {
    const { data, today, busy } = habits.get();
    const habit = findLiveHabit(data, shown.id);
    if (busy || state.get().working || !habit) return null;
    return habitJourneyId(habit) === habitJourneyId(shown) && isHabitDue(habit, today) ? habit : null;
  }

  async function save(habit: Habit, status: HabitStatus): Promise<boolean> {
    const { today, setEntry } = habits.get();
    const entry = habitEntryOn(habit, today);
    changeFields(state, { working: true });
    try {
      await setEntry(habit.id, today, status, entry?.note, currentAttemptIndex(entry), habitJourneyId(habit));
      changeFields(state, { notice: "", working: false });
      return true;
    } catch (error) {
      changeFields(state, { notice: formatHabitFailure(error), working: false });
      return false;
    }
  }

  return {
    state,
    rewards,
    start,
    setScreenActive,
    clearNotice,
    tell: (notice: string) => changeFields(state, { notice }),

    async recordSuccess(shown: Habit): Promise<void> {
      const { data, today } = habits.get();
      const habit = recordable(shown);
      if (!habit || isAnswered(habitEntryOn(habit, today)) || isHabitComplete(habit, today)) return;
      const moments = habitCheckInMoments(habit, today, data.habits);
      if (!(await save(habit, "success"))) return;
      void celebrate(habit, today, "success", moments);
      if (habitProgress(habit, today) + 1 >= habit.target) onJourneyComplete?.(habit.id);
      if (moments.milestone || moments.record || moments.dayComplete) milestoneFeedback();
      else successFeedback();
    },

    /** The card has no button for a miss; the dialog that recorded it lies over the card. */
    encourageAfterMiss: (habit: Habit) => void celebrate(habit, habits.get().today, "missed"),

    /** For a success and a miss alike, but never for a state that the card did not show. */
    async undoSuccess(shown: Habit): Promise<void> {
      const { today } = habits.get();
      const habit = recordable(shown);
      if (!habit) return;
      const entry = habitEntryOn(habit, today);
      if (!isAnswered(entry) || entry?.status !== habitEntryOn(shown, today)?.status) return;
      if (!(await save(habit, "unrecorded"))) return;
      selectionFeedback();
      clearReward(habit.id);
    },
  };
}
