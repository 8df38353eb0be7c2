import type { LocalDayKey } from "@/core/time/days";

// These records of the plan stand here because the timer hands them on.

export type PlanningRecurrenceKind = "none" | "daily" | "weekly" | "monthly";

export interface PlanningRecurrence {
  kind: PlanningRecurrenceKind;
  /** Weekly only; Sunday is 0, ascending. */
  weekdays: readonly number[];
  /** Monthly only; a shorter month takes its last day. */
  monthDay: number | null;
  /** The last day on which the series may fall. */
  endsOn: LocalDayKey | null;
  /** Counted from the series' first day, dismissed ones included. */
  endsAfterOccurrences: number | null;
}

/** The timer of one planned intention. */
export interface PlanningFocusPlan {
  focusMinutes: number;
  rounds: number;
  shortBreakMinutes: number;
  longBreakMinutes: number;
}

/** A planned intention on one of its days. Never stored: it is worked out when it is listed. */
export interface PlanningOccurrence {
  intentionId: string;
  /** Null for an intention without a day. */
  occurrenceDate: LocalDayKey | null;
  title: string;
  notes: string;
  categoryId: string | null;
  recurrence: PlanningRecurrence;
  isRecurring: boolean;
  reminderMinutes: number | null;
  focusPlan: PlanningFocusPlan | null;
  status: "open" | "completed";
  completedAt: number | null;
  linkedPathId: string | null;
  sourceSessionId: string | null;
}
