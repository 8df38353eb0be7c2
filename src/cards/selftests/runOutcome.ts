import { localDayKey } from "@/cards/content/cardDays";
import { keepMembers } from "@/cards/content/members";
import { findQuestion, type SelfTestSheet } from "./selfTestSheet";
import type { ById, SelfTestAttempt, SelfTestResult, SelfTestRun } from "./selfTestsRecord";

export interface RunOutcome {
  score: number;
  total: number;
  wrong: readonly string[];
  skipped: readonly string[];
}

/** An outcome with what led to it; an old attempt has kept no answers. */
export interface ScoredRun {
  outcome: RunOutcome;
  order: readonly string[];
  answers: ById<number> | null;
}

export function runOutcome(
  { order, answers }: Pick<SelfTestRun, "order" | "answers">,
  sheet: SelfTestSheet,
): RunOutcome {
  const skipped = order.filter((id) => answers[id] === undefined);
  const wrong = order.filter(
    (id) => answers[id] !== undefined && answers[id] !== findQuestion(sheet, id)?.correct,
  );
  return { score: order.length - wrong.length - skipped.length, total: order.length, wrong, skipped };
}

export type Verdict = "right" | "wrong" | "skipped";

export function verdictOf({ wrong, skipped }: RunOutcome, id: string): Verdict {
  if (skipped.includes(id)) return "skipped";
  return wrong.includes(id) ? "wrong" : "right";
}

export function percent(score: number, total: number): number {
  return total === 0 ? 0 : Math.round((score * 100) / total);
}

export const attemptPercent = ({ score, total }: SelfTestAttempt) => percent(score, total);

export function resultBand({ score, total, skipped }: RunOutcome): "partial" | "high" | "middle" | "low" {
  if (skipped.length > 0) return "partial";
  const value = percent(score, total);
  if (value >= 80) return "high";
  return value >= 50 ? "middle" : "low";
}

export function attemptOf(
  { score, total, wrong, skipped }: RunOutcome,
  at: number,
  { order, answers, revision }: SelfTestRun,
): SelfTestAttempt {
  return { at, score, total, wrong: [...wrong, ...skipped], order, answers, revision };
}

export function recordAttempt(
  previous: SelfTestResult | undefined,
  attempt: SelfTestAttempt,
): SelfTestResult {
  return { first: previous?.first ?? attempt, last: attempt };
}

/** A stored attempt against the test as it is now. To another revision its answers would be others. */
export function attemptOutcome(attempt: SelfTestAttempt, sheet: SelfTestSheet): ScoredRun {
  const { score, total, order, revision = sheet.revision } = attempt;
  const isOnSheet = (id: string) => findQuestion(sheet, id) !== undefined;
  if (revision === sheet.revision && order?.every(isOnSheet) && attempt.answers) {
    const answers = keepMembers(
      attempt.answers,
      (id, option) => option < (findQuestion(sheet, id)?.options.length ?? 0),
    );
    const outcome = runOutcome({ order, answers }, sheet);
    // Older attempts name no revision, but they know their score.
    if (outcome.score === score) return { outcome, order, answers };
  }
  // What had no answer is no mistake in any revision, and counts though its question has gone.
  const isSkipped = (id: string) => attempt.answers !== undefined && attempt.answers[id] === undefined;
  const skipped = attempt.wrong.filter(isSkipped);
  const wrong = attempt.wrong.filter((id) => isOnSheet(id) && !isSkipped(id));
  const outcome = { score, total, wrong, skipped };
  // A question that has come since was neither right nor wrong.
  const asked = order?.filter(isOnSheet) ?? sheet.questions.map(({ id }) => id);
  return { outcome, order: asked, answers: null };
}

export function retakenSameDay(previous: SelfTestResult | null, startedAt: number): boolean {
  return previous !== null && localDayKey(previous.last.at) === localDayKey(startedAt);
}

/** Who gave up early has not made a mistake of every question left. */
export function defaultMistakeSelection({ wrong, skipped, total }: RunOutcome): string[] {
  return (total - skipped.length) * 2 >= total ? [...wrong, ...skipped] : [...wrong];
}
