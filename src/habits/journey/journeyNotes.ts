/*
 * Turns a habit and its computed journey into icon and label pairs. They come in three groups,
 * what the journey spans, what a setback does and what happened earlier, so that each caller can
 * set its own rows between them.
 */
import { appStrings } from "@/core/texts/appStrings";
import type { Habit } from "@/habits/records/habit";
import type { HabitJourneyDays } from "@/habits/rules/habitJourneyDays";
import { formatHabitDate, formatHabitSetback } from "@/habits/rules/habitWording";

const texts = appStrings.habits;

const SETBACK_ICONS = { keep: "shield-check-outline", reset: "restart", deduct: "minus-circle-outline" };

/** How a journey is counted, in the parts that its two explanations put in their own order. */
export function journeyNotes(habit: Habit, journey: HabitJourneyDays) {
  const { successes, progress, lastReset, legacyAttempts } = journey;
  // The range ends on the journey's last day, and `dayAt` counts from 0, hence one less than the
  // count.
  const range = texts.dayGridRange(
    formatHabitDate(habit.createdDay),
    formatHabitDate(journey.dayAt(journey.count - 1)),
  );
  // `past` holds only what applies: with equal successes and progress, no reset and no legacy
  // attempts it is empty.
  return {
    span: [
      { icon: "calendar-outline", label: texts.dayGridGoal(habit.target) },
      { icon: "calendar-range", label: range },
    ],
    past: [
      ...(successes === progress
        ? []
        : [{ icon: "history", label: texts.historicalCredit(successes, progress) }]),
      ...(lastReset ? [{ icon: "restart", label: texts.lastReset(formatHabitDate(lastReset)) }] : []),
      ...(legacyAttempts ? [{ icon: "archive-outline", label: texts.legacyAttemptsHint }] : []),
    ],
    setback: {
      icon: SETBACK_ICONS[habit.setback.kind],
      label: `${texts.settingsSetback}: ${formatHabitSetback(habit.setback)}.`,
    },
  };
}
