/*
 * Derives what the strip of rounds shows from a snapshot of the timer: the station of a round, the
 * progress of the cycle and the captions. The functions are pure and hold no state, so equal
 * snapshots give equal results. Progress values are clamped on the way in, and `startsNewCycle`
 * compares two snapshots in sequence to find the moment when a finished cycle is replaced.
 */
import { clamp } from "@/core/clamp";
import { appStrings } from "@/core/texts/appStrings";
import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

/** What the strip of rounds is drawn from. */
export interface CycleSnapshot {
  completedRounds: number;
  currentRound: number;
  /** The share that each finished round reached, from round 1 on. */
  focusRoundProgresses: readonly number[];
  phase: TimerPhase;
  phaseProgress: number;
  status: TimerStatus;
}

export interface CyclePlan {
  totalRounds: number;
  shortBreakMinutes: number;
  longBreakMinutes: number;
}

export type Station = "done" | "current" | "partial" | "future";

/**
 * Leaves room for a share that stops just short of 1, such as 0.9995.
 */
const DONE_FROM = 0.999;

export function clampProgress(progress: number): number {
  return clamp(progress, 0, 1);
}

/**
 * The order of the checks matters: done goes before current, and a long break marks every round as
 * done, even one that was skipped at 0.2.
 */
export function getStation(round: number, snapshot: CycleSnapshot): Station {
  // Rounds count from 1 and the array from 0; a round without an entry has reached nothing.
  const progress = clampProgress(snapshot.focusRoundProgresses[round - 1] ?? 0);
  if (progress >= DONE_FROM || round <= snapshot.completedRounds || snapshot.phase === "longBreak") {
    return "done";
  }
  if (snapshot.phase === "focus" && round === snapshot.currentRound) return "current";
  return progress > 0 ? "partial" : "future";
}

/**
 * Example: shares of 1 and 0.5 during a short break of a four-round plan give 1.5 / 4 = 0.375.
 */
export function getCycleProgress(snapshot: CycleSnapshot, totalRounds: number): number {
  const finished = snapshot.focusRoundProgresses.reduce((sum, progress) => sum + clampProgress(progress), 0);
  // In a break `phaseProgress` measures the rest, which must not add to the focus.
  const running = snapshot.phase === "focus" ? clampProgress(snapshot.phaseProgress) : 0;
  // A plan of 0 rounds divides by 1 instead, and more shares than rounds still end at 1.
  return clampProgress((finished + running) / Math.max(1, totalRounds));
}

export function getRhythm({ phase, status, currentRound }: CycleSnapshot, plan: CyclePlan): string {
  const { cycle } = appStrings.vererazu;
  const { totalRounds, shortBreakMinutes, longBreakMinutes } = plan;
  if (phase === "shortBreak") return cycle.shortBreakRhythm(currentRound, totalRounds);
  if (phase === "longBreak") return cycle.longBreakRhythm(longBreakMinutes);
  // Idle in a later round is not a fresh start and gets the wording of its round.
  if (status === "idle" && currentRound === 1) return cycle.readyRhythm(totalRounds, shortBreakMinutes);
  // `>=` covers a plan with fewer rounds than the current one, which then reads as the final
  // round.
  return currentRound >= totalRounds
    ? cycle.finalRoundRhythm(currentRound, totalRounds, longBreakMinutes)
    : cycle.focusRhythm(currentRound, totalRounds, shortBreakMinutes);
}

/** Only what comes next, where the stations already tell the rest. */
export function getShortRhythm(snapshot: CycleSnapshot, plan: CyclePlan): string {
  const { dotsCaption } = appStrings.vererazu.cycle;
  const { phase, currentRound } = snapshot;
  if (phase === "longBreak") return getRhythm(snapshot, plan);
  // Capped at the total, so a break after round 4 of 4 does not announce a fifth.
  if (phase === "shortBreak") return dotsCaption.shortBreak(Math.min(currentRound + 1, plan.totalRounds));
  return currentRound >= plan.totalRounds
    ? dotsCaption.finalRound(plan.longBreakMinutes)
    : dotsCaption.focus(plan.shortBreakMinutes);
}

/** A finished cycle gives way to a fresh one. */
export function startsNewCycle(previous: CycleSnapshot, next: CycleSnapshot): boolean {
  // All five conditions are needed: a focus that is already running, or a later round, does not
  // count as a fresh cycle even after a long break.
  return (
    previous.phase === "longBreak" &&
    next.phase === "focus" &&
    next.status === "idle" &&
    next.currentRound === 1 &&
    next.completedRounds === 0
  );
}
