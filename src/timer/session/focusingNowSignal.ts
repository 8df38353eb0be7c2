import { clamp } from "@/core/clamp";
import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

export const FOCUSING_NOW_MAX_SECONDS = 10_800;
/** What is told of a focus whose end is open. */
export const OPEN_ROUND_SECONDS = 3600;
export const OPEN_ROUND_RENEW_MS = 1_200_000;
const END_TOLERANCE_MS = 30_000;

export interface FocusingNowInput {
  /** Until the timer is known, nobody counts as focusing. */
  ready: boolean;
  phase: TimerPhase;
  status: TimerStatus;
  isOpenTimer: boolean;
  phaseEndsAt: number | null;
}

/** What the server was last told of the current round. */
export interface FocusingNowTracker {
  id: string;
  /** The server counts this round at present. */
  counted: boolean;
  endsAt: number | null;
  sentAt: number;
}

export interface FocusingNowPing {
  id: string;
  action: "start" | "resume" | "beat" | "pause" | "end";
  seconds?: number;
}

interface Step {
  tracker: FocusingNowTracker | null;
  ping: FocusingNowPing | null;
}

/** Turns a change of the timer into the message that the server needs, if any. */
export function nextFocusingNowSignal(
  tracker: FocusingNowTracker | null,
  input: FocusingNowInput,
  now: number,
  newId: () => string,
): Step {
  const isFocus = input.ready && input.phase === "focus";
  if (isFocus && input.status === "paused") {
    if (!tracker?.counted) return { tracker, ping: null };
    return {
      tracker: { ...tracker, counted: false, sentAt: now },
      ping: { id: tracker.id, action: "pause" },
    };
  }
  if (!isFocus || input.status !== "running") {
    return { tracker: null, ping: tracker?.counted ? { id: tracker.id, action: "end" } : null };
  }

  const endsAt = input.isOpenTimer ? null : input.phaseEndsAt;
  const action = getRunningAction(tracker, endsAt, now);
  if (!action) return { tracker, ping: null };
  const id = tracker?.id ?? newId();
  const seconds =
    endsAt === null
      ? OPEN_ROUND_SECONDS
      : clamp(Math.ceil((endsAt - now) / 1000), 1, FOCUSING_NOW_MAX_SECONDS);
  return { tracker: { id, counted: true, endsAt, sentAt: now }, ping: { id, action, seconds } };
}

function getRunningAction(tracker: FocusingNowTracker | null, endsAt: number | null, now: number) {
  if (!tracker) return "start";
  if (!tracker.counted) return "resume";
  const isOutdated =
    endsAt === null
      ? now - tracker.sentAt >= OPEN_ROUND_RENEW_MS
      : tracker.endsAt === null || Math.abs(endsAt - tracker.endsAt) > END_TOLERANCE_MS;
  return isOutdated ? "beat" : null;
}
