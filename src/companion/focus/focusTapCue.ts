/*
 * Chooses the encouragement for a tap from the timer's state and the taps already given. Taps are
 * kept as strings in a ledger; one function writes an entry, another reads them back, and the
 * choice rests on that history. Choosing changes nothing, so the caller has to add the entry for
 * the next choice to differ.
 */
import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

/** The timer as the companion reads it; times in seconds. */
export interface FocusSnapshot {
  status: TimerStatus;
  phase: TimerPhase;
  round: number;
  elapsed: number;
  /** Null for an open timer. */
  duration: number | null;
  reopened: boolean;
  cycleSeed: number | null;
}

const STAGE_CUES = {
  early: ["focus_tap_early_01", "focus_tap_early_02"],
  mid: ["focus_tap_mid_01", "focus_tap_mid_02", "focus_tap_mid_03"],
  late: ["focus_tap_late_01", "focus_tap_late_02"],
} as const;
const DEAL = "focus_tap_crisis_deal";
const DEEP = "focus_tap_deep_rounds";
const BREAK = "focus_tap_during_break";
const DEAL_WITHIN_MS = 300_000;
/** The deal is for three more minutes. */
const DEAL_SECONDS = 180;

export const focusTapCueNames = [
  ...STAGE_CUES.early,
  ...STAGE_CUES.mid,
  ...STAGE_CUES.late,
  DEAL,
  DEEP,
  BREAK,
] as const;
export type FocusTapCue = (typeof focusTapCueNames)[number];

export function focusTapEntry(round: number, at: number, cue: FocusTapCue): string {
  return `tap:${round}:${at}:${cue}`;
}

export function focusTapHistory(
  handled: readonly string[],
): { round: number; at: number; cue: FocusTapCue }[] {
  // Entries of another form or with an unknown cue are dropped without an error.
  return handled.flatMap((entry) => {
    const [, round, at, name] = /^tap:(\d+):(\d+):(\w+)$/.exec(entry) ?? [];
    const cue = focusTapCueNames.find((known) => known === name);
    return cue ? [{ round: Number(round), at: Number(at), cue }] : [];
  });
}

export function hasRecentFocusTap(handled: readonly string[], now: number, windowMs: number): boolean {
  // The last in the ledger's order, not the one with the greatest time.
  const last = focusTapHistory(handled).at(-1);
  return last !== undefined && now - last.at < windowMs;
}

function stageOf({ elapsed, duration }: FocusSnapshot): keyof typeof STAGE_CUES {
  if (duration === null) return elapsed < 240 ? "early" : "mid";
  // For 1500 seconds: early below 300, mid below 975, then late.
  return elapsed < 0.2 * duration ? "early" : elapsed < 0.65 * duration ? "mid" : "late";
}

/** The encouragement that fits now and was not the last one given; `handled` is the cycle's ledger. */
export function focusTapCue(
  snapshot: FocusSnapshot,
  handled: readonly string[],
  now: number,
): FocusTapCue | null {
  const { status, phase, round, elapsed, duration, reopened } = snapshot;
  if (status === "idle") return null;
  if (phase !== "focus") return BREAK;
  if (reopened || (duration !== null && elapsed >= duration)) return null;

  const history = focusTapHistory(handled);
  const ofRound = history.filter((tap) => tap.round === round && tap.cue !== BREAK);
  // Without a tap in this round the difference is infinite. A negative one, from a clock set back,
  // doesn't count as soon either.
  const sinceLast = now - (ofRound.at(-1)?.at ?? -Infinity);
  const isBackSoon = sinceLast >= 0 && sinceLast <= DEAL_WITHIN_MS;
  const hasTime = duration !== null && duration - elapsed >= DEAL_SECONDS;
  // Given at most once a round, and before the line of the stage.
  if (isBackSoon && hasTime && !ofRound.some(({ cue }) => cue === DEAL)) return DEAL;

  const stage = stageOf(snapshot);
  // Looks at the whole history, so it comes once, not once a round.
  if (stage === "mid" && round >= 3 && !history.some(({ cue }) => cue === DEEP)) return DEEP;
  const cues: readonly FocusTapCue[] = STAGE_CUES[stage];
  // The turn goes on across rounds: after mid_03, (2 + 1) % 3 leads back to mid_01. Deal and deep
  // lines are in no stage list and don't disturb it.
  const last = history.findLast(({ cue }) => cues.includes(cue));
  return cues[last ? (cues.indexOf(last.cue) + 1) % cues.length : 0]!;
}
