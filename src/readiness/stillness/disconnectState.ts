/*
 * Models a timed exercise as a pure reducer: setup leads to holding, holding to running and
 * running to complete, while an interrupt breaks off holding or running and a restart returns to
 * setup. No clock is read here. Callers pass the time in with release and tick events and with the
 * elapsed and progress queries, so all of these must use the same clock.
 */
import { clamp } from "@/core/clamp";

export const DISCONNECT_DURATIONS_SECONDS = [60, 180, 300] as const;
export const DISCONNECT_HOLD_MS = 3000;

export type DisconnectDuration = (typeof DISCONNECT_DURATIONS_SECONDS)[number];
export type DisconnectPhase = "setup" | "holding" | "running" | "complete" | "interrupted";

export interface DisconnectState {
  phase: DisconnectPhase;
  durationSeconds: DisconnectDuration;
  /** Only while it runs; the hold does not count. */
  runStartedAtMs: number | null;
}

export type DisconnectEvent =
  | { type: "choose"; durationSeconds: DisconnectDuration }
  | { type: "release" | "tick"; atMs: number }
  | { type: "beginHold" | "cancelHold" | "interrupt" | "restart" };

export function createDisconnectState(durationSeconds: DisconnectDuration = 60): DisconnectState {
  return { phase: "setup", durationSeconds, runStartedAtMs: null };
}

/** An event that does not apply gives the very same record back. */
export function disconnectReducer(state: DisconnectState, event: DisconnectEvent): DisconnectState {
  // The start time falls back to null, so entering any phase other than running clears it.
  const enter = (phase: DisconnectPhase, runStartedAtMs: number | null = null) => ({
    ...state,
    phase,
    runStartedAtMs,
  });
  const { phase } = state;
  switch (event.type) {
    case "choose":
      return phase === "setup" ? createDisconnectState(event.durationSeconds) : state;
    case "beginHold":
      return phase === "setup" ? enter("holding") : state;
    case "cancelHold":
      return phase === "holding" ? enter("setup") : state;
    case "release":
      return phase === "holding" ? enter("running", event.atMs) : state;
    case "tick":
      // Exactly 1 is reachable because the elapsed time is clamped: for 60 seconds, a tick 60100
      // ms after release gives 60000 / 60000.
      return phase === "running" && disconnectProgress(state, event.atMs) === 1 ? enter("complete") : state;
    case "interrupt":
      return isDisconnectActive(phase) ? enter("interrupted") : state;
    case "restart":
      return enter("setup");
  }
}

export function isDisconnectActive(phase: DisconnectPhase): boolean {
  return phase === "holding" || phase === "running";
}

export function disconnectElapsedMs(
  { phase, durationSeconds, runStartedAtMs }: DisconnectState,
  now: number,
): number {
  const total = durationSeconds * 1000;
  // Completing has cleared the start time, so without this line a finished run would count as 0.
  if (phase === "complete") return total;
  return runStartedAtMs === null ? 0 : clamp(now - runStartedAtMs, 0, total);
}

export function disconnectProgress(state: DisconnectState, now: number): number {
  return disconnectElapsedMs(state, now) / (state.durationSeconds * 1000);
}
