import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

export interface ProtectionTimerSnapshot {
  phase: TimerPhase;
  status: TimerStatus;
  cycleInProgress: boolean;
  /** Null while paused, waiting, or counting up. */
  endsAt: number | null;
}

export interface ProtectionSessionState {
  active: boolean;
  commitmentEndsAt: number | null;
  commitmentLocked: boolean;
  nativeEndsAt: number | null;
  /** The timer asks for it, and not just a commitment that is still running. */
  requestedActive: boolean;
}

interface Input {
  canProtect: boolean;
  commitmentEndsAt: number | null;
  /** For the snapshot's phase. */
  commitmentModeEnabled: boolean;
  lastSessionEndsAt: number | null;
  now: number;
  snapshot: ProtectionTimerSnapshot;
}

/** A committed end only grows, outlasts a skipped phase, and is dropped when the cycle is ended. */
export function resolveProtectionSessionState(input: Input): ProtectionSessionState {
  const { canProtect, commitmentModeEnabled, now, snapshot } = input;
  const ahead = (time: number | null) => (time !== null && time > now ? time : null);
  const isFocusing = snapshot.phase === "focus" && snapshot.status !== "idle";
  const requestedActive = canProtect && (isFocusing || (commitmentModeEnabled && snapshot.cycleInProgress));

  const isCycleOver = snapshot.status === "idle" && !snapshot.cycleInProgress;
  let commitmentEndsAt = isCycleOver ? null : ahead(input.commitmentEndsAt);
  if (requestedActive && commitmentModeEnabled && snapshot.endsAt !== null)
    commitmentEndsAt = Math.max(commitmentEndsAt ?? 0, snapshot.endsAt);

  const commitmentLocked = ahead(commitmentEndsAt) !== null;
  const active = requestedActive || commitmentLocked;
  // Given an end that has passed, the module would close the session as it begins.
  const end = commitmentLocked ? commitmentEndsAt : (snapshot.endsAt ?? ahead(input.lastSessionEndsAt));
  return { active, commitmentEndsAt, commitmentLocked, nativeEndsAt: active ? end : null, requestedActive };
}
