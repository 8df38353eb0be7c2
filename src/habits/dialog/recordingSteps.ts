/*
 * Builds the dialog's actions that write a day's status, note or obstacle through the store.
 * Results go through recordResult, which first tries the change on the habit in hand, then writes
 * it with perform and picks the page that follows. A miss leaves an obstacleTarget behind, which
 * saveObstacle reads later to attach the answer. Facts and store are read at each call, so an
 * action works with the values of its moment.
 */
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import {
  findLiveHabit,
  type Habit,
  habitJourneyId,
  type HabitObstacle,
  type HabitResult,
  type HabitStatus,
} from "@/habits/records/habit";
import { tryRecordHabitDay } from "@/habits/rules/habitEdits";
import { habitAttemptOn, habitEntryOn } from "@/habits/rules/habitEvents";
import { isHabitComplete } from "@/habits/rules/habitProgress";
import type { DialogCore } from "./dialogCore";
import type { DialogPage } from "./dialogState";

interface Result {
  day: LocalDayKey;
  status: HabitStatus;
  /** Without it the day keeps its note. */
  note?: string;
  attemptIndex?: number;
}

/** Every way in which the dialog records a day. */
export function createRecordingSteps(
  { facts, change, perform, store }: DialogCore,
  onTodayMissed: (habit: Habit) => void,
) {
  /** Then `page` shows, unless a success has completed the journey. */
  async function recordResult(habit: Habit | undefined, result: Result, page: DialogPage) {
    if (!habit) return;
    const { today, setEntry } = store();
    const { day, status, note = habitEntryOn(habit, day)?.note ?? "", attemptIndex } = result;
    // Sent along with the write and kept in the obstacle target, so that both name the journey
    // this habit was in when the action began.
    const journeyId = habitJourneyId(habit);
    // A trial run: without a result nothing is written and the dialog shows an error. The result
    // also serves to tell whether the journey becomes complete.
    const recorded = tryRecordHabitDay(habit, day, status, today, attemptIndex);
    // Compares with the attempt as it was before the write, so a miss saved again with another
    // note is not new.
    const isNewMiss = status === "missed" && habitAttemptOn(habit, day, attemptIndex)?.status !== "missed";
    if (!recorded) return change({ error: appStrings.habits.saveFailed });
    // Only the step from incomplete to complete counts; another success on a complete journey
    // leads to the plain page.
    const completes =
      status === "success" && !isHabitComplete(habit, today) && isHabitComplete(recorded, today);
    await perform(
      () => setEntry(habit.id, day, status, note, attemptIndex, journeyId),
      () => {
        if (completes) return change({ page: "complete", completedHabitId: habit.id });
        if (status !== "missed") return change({ page });
        if (day === today && isNewMiss) {
          // An earlier answer of the same day is replaced, and counts no more.
          onTodayMissed(tryRecordHabitDay(habit, day, "unrecorded", today, attemptIndex) ?? habit);
        }
        const obstacleTarget = { habitId: habit.id, day, journeyId, attemptIndex };
        // In one step with the page: on any other page than the details it would be dropped again.
        change({ page, beforeChange: habit, obstacleTarget, obstacleReturn: page });
      },
    );
  }

  function saveDay(status: HabitStatus) {
    const { habit, archived, selectedDay, note, selectedAttempt } = facts();
    if (archived) return Promise.resolve();
    return recordResult(habit, { day: selectedDay, status, note, attemptIndex: selectedAttempt }, "details");
  }

  return {
    recordToday: () => recordResult(facts().habit, { day: store().today, status: "success" }, "details"),
    async confirmSetback() {
      const { habit, setbackDay, canRecordSetback } = facts();
      // Uses the day the user was asked about, which is no longer today if the dialog stayed open
      // past midnight.
      if (canRecordSetback) await recordResult(habit, { day: setbackDay, status: "missed" }, "details");
    },
    saveDay: () => saveDay(facts().status),
    clearDay: () => saveDay("unrecorded"),

    recordReviewed: (habitId: string, day: LocalDayKey, status: HabitResult, note: string) =>
      recordResult(findLiveHabit(store().data, habitId), { day, status, note }, "review"),
    async forgetReviewed(habitId: string, day: LocalDayKey, note: string) {
      const { data, setEntry } = store();
      const habit = findLiveHabit(data, habitId);
      if (!habit) return;
      await perform(() =>
        setEntry(habitId, day, "unrecorded", note, undefined, habitJourneyId(habit), {
          reviewDismissed: true,
        }),
      );
    },

    /** Only onto the very miss that was asked about. */
    async saveObstacle(obstacle: HabitObstacle): Promise<boolean> {
      // An attempt that is no longer missed gets no obstacle, and the caller receives false. The
      // attempt's note goes into the write again, so that adding the obstacle keeps it.
      const { obstacleTarget, obstacleAttempt } = facts();
      if (!obstacleTarget || obstacleAttempt?.status !== "missed") return false;
      const { habitId, day, attemptIndex, journeyId } = obstacleTarget;
      return perform(
        () =>
          store().setEntry(habitId, day, "missed", obstacleAttempt.note, attemptIndex, journeyId, {
            obstacle,
          }),
        () => change({ isObstacleAnswered: true }),
      );
    },
  };
}
