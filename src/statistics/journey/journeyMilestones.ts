/*
 * Walks the days once while adding up focus, days and rounds, and notes the day on which each
 * target was reached. The same running totals then give the open target with the highest progress
 * in its own span. The days must come earliest first and once each, because each entry counts as
 * one day and its date is stored as the date of reaching.
 */
import { clamp } from "@/core/clamp";
import type { LocalDayKey } from "@/core/time/days";
import type { JourneyDay } from "./journeyDays";

const KINDS = ["hours", "days", "rounds"] as const;
export type JourneyMilestoneKind = (typeof KINDS)[number];

export const JOURNEY_MILESTONE_TARGETS: Record<JourneyMilestoneKind, readonly number[]> = {
  hours: [1, 5, 10, 25, 50, 100, 250, 500, 1000, 2500, 5000, 10000],
  days: [3, 7, 15, 30, 50, 100, 200, 365, 500, 1000],
  rounds: [10, 25, 50, 100, 250, 500, 1000, 2500, 5000, 10000],
};

/** Hours are counted in seconds. */
const MEASURES = { hours: 3600, days: 1, rounds: 1 };

interface Milestone {
  id: string;
  kind: JourneyMilestoneKind;
  target: number;
}

export interface JourneyMilestone extends Milestone {
  reachedOn: LocalDayKey;
}

export interface JourneyNextMilestone extends Milestone {
  /** In seconds for the hours. */
  remaining: number;
  /** From 0 at the kind's last target to 1 at this one. */
  progress: number;
}

/** Stored as seen: it must never change. */
export function journeyMilestoneId(kind: JourneyMilestoneKind, target: number): string {
  return `${kind}:${target}`;
}

/** What the cleaned days have reached, in that order, and the milestone that is nearest. */
export function journeyMilestones(days: readonly JourneyDay[]) {
  const totals = { hours: 0, days: 0, rounds: 0 };
  const passed = { hours: 0, days: 0, rounds: 0 };
  const reached: JourneyMilestone[] = [];
  // Infinity stands for a kind whose targets are all passed; no finite total reaches it, so the
  // loop below ends.
  const targetOf = (kind: JourneyMilestoneKind) => JOURNEY_MILESTONE_TARGETS[kind][passed[kind]] ?? Infinity;

  for (const { day, seconds, rounds } of days) {
    totals.hours += seconds;
    totals.days += 1;
    totals.rounds += rounds;
    for (const kind of KINDS) {
      // One day can pass several targets: a first day of 20,000 seconds passes 3,600 and 18,000,
      // so 1 and 5 hours share its date.
      for (; totals[kind] >= targetOf(kind) * MEASURES[kind]; passed[kind] += 1) {
        const target = targetOf(kind);
        reached.push({ id: journeyMilestoneId(kind, target), kind, target, reachedOn: day });
      }
    }
  }

  let next: JourneyNextMilestone | null = null;
  for (const kind of KINDS) {
    const target = targetOf(kind);
    if (target === Infinity) continue;
    // With 25,200 seconds the span runs from 18,000 to 36,000, so progress is 0.4 and 10,800
    // seconds remain.
    const start = (JOURNEY_MILESTONE_TARGETS[kind][passed[kind] - 1] ?? 0) * MEASURES[kind];
    const end = target * MEASURES[kind];
    const progress = clamp((totals[kind] - start) / (end - start), 0, 1);
    // On equal progress the kind that comes first in KINDS stays.
    if (!next || progress > next.progress) {
      next = { id: journeyMilestoneId(kind, target), kind, target, remaining: end - totals[kind], progress };
    }
  }
  return { reached, next, totals: { seconds: totals.hours, days: totals.days, rounds: totals.rounds } };
}
