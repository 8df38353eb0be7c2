import type { LocalDayKey } from "@/core/time/days";
import type { HabitOption } from "@/habits/editor/habitOptions";
import {
  currentAttemptIndex,
  EVERY_WEEKDAY,
  findLiveHabit,
  type Habit,
  HABIT_TARGETS,
  type HabitJourney,
  habitJourneyId,
  type HabitsData,
  type HabitStatus,
  INITIAL_JOURNEY_ID,
  latestWeekdays,
} from "@/habits/records/habit";
import type { HabitDraft, HabitDraftField } from "@/habits/rules/habitDraft";
import { habitAttemptOn, habitEntryOn } from "@/habits/rules/habitEvents";

export type HabitPreset = Pick<HabitDraft, "title" | "kind">;

export type HabitsDialogTarget =
  | { kind: "create"; preset?: HabitPreset }
  | { kind: "details"; id: string; day?: LocalDayKey; action?: "complete" | "obstacle" }
  | { kind: "review" }
  | { kind: "reminder" };

export type DialogPage =
  | "details"
  | "edit"
  | "history"
  | "explain"
  | "review"
  | "reminder"
  | "obstacle"
  | "setback"
  | "restart"
  | "complete";

/** A missed attempt; without an index, the day's latest. */
export interface ObstacleTarget {
  habitId: string;
  day: LocalDayKey;
  journeyId: string;
  attemptIndex?: number;
}

/** Every refused save makes a new request, also for the same field. */
export interface FocusRequest {
  field: HabitDraftField;
  attempt: number;
}

export interface DialogState {
  page: DialogPage;
  /** Laid over the page. */
  confirmation: { kind: "delete" } | { kind: "discard"; leave: () => void } | null;
  error: string;
  /**
   * While a write of the dialog runs, the data from before it. The pages keep to it, so that the new
   * data and the page that follows from it come in one step.
   */
  writingFrom: HabitsData | null;

  completedHabitId: string;
  obstacleTarget: ObstacleTarget | null;
  /** Null closes the dialog. */
  obstacleReturn: DialogPage | null;
  isObstacleAnswered: boolean;
  /** The day, and the journey, that the user was asked about: neither is confirmed after it has changed. */
  setbackDay: LocalDayKey;
  restartTarget: { day: LocalDayKey; journeyId: string };
  /** The habit before the miss just recorded, for the details to play the change. */
  beforeChange: Habit | undefined;

  /** An archived journey; none for the current one. */
  browsedJourneyId: string | undefined;
  hasCalendar: boolean;
  selectedDay: LocalDayKey;
  selectedAttempt: number;
  status: HabitStatus;
  note: string;

  draft: HabitDraft;
  /** The draft as the editor opened, in JSON. */
  savedDraft: string;
  focusRequest: FocusRequest | null;
  option: HabitOption | null;
}

export function targetHabit(target: HabitsDialogTarget, data: HabitsData): Habit | undefined {
  return target.kind === "details" ? findLiveHabit(data, target.id) : undefined;
}

export function openedEditor(
  { reminderMinutes }: HabitsData,
  habit: Habit | undefined,
  preset?: HabitPreset,
) {
  const draft: HabitDraft = {
    title: habit?.title ?? preset?.title ?? "",
    goal: habit?.goal ?? "",
    kind: habit?.kind ?? preset?.kind ?? "build",
    target: habit?.target ?? HABIT_TARGETS[0],
    setback: habit?.setback ?? { kind: "keep" },
    weekdays: habit ? latestWeekdays(habit) : EVERY_WEEKDAY,
    reminderEnabled: habit?.reminderEnabled ?? false,
    ...(!habit && { backfillDays: 0 }),
    reminderMinutes,
    privateReminderMinutes: habit?.reminderMinutes ?? null,
  };
  return { draft, savedDraft: JSON.stringify(draft), focusRequest: null, option: null };
}

export function openedDay(journey: HabitJourney | undefined, day: LocalDayKey, attemptIndex?: number) {
  const selectedAttempt = attemptIndex ?? currentAttemptIndex(journey && habitEntryOn(journey, day));
  const attempt = journey && habitAttemptOn(journey, day, selectedAttempt);
  return {
    selectedDay: day,
    selectedAttempt,
    status: attempt?.status ?? "unrecorded",
    note: attempt?.note ?? "",
  };
}

export function initialDialogState(
  target: HabitsDialogTarget,
  data: HabitsData,
  today: LocalDayKey,
): DialogState {
  const habit = targetHabit(target, data);
  const details = target.kind === "details" ? target : undefined;
  const day = details?.day ?? today;
  const journeyId = habit ? habitJourneyId(habit) : INITIAL_JOURNEY_ID;
  return {
    page: firstPage(target),
    confirmation: null,
    error: "",
    writingFrom: null,
    completedHabitId: details?.id ?? "",
    obstacleTarget: habit && details?.action === "obstacle" ? { habitId: habit.id, day, journeyId } : null,
    obstacleReturn: null,
    isObstacleAnswered: false,
    setbackDay: today,
    restartTarget: { day: today, journeyId },
    beforeChange: undefined,
    browsedJourneyId: undefined,
    hasCalendar: false,
    ...openedDay(habit, day),
    ...openedEditor(data, habit, target.kind === "create" ? target.preset : undefined),
  };
}

function firstPage(target: HabitsDialogTarget): DialogPage {
  if (target.kind === "details") return target.action ?? (target.day ? "history" : "details");
  return target.kind === "create" ? "edit" : target.kind;
}
