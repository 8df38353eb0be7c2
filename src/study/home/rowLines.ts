/*
 * Turns a day's numbers into the lines, badges and ring shares of the home's rows, and decides
 * which menu items and dates a subject may have. The functions keep no state; they work from their
 * arguments and the text tables.
 */
import type { DayShare } from "@/cards/progress/studyDay";
import type { Subject } from "@/cards/subjects/subjects";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { joinCardLine, joinWholeParts, keepNumbersWithUnits } from "@/core/texts/joining";
import type { RowBadge } from "@/study/rows/rowBadge";

const texts = cardSubjectsStrings;

export function paceWord(warning: "plan" | "busy"): string {
  return warning === "plan" ? texts.paceAdjust : texts.paceBusy;
}

interface SubjectLine {
  /** Its exam is over, and the user has not said what comes next. */
  pending: boolean;
  days: number | null;
  warning: "plan" | "busy" | null;
  /** None for free study. */
  study: { studying: number; total: number } | null;
  cards: { learned: number; total: number };
}

/**
 * A pending exam replaces the whole line. Otherwise the days, if known, stand before exactly one
 * state, and the first that fits wins. With 12 days, no warning, study 2 of 5 and cards 30 of 200,
 * the parts are `rowDays(12)` and `studyCount(2, 5)`.
 */
export function subjectRowLine({ pending, days, warning, study, cards }: SubjectLine): string {
  if (pending) return texts.afterPending;
  function state(): string {
    if (cards.learned === 0) return texts.notStarted;
    if (warning) return paceWord(warning);
    // A total of 1 is not worth counting, so such a subject shows its learned cards, as does one
    // without a date.
    if (days !== null && study && study.total > 1) return texts.studyCount(study.studying, study.total);
    return cardsStrings.scopes.progress(cards.learned, cards.total);
  }
  return joinWholeParts([days !== null && texts.rowDays(days), state()]);
}

export function deckRowLine(
  { learned, total }: DayShare,
  before: readonly (string | null | false)[],
): string {
  return keepNumbersWithUnits(joinCardLine([...before, texts.deckLine(learned, total)]));
}

/**
 * What is left comes first, so 3 left shows the count 3 even if nothing is learned yet. With none
 * left, a total of 0 has no badge, 5 learned of 40 is done, and 0 of 40 is new.
 */
export function rowBadge({ left, learned, total }: DayShare): RowBadge | null {
  if (left > 0) return { kind: "count", value: left };
  if (total === 0) return null;
  return learned > 0 ? { kind: "done" } : { kind: "word", label: texts.badgeNew };
}

/**
 * The guard avoids 0 / 0, which would be NaN. 30 of 120 gives 0.25.
 */
export function rowRingOf({ learned, total }: DayShare): number {
  return total > 0 ? learned / total : 0;
}

export type ScopeMenuItem = "date" | "rename" | "archive" | "delete" | "finish" | "remove" | "guide";

export function scopeMenuItems(subject: { kind: Subject["kind"]; started: boolean } | null): ScopeMenuItem[] {
  if (!subject || subject.kind === "free") return ["guide"];
  if (subject.kind === "custom") return ["date", "rename", "archive", "delete", "guide"];
  return ["date", subject.started ? "finish" : "remove", "guide"];
}

/** An exam of the library keeps its date on its decks, so without one it could not keep it. */
export function canHaveDate({ kind, deckIds }: Subject): boolean {
  return kind === "custom" || (kind === "library" && deckIds.length > 0);
}
