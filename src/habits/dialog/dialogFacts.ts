/*
 * Works out what the dialog shows from four inputs: its target, its own state, the store's data
 * and today. Nothing is kept between calls, so a change in the store or a new day shows up the
 * next time the facts are asked for. The pages draw from the result, and the flow uses the same
 * facts to decide whether a step is still allowed.
 */
import type { LocalDayKey } from "@/core/time/days";
import {
  type ArchivedHabitJourney,
  findLiveHabit,
  type HabitJourney,
  habitJourneyId,
  type HabitsData,
  isAnswered,
} from "@/habits/records/habit";
import { habitDay } from "@/habits/records/habitDays";
import { isHabitDue } from "@/habits/records/habitSchedule";
import { habitAttemptOn, habitEntryOn, inDayOrder } from "@/habits/rules/habitEvents";
import { isHabitComplete } from "@/habits/rules/habitProgress";
import { type DialogState, type HabitsDialogTarget, targetHabit } from "./dialogState";

/** The dialog's state, and all that follows from it and the store's data. */
export type DialogFacts = ReturnType<typeof dialogFacts>;

export function dialogFacts(
  target: HabitsDialogTarget,
  state: DialogState,
  data: HabitsData,
  today: LocalDayKey,
) {
  const { page, obstacleTarget, restartTarget } = state;
  const habit = targetHabit(target, data);
  // Without a browsed id, or with one that no longer exists, the current journey is shown.
  const archived = habit?.archivedJourneys?.find(({ id }) => id === state.browsedJourneyId);
  const journey: HabitJourney | undefined = archived ?? habit;
  const storedAttempt = journey && habitAttemptOn(journey, state.selectedDay, state.selectedAttempt);
  // A day without an attempt counts as "unrecorded" with an empty note, so choosing just that on
  // an empty day is no change.
  const isDayChanged =
    state.status !== (storedAttempt?.status ?? "unrecorded") || state.note !== (storedAttempt?.note ?? "");
  const missedHabit = obstacleTarget && findLiveHabit(data, obstacleTarget.habitId);
  // The journey must still be the one that was asked about; after a restart the same day belongs
  // to another journey.
  const obstacleAttempt =
    missedHabit && habitJourneyId(missedHabit) === obstacleTarget.journeyId
      ? habitAttemptOn(missedHabit, obstacleTarget.day, obstacleTarget.attemptIndex)
      : undefined;
  // The draft is compared as JSON text with the copy in `savedDraft`, so typing something and
  // undoing it leaves nothing unsaved.
  const hasUnsavedChanges =
    page === "edit"
      ? JSON.stringify(state.draft) !== state.savedDraft
      : page === "history" && !archived && isDayChanged;
  const ownId = target.kind === "details" ? target.id : null;
  // Null for targets without a habit of their own, which therefore are never gone, except on the
  // completion page.
  const shownId = page === "complete" ? state.completedHabitId : ownId;
  return {
    ...state,
    target,
    data,
    today,
    habit,
    /** What the history page shows, and the last day that can be chosen there. */
    archived,
    journey,
    journeyToday: archived && lastDayOf(archived) < today ? lastDayOf(archived) : today,
    storedAttempt,
    obstacleAttempt,
    hasUnsavedChanges,
    /** The habit was deleted elsewhere, and nothing is left to show. A changed editor stays until it is left. */
    isGone: shownId !== null && !findLiveHabit(data, shownId) && !(page === "edit" && hasUnsavedChanges),
    canRecordSetback:
      habit !== undefined &&
      state.setbackDay === today &&
      isHabitDue(habit, today) &&
      !isHabitComplete(habit, today) &&
      !isAnswered(habitEntryOn(habit, today)),
    canRestart:
      habit !== undefined && restartTarget.day === today && restartTarget.journeyId === habitJourneyId(habit),
    /** What the dialog asks to confirm; all four are drawn alike. */
    question: state.confirmation?.kind ?? (page === "setback" || page === "restart" ? page : null),
  };
}

/**
 * A journey without entries falls back to the day it was created.
 */
export function lastRecordedDay(journey: HabitJourney): LocalDayKey {
  return inDayOrder(journey.entries).at(-1)?.day ?? journey.createdDay;
}

/**
 * The later of the two days wins: ended on day 3 with its last entry on day 1, a journey can be
 * browsed up to day 3.
 */
function lastDayOf(journey: ArchivedHabitJourney): LocalDayKey {
  const ended = habitDay(new Date(journey.endedAt));
  return ended > lastRecordedDay(journey) ? ended : lastRecordedDay(journey);
}
