/*
 * Turns the open question and the facts about the habit into the words, icon and availability of
 * one confirmation, without changing anything itself. A question that cannot be carried out still
 * gets its words, with unavailable set; for a restart or a setback the description then switches
 * to another text.
 */
import { unsavedQuestion } from "@/core/dialogs/useUnsavedQuestion";
import { appStrings } from "@/core/texts/appStrings";
import { latestWeekdays } from "@/habits/records/habit";
import { habitWeekday } from "@/habits/records/habitDays";
import { formatSetbackPreview } from "@/habits/rules/habitWording";
import type { DialogFacts } from "./dialogFacts";

export interface DialogQuestion {
  icon: string;
  title: string;
  description: string;
  detail?: string;
  label: string;
  /** A question that has one destroys something. */
  safeLabel?: string;
  unavailable: boolean;
}

const texts = appStrings.habits;
const SETBACK_ICONS = { keep: "weather-sunset-up", reset: "restart", deduct: "minus-circle-outline" };

/** The words of what the dialog asks to confirm, if it does. */
export function dialogQuestion({
  question,
  habit,
  today,
  canRestart,
  canRecordSetback,
}: DialogFacts): DialogQuestion | null {
  switch (question) {
    case "delete":
      return {
        icon: "trash-can-outline",
        title: texts.deleteTitle,
        description: texts.deleteBody,
        label: texts.delete,
        safeLabel: texts.keepHabit,
        unavailable: !habit,
      };
    case "discard":
      return { ...unsavedQuestion, unavailable: false };
    case "restart": {
      // Compares today's weekday with the habit's latest schedule: if today is a Tuesday and only
      // Monday is chosen, the detail is startOverRestDay.
      const startsToday = habit && latestWeekdays(habit).includes(habitWeekday(today));
      return {
        icon: "archive-arrow-down-outline",
        title: texts.startOverTitle,
        description: canRestart ? texts.startOverHint : texts.startOverUnavailable,
        detail: canRestart ? (startsToday ? texts.startOverToday : texts.startOverRestDay) : undefined,
        label: texts.startOverConfirm,
        unavailable: !canRestart,
      };
    }
    case "setback":
      // Without a habit the icon falls back to keep, so the lookup has a key even while the
      // confirmation is unavailable.
      return {
        icon: SETBACK_ICONS[habit?.setback.kind ?? "keep"],
        title: texts.setbackConfirmTitle,
        description:
          habit && canRecordSetback ? formatSetbackPreview(habit, today) : texts.setbackUnavailable,
        label: texts.setbackConfirm,
        unavailable: !canRecordSetback,
      };
    default:
      return null;
  }
}
