/*
 * Builds planning data for the 3,650 days that end with `today`. The intentions are spread evenly
 * over these days and the first few of them recur; the completed states then refer to them by id,
 * so the intentions have to be built first.
 */
import { addDays, type LocalDayKey } from "@/core/time/days";
import { createPlannedIntention, plainIntentionInput } from "@/planning/model/plannedIntention";
import {
  EMPTY_PLANNING_DATA,
  type PlanningData,
  type PlanningOccurrenceState,
} from "@/planning/model/planningData";
import { createPlanningRecurrence } from "@/planning/model/planningRecurrence";

const INTENTIONS = 10_000;
const STATES = 15_000;
const SERIES = 30;
const DAYS = 3650;
const KINDS = ["daily", "weekly", "monthly"] as const;

export function tenYearsOfPlans(today: LocalDayKey): PlanningData {
  // Index 0 is 3,649 days before `today`, and the last index is `today` itself.
  const days = Array.from({ length: DAYS }, (_, index) => addDays(today, index + 1 - DAYS));

  const intentions = Array.from({ length: INTENTIONS }, (_, index) => {
    const input = plainIntentionInput(
      `مراجعة الفصل ${index}`,
      days[Math.floor((index * DAYS) / INTENTIONS)]!,
    );
    // The kinds take turns, so the daily series are those at 0, 3, 6 and so on up to 27.
    if (index < SERIES) input.recurrence = createPlanningRecurrence(KINDS[index % 3], [0, 2, 4]);
    return createPlannedIntention(input, `planned-intention-1772400000000-${index}`, index);
  });
  /** One for each one-time intention, and the rest on the days of the daily series. */
  const occurrenceStates = Array.from({ length: STATES }, (_, index): PlanningOccurrenceState => {
    const isOnce = index >= SERIES && index < INTENTIONS;
    // The remainder picks one of the ten daily series: index 10,004 goes to intention 12. The day
    // moves back one after every ten states, so no series gets two on the same day; index 14,999
    // falls 1,499 days before `today`.
    const intention = intentions[isOnce ? index : (index % 10) * 3]!;
    return {
      intentionId: intention.id,
      occurrenceDate: isOnce ? intention.scheduledDate! : days.at(-1 - Math.floor(index / 10))!,
      status: "completed",
      completedAt: index,
      linkedPathId: `intention-1772400000000-${index}`,
      sourceSessionId: `intention-1772400000000-${index}`,
      updatedAt: index,
    };
  });

  return { ...EMPTY_PLANNING_DATA, intentions, occurrenceStates };
}
