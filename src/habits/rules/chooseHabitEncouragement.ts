/*
 * Picks the word shown after a success or a miss is recorded, and returns it with the new progress
 * and the memory for the next call. Misses and special occasions bring a word for certain; an
 * ordinary step gets one only by chance, from words for its stretch of the journey and its kind of
 * habit. Among the candidates, words not shown lately go first. Nothing is stored here, so the
 * rotation and the single halfway word depend on the caller handing the returned memory back.
 */
import type { LocalDayKey } from "@/core/time/days";
import { type Habit, habitJourneyId, type HabitKind, type HabitResult } from "@/habits/records/habit";
import { dayNumber } from "@/habits/records/habitDays";
import { scheduledCount } from "@/habits/records/habitSchedule";
import { habitEvents } from "./habitEvents";
import { creditAfterSetback, habitProgress } from "./habitProgress";

export const ENCOURAGEMENT_IDS = [
  "firstStep",
  "firstSquare",
  "foundation",
  "repetition",
  "week",
  "becoming",
  "everyDay",
  "quietMotivation",
  "ordinaryFaithfulness",
  "middleRoad",
  "halfway",
  "greaterPart",
  "partOfYourDay",
  "almostComplete",
  "seeTheEnd",
  "complete",
  "oneDay",
  "missedDay",
  "reset",
  "recovered",
  "welcomeBack",
  "firstAbstention",
  "urgePasses",
  "boardTakingShape",
  "quietContinuity",
  "steadyRhythm",
  "honestRecord",
  "returnPath",
  "returnAvailable",
  "calmChoice",
  "firstLimit",
  "balanceKept",
  "rightSize",
] as const;

export type EncouragementId = (typeof ENCOURAGEMENT_IDS)[number];

/**
 * Some candidate lists have four words, so with three remembered at least one of those is always
 * fresh.
 */
export const REMEMBERED_ENCOURAGEMENTS = 3;

/**
 * The halfway flag holds only for the journey named beside it, while the recent words carry over
 * into a new journey.
 */
export interface HabitEncouragementMemory {
  id: string;
  journeyId: string;
  halfwayShown: boolean;
  /** Oldest first. */
  recent: EncouragementId[];
}

/** Praise for every ordinary step would wear out. */
const ORDINARY_CHANCE = 0.45;

const FIRST_STEP: Record<HabitKind, EncouragementId[]> = {
  build: ["firstStep", "firstSquare"],
  reduce: ["firstLimit", "firstStep"],
  abstain: ["firstAbstention", "firstStep", "firstSquare"],
};

/**
 * A habit to build adds nothing here and draws from the words of its stretch alone.
 */
const OF_KIND: Record<HabitKind, EncouragementId[]> = {
  build: [],
  reduce: ["balanceKept", "rightSize"],
  abstain: ["urgePasses", "calmChoice"],
};

/** `habit` is as it stood before the recording. */
export function chooseHabitEncouragement(
  habit: Habit,
  day: LocalDayKey,
  status: HabitResult,
  remembered: HabitEncouragementMemory | undefined,
  random: () => number = Math.random,
): { message: EncouragementId | undefined; memory: HabitEncouragementMemory; progress: number } {
  const journeyId = habitJourneyId(habit);
  const before = habitProgress(habit, day);
  const progress = status === "success" ? before + 1 : creditAfterSetback(before, habit.setback);
  const wasHalfwayShown = remembered?.journeyId === journeyId && remembered.halfwayShown;
  // Strictly more than half: with a target of 30, step 15 does not count and step 16 does.
  const isPastHalf = status === "success" && progress > habit.target / 2;
  const recent = remembered?.recent ?? [];
  // The flag is set once the half is passed, even if another word or none is shown, so a late
  // halfway word cannot follow.
  const memory = { id: habit.id, journeyId, halfwayShown: wasHalfwayShown || isPastHalf, recent };

  // The step itself must cross the half. After a deduction the same journey can cross it again,
  // and the flag then prevents a second halfway word.
  const passesHalf = isPastHalf && before <= habit.target / 2 && !wasHalfwayShown;
  const certain = status === "missed" ? forSetback(habit) : forOccasion(habit, day, progress, passesHalf);
  // A certain word skips the chance draw because the check stops before calling random.
  if (!certain && random() >= ORDINARY_CHANCE) return { message: undefined, memory, progress };

  const candidates = certain ?? [...forStretch(progress, habit.target), ...OF_KIND[habit.kind]];
  // What was never shown has the place -1, before all the rest.
  const longestAgo = Math.min(...candidates.map((id) => recent.lastIndexOf(id)));
  // Several words can tie only at -1; once all have been shown, the pool is the single oldest one.
  const pool = candidates.filter((id) => recent.lastIndexOf(id) === longestAgo);
  // The upper bound keeps the index inside the pool even if the given random function returns 1.
  const message = pool[Math.min(pool.length - 1, Math.floor(random() * pool.length))]!;
  // The word is removed before it is appended, so it stands in the list once, at the newest place.
  const shown = [...recent.filter((id) => id !== message), message].slice(-REMEMBERED_ENCOURAGEMENTS);
  return { message, memory: { ...memory, recent: shown }, progress };
}

function forSetback({ setback }: Habit): EncouragementId[] {
  return setback.kind === "reset" ? ["reset"] : ["oneDay", "missedDay", "honestRecord"];
}

/**
 * The first match wins, so the order sets the priority: coming back after a miss or a gap outranks
 * even completion. Null means an ordinary step.
 */
function forOccasion(
  habit: Habit,
  day: LocalDayKey,
  progress: number,
  passesHalf: boolean,
): EncouragementId[] | null {
  const last = habitEvents(habit, day).findLast(({ status }) => status !== "unrecorded");
  if (last?.status === "missed") return ["recovered", "returnPath"];
  // Counts the scheduled days strictly between the last answered day and this one. From day 0 to
  // day 3 these are days 1 and 2, and both must be due.
  if (last && scheduledCount(habit, dayNumber(last.day) + 1, dayNumber(day) - 1) >= 2) {
    return ["welcomeBack", "returnAvailable"];
  }
  if (progress >= habit.target) return ["complete"];
  if (progress === 1) return FIRST_STEP[habit.kind];
  if (progress === 7) return ["week"];
  return passesHalf ? ["halfway"] : null;
}

/**
 * The first three steps come before any share, whatever the target. With a target of 30, the later
 * groups begin at steps 4, 8, 16 and 24.
 */
function forStretch(progress: number, target: number): EncouragementId[] {
  const share = progress / target;
  if (progress <= 3) return ["foundation", "repetition"];
  if (share < 0.25) return ["becoming", "everyDay", "boardTakingShape"];
  if (share <= 0.5) return ["quietMotivation", "ordinaryFaithfulness", "middleRoad", "quietContinuity"];
  if (share < 0.8) return ["greaterPart", "partOfYourDay"];
  return ["almostComplete", "seeTheEnd", "steadyRhythm"];
}
