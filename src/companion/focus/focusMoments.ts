import type { FocusCue } from "./focusClips";
import type { FocusSnapshot } from "./focusTapCue";

// What he could say of his own accord in a cycle. Today he speaks only when asked.

const EARLY_SECONDS = 300;
const NEAR_END_SECONDS = 240;
const MID_RESCUE_GAP_MS = 600_000;

export function roundStartCue(round: number, rounds: number): FocusCue {
  if (round === 1) return "focus_round_start_first";
  if (rounds >= 2 && round === rounds) return "focus_round_start_final";
  return round % 2 === 0 ? "focus_round_start_middle_01" : "focus_round_start_middle_02";
}

/** For someone about to leave a running round. */
export function rescueCue(
  { status, phase, elapsed, duration }: FocusSnapshot,
  earlyGiven: boolean,
  lastMidRescueAt: number | null,
  now: number,
  suppressMid = false,
): FocusCue | null {
  if (status !== "running" || phase !== "focus") return null;
  if (elapsed < EARLY_SECONDS) return earlyGiven ? null : "focus_rescue_early_urge";
  if (suppressMid || (duration !== null && duration - elapsed <= NEAR_END_SECONDS)) return null;
  const isRested = lastMidRescueAt === null || now - lastMidRescueAt >= MID_RESCUE_GAP_MS;
  return isRested ? "focus_rescue_mid_pause" : null;
}

/** How long before the round's end he would speak of the goal; null for a short round and an open one. */
export function goalRemainingSeconds(duration: number | null, off: boolean): number | null {
  if (off || duration === null || duration < 1200) return null;
  return duration <= 2100 ? 240 : 360;
}
