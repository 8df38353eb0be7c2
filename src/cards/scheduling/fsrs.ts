/*
 * Turns an answer to a card into its next memory state and due time. An answer first updates
 * stability and difficulty from the state before it; a forgotten card then returns after ten
 * minutes, while any other gets an interval derived from the new stability and the wanted recall.
 * That interval is rounded, spread by a hash and finally cut to end before an exam. The functions
 * change none of their arguments, so the caller has to keep the returned schedule.
 */
import { daysUntil } from "@/cards/content/cardDays";
import type { CardSchedule } from "@/cards/content/types";
import { clamp } from "@/core/clamp";
import { fnv1a32 } from "@/core/hash";
import { asFields, asFinite, asInteger, asOneOf } from "@/core/parse";
import { DAY_MS } from "@/core/time/days";

/** 1 forgotten, 2 hard, 3 good. */
export type ReviewGrade = 1 | 2 | 3;

/**
 * The published default weights of FSRS-5, the Free Spaced Repetition Scheduler. Indexes 3 and 16
 * belong to a fourth grade, which is not offered.
 */
export const FSRS_WEIGHTS = [
  0.40255, 1.18385, 3.173, 15.69105, 7.1949, 0.5345, 1.4604, 0.0046, 1.54575, 0.1192, 1.01925, 1.9395, 0.11,
  0.29605, 2.2698, 0.2315, 2.9898, 0.51655, 0.6621,
] as const;
const w = FSRS_WEIGHTS;

/**
 * Recall is (1 + FACTOR * days / stability) ** DECAY. After as many days as the stability this is
 * (100 / 81) ** -0.5 = 0.9, so the two constants must change together.
 */
const DECAY = -0.5;
/** Makes recall 0.9 when as many days have passed as the stability says. */
const FACTOR = 19 / 81;

export const DEFAULT_RETENTION = 0.9;
export const EXAM_RETENTION = 0.95;
export const EXAM_WINDOW_DAYS = 14;
export const RELEARN_DELAY_MS = 600_000;
const MAX_INTERVAL_DAYS = 3650;
const FUZZ_FROM_DAYS = 3;
const FUZZ_RATIO = 0.05;

export function newSchedule(cardId: string, due: number): CardSchedule {
  return { cardId, state: "new", due, stability: 0, difficulty: 0, reps: 0, lapses: 0, lastReview: null };
}

/** The schedule after an answer at `now`; the deck's exam draws the next review nearer. */
export function reviewSchedule(
  schedule: CardSchedule,
  grade: ReviewGrade,
  now: number,
  { examDate = null }: { examDate?: string | null } = {},
): CardSchedule {
  const memory = nextMemory(schedule, grade, now);
  const reps = schedule.reps + 1;
  const reviewed = { ...schedule, ...memory, reps, lastReview: now };
  if (grade === 1) {
    // A lapse is the step out of "review"; a further 1 while relearning or learning leaves the
    // count alone.
    const wasKnown = schedule.state === "review";
    return {
      ...reviewed,
      state: wasKnown || schedule.state === "relearning" ? "relearning" : "learning",
      due: now + RELEARN_DELAY_MS,
      lapses: schedule.lapses + (wasKnown ? 1 : 0),
    };
  }
  // The order matters: the spread may leave the allowed range, so it is clamped again, and the
  // exam cap comes last so that the spread cannot push a review past it.
  const exact = clampInterval(Math.round(intervalFor(memory.stability, retentionFor(examDate, now))));
  // The count is part of the key, so a card's offset is drawn anew at each answer.
  const fuzzed = clampInterval(fuzzInterval(exact, `${schedule.cardId}:${reps}`));
  const days = Math.min(fuzzed, examIntervalCap(examDate, now) ?? fuzzed);
  return { ...reviewed, state: "review", due: now + days * DAY_MS };
}

function nextMemory(
  { state, stability, difficulty, lastReview }: CardSchedule,
  grade: ReviewGrade,
  now: number,
) {
  // A stability of 0 would break the divisions and negative powers below, so such a record starts
  // over like a new card.
  if (state === "new" || lastReview === null || stability <= 0) {
    return {
      stability: clampStability(Math.max(w[grade - 1]!, 0.1)),
      difficulty: firstDifficulty(grade),
    };
  }
  // A clock that was set back counts as no time passed.
  const elapsed = Math.max(0, (now - lastReview) / DAY_MS);
  return {
    stability: clampStability(nextStability(stability, difficulty, grade, elapsed)),
    difficulty: nextDifficulty(difficulty, grade),
  };
}

