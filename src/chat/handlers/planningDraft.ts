import type { CommandArgs } from "@/chat/commands/commandHandler";
import type { ClearableField } from "@/chat/plans/wylaAction";
import { asOneOf } from "@/core/parse";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import type { PlanningIntentionInput } from "@/planning/model/plannedIntention";
import { createPlanningRecurrence, PLANNING_RECURRENCE_KINDS } from "@/planning/model/planningRecurrence";
import { check, titleOf } from "./handlerRules";
import { recipeOf } from "./recipeOf";

/** What an edit leaves out stays as the occurrence has it: its own day too, not the first of its series. */
export function planningDraft(args: CommandArgs, existing?: PlanningOccurrence): PlanningIntentionInput {
  const clears = (field: ClearableField) => args.clear?.includes(field) === true;
  const scheduledDate = clears("date") ? null : (args.date ?? existing?.occurrenceDate ?? null);
  // The plan would drop a reminder without a day, and the receipt would still name its time.
  check(args.time == null || scheduledDate);
  const recipe = recipeOf(args);
  check(args.minutes == null || recipe);
  return {
    title: args.text == null && existing ? existing.title : titleOf(args.text),
    notes: clears("notes") ? "" : (args.notes ?? existing?.notes ?? ""),
    categoryId: clears("categoryId") ? null : (args.categoryId ?? existing?.categoryId) || null,
    scheduledDate,
    reminderMinutes: clears("time") ? null : (args.time ?? existing?.reminderMinutes ?? null),
    recurrence: recurrenceOf(args, scheduledDate, existing),
    focusPlan: clears("focusPlan") ? null : (recipe ?? existing?.focusPlan ?? null),
  };
}

function recurrenceOf(args: CommandArgs, day: string | null, existing?: PlanningOccurrence) {
  const before = existing?.recurrence;
  const kind = asOneOf(args.recurrence ?? before?.kind ?? "none", PLANNING_RECURRENCE_KINDS);
  check(kind);
  if (kind === "none") return createPlanningRecurrence();
  const weekdays = args.days ?? before?.weekdays ?? [];
  check(day && (kind !== "weekly" || weekdays.length > 0));

  const monthDay = (args.date ? null : before?.monthDay) ?? Number(day.slice(-2));
  // A new end of one form replaces an end of the other.
  const end = args.clear?.includes("recurrenceEnd")
    ? null
    : args.endsOn != null || args.endsAfter != null
      ? { endsOn: args.endsOn, endsAfterOccurrences: args.endsAfter }
      : before;
  return createPlanningRecurrence(kind, weekdays, end?.endsOn, monthDay, end?.endsAfterOccurrences);
}
