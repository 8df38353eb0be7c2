import type { VererazuSettings } from "@/core/preferences/timerSettings";
import { secondsUntil } from "./focusRound";
import { getFocusRoundDestination, getNextStructuredState } from "./structuredCycle";
import type { FocusRoundDestination, TimerState } from "./timerState";

/** A focus round that began by itself after a break and has ended too. */
export interface CompletedAutoFocusRound {
  completedAt: number;
  nextPhase: FocusRoundDestination;
  plannedDurationSeconds: number;
}

/** Where a timer stands after a phase that has ended. */
export interface PhaseResolution {
  state: TimerState;
  /** The end of the phase that runs now; null when nothing runs. */
  endsAt: number | null;
  cycleCompletedAt: number | null;
  completedAutoFocusRounds: CompletedAutoFocusRound[];
  /** The planned length of a focus round that began by itself and still runs. */
  activeAutoFocusDurationSeconds: number | null;
}

export function resolveCompletedStructuredPhase(
  state: TimerState,
  settings: VererazuSettings,
  endedAt: number,
  now = Date.now(),
): PhaseResolution {
  const next = getNextStructuredState(state, settings);
  if (state.phase === "focus") {
    return next.phase === "focus"
      ? waiting(next, { cycleCompletedAt: endedAt })
      : running(next, endedAt, now);
  }
  if (state.phase === "longBreak") return waiting(next, { cycleCompletedAt: endedAt });
  if (!settings.autoStartFocusRounds) return waiting(next);

  const round = running(next, endedAt, now);
  if (round.state.remainingSeconds > 0) {
    return { ...round, activeAutoFocusDurationSeconds: next.phaseDurationSeconds };
  }
  const focusEnd = endedAt + next.phaseDurationSeconds * 1000;
  const nextPhase = getFocusRoundDestination(next, settings);
  const outcome = {
    cycleCompletedAt: nextPhase === "cycleComplete" ? focusEnd : null,
    completedAutoFocusRounds: [
      { completedAt: focusEnd, nextPhase, plannedDurationSeconds: next.phaseDurationSeconds },
    ],
  };
  const after = getNextStructuredState(next, settings);
  return after.phase === "focus" ? waiting(after, outcome) : { ...running(after, focusEnd, now), ...outcome };
}

function waiting(state: TimerState, outcome: Partial<PhaseResolution> = {}): PhaseResolution {
  return {
    state,
    endsAt: null,
    cycleCompletedAt: null,
    completedAutoFocusRounds: [],
    activeAutoFocusDurationSeconds: null,
    ...outcome,
  };
}

function running(state: TimerState, startedAt: number, now: number): PhaseResolution {
  const endsAt = startedAt + state.phaseDurationSeconds * 1000;
  const remainingSeconds = secondsUntil(endsAt, now);
  return waiting({ ...state, status: "running", remainingSeconds }, { endsAt });
}

/** Goes through every phase that has ended by now. A cycle never restarts by itself, so it stops at the next one. */
export function resolveElapsedStructuredPhases(
  state: TimerState,
  settings: VererazuSettings,
  endedAt: number,
  now = Date.now(),
): PhaseResolution {
  let step = resolveCompletedStructuredPhase(state, settings, endedAt, now);
  let { cycleCompletedAt } = step;
  const rounds = [...step.completedAutoFocusRounds];
  for (let left = mostPhases(settings); left > 0; left -= 1) {
    if (step.endsAt === null || step.endsAt > now || step.state.status !== "running") break;
    step = resolveCompletedStructuredPhase(step.state, settings, step.endsAt, now);
    cycleCompletedAt ??= step.cycleCompletedAt;
    rounds.push(...step.completedAutoFocusRounds);
  }
  return { ...step, cycleCompletedAt, completedAutoFocusRounds: rounds };
}

/** When a running timer will stop by itself; null while that is open. */
export function timerBusyUntil(
  state: TimerState,
  settings: VererazuSettings,
  endsAt: number | null,
): number | null {
  if (state.status !== "running" || endsAt === null) return null;
  if (settings.timerKind === "open") return state.phase === "focus" ? null : endsAt;
  let phase = state;
  let end = endsAt;
  for (let left = mostPhases(settings); left > 0; left -= 1) {
    const next = resolveCompletedStructuredPhase(phase, settings, end, end);
    if (next.endsAt === null) return end;
    phase = next.state;
    end = next.endsAt;
  }
  return null;
}

/** More than a cycle can have; it only keeps a broken state from looping. */
function mostPhases(settings: VererazuSettings): number {
  return settings.roundsBeforeLongBreak * 2 + 2;
}