function nextStability(stability: number, difficulty: number, grade: ReviewGrade, elapsed: number): number {
  if (elapsed < 1) return stability * Math.exp(w[17] * (grade - 3 + w[18]));
  const forgotten = 1 - retrievability(elapsed, stability);
  if (grade === 1) {
    const relearned =
      w[11] * difficulty ** -w[12] * ((stability + 1) ** w[13] - 1) * Math.exp(w[14] * forgotten);
    // Forgetting may never raise stability, which the formula alone could do for a small one.
    return Math.min(stability, relearned);
  }
  // Growth is larger for easy cards, low stability and a review close to forgetting. With
  // difficulty 5, stability 10 and recall 0.9 it is about 2.295, so a good answer gives 32.95; a
  // hard one keeps 0.2315 of the growth and gives 15.31.
  const growth = Math.exp(w[8]) * (11 - difficulty) * stability ** -w[9] * (Math.exp(w[10] * forgotten) - 1);
  return stability * (1 + growth * (grade === 2 ? w[15] : 1));
}

function firstDifficulty(grade: number): number {
  return clampDifficulty(w[4] - Math.exp(w[5] * (grade - 1)) + 1);
}

const EASIEST = firstDifficulty(4);

function nextDifficulty(difficulty: number, grade: ReviewGrade): number {
  // A good answer moves nothing here, and the step shrinks towards 10. From 5, a 1 gives 5 +
  // 1.4604 * 2 * 5 / 9 = 6.62, which the next line draws slightly towards EASIEST.
  const moved = difficulty - (w[6] * (grade - 3) * (10 - difficulty)) / 9;
  return clampDifficulty(w[7] * EASIEST + (1 - w[7]) * moved);
}

/** The chance to still know the card. */
export function retrievability(elapsedDays: number, stability: number): number {
  if (stability <= 0) return 0;
  return (1 + (FACTOR * Math.max(0, elapsedDays)) / stability) ** DECAY;
}

export function currentRetrievability(schedule: CardSchedule, now: number): number {
  if (schedule.state === "new" || schedule.lastReview === null) return 0;
  return retrievability((now - schedule.lastReview) / DAY_MS, schedule.stability);
}

/** Days until the chance to know the card falls to `retention`. */
export function intervalFor(stability: number, retention: number): number {
  // This inverts retrievability: a stability of 10 gives 10 days at 0.9 and about 4.6 at 0.95.
  return (stability / FACTOR) * (retention ** (1 / DECAY) - 1);
}

export function retentionFor(examDate: string | null, now: number): number {
  if (!examDate) return DEFAULT_RETENTION;
  const days = daysUntil(examDate, now);
  return days >= 0 && days <= EXAM_WINDOW_DAYS ? EXAM_RETENTION : DEFAULT_RETENTION;
}

/** The longest interval that still ends before the exam; null when none lies ahead. */
export function examIntervalCap(examDate: string | null, now: number): number | null {
  if (!examDate) return null;
  const days = daysUntil(examDate, now);
  // An exam in 10 days caps at 9; one tomorrow still leaves the minimum of 1.
  return days >= 1 ? Math.max(1, days - 1) : null;
}

/** Spreads cards that were learned together; one card at one count always gets the same day. */
export function fuzzInterval(days: number, key: string): number {
  if (days < FUZZ_FROM_DAYS) return days;
  // The spread is 5% but at least a day: 100 days become 95 to 105, and 10 become 9 to 11.
  const spread = Math.max(1, Math.round(FUZZ_RATIO * days));
  return days + Math.round((2 * (fnv1a32(key) / 2 ** 32) - 1) * spread);
}

export function isValidSchedule(value: unknown): value is CardSchedule {
  const fields = asFields(value);
  if (!fields) return false;
  const { cardId, state, due, stability, difficulty, reps, lapses, lastReview } = fields;
  return (
    typeof cardId === "string" &&
    asOneOf(state, ["new", "learning", "review", "relearning"]) !== null &&
    [due, stability, difficulty].every((number) => asFinite(number) !== null) &&
    [reps, lapses].every((count) => asInteger(count, 0) !== null) &&
    (lastReview === null || asFinite(lastReview) !== null)
  );
}

function clampStability(stability: number): number {
  return clamp(stability, 0.01, 36_500);
}

function clampDifficulty(difficulty: number): number {
  return clamp(difficulty, 1, 10);
}

function clampInterval(days: number): number {
  return clamp(days, 1, MAX_INTERVAL_DAYS);
}
