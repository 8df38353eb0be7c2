import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import { endsBeforeItStarts, type PlanningEditScope } from "@/planning/model/occurrenceEdits";
import type { PlanningIntentionInput } from "@/planning/model/plannedIntention";
import { findIntention, type PlanningData } from "@/planning/model/planningData";
import { shiftWeekdays } from "@/planning/model/planningRecurrence";
import { getPlanningOccurrenceOrdinal } from "@/planning/model/seriesDays";

export const EDIT_SCOPES: readonly PlanningEditScope[] = ["single", "future", "all"];

/** Only the scopes that can carry all of this edit. */
export function scopesForSave(
  occurrence: PlanningOccurrence,
  draft: PlanningIntentionInput,
): PlanningEditScope[] {
  const fits = {
    single: !isRepeatChanged(occurrence, draft),
    future: !endsBeforeItStarts(draft),
    all: draft.scheduledDate === occurrence.occurrenceDate,
  };
  return EDIT_SCOPES.filter((scope) => fits[scope]);
}

/** The rest of a series counts from its own first day: a count that was left alone becomes what remains. */
export function draftForScope(
  data: PlanningData,
  occurrence: PlanningOccurrence,
  draft: PlanningIntentionInput,
  scope: PlanningEditScope,
): PlanningIntentionInput {
  const count = draft.recurrence.endsAfterOccurrences;
  if (scope !== "future" || count === null || count !== occurrence.recurrence.endsAfterOccurrences)
    return draft;
  const series = findIntention(data, occurrence.intentionId);
  const day = occurrence.occurrenceDate;
  const ordinal = (series && day && getPlanningOccurrenceOrdinal(series, day)) || 1;
  return { ...draft, recurrence: { ...draft.recurrence, endsAfterOccurrences: count - ordinal + 1 } };
}

/** What merely follows a new date, the weekdays and the day of the month, is no change of the repeat. */
function isRepeatChanged(
  { recurrence: before, occurrenceDate: from }: PlanningOccurrence,
  draft: PlanningIntentionInput,
) {
  const { recurrence: after, scheduledDate: to } = draft;
  const followed = from && to ? shiftWeekdays(before.weekdays, from, to) : before.weekdays;
  return (
    after.kind !== before.kind ||
    after.endsOn !== before.endsOn ||
    after.endsAfterOccurrences !== before.endsAfterOccurrences ||
    ![before.weekdays.join(), followed.join()].includes(after.weekdays.join())
  );
}
