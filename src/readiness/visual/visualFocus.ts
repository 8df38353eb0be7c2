/**
 * Keeps the minute as a pure state machine: callers bring the time with each event, and nothing
 * here reads a clock. Time is held as a banked amount plus the start of the running stretch, so a
 * pause banks the stretch and a resume opens a new one. Ticks are what notice the end of the
 * minute and the end of the quiet time, so they must keep coming during a pause.
 */
export const VISUAL_FOCUS_DURATION_MS = 60_000;
/** After the last touch, before a paused minute goes on. */
export const VISUAL_FOCUS_QUIET_MS = 2000;
export const VISUAL_FOCUS_DRIFT_END_MS = 20_000;
export const VISUAL_FOCUS_BREATH_START_MS = 30_000;
export const VISUAL_FOCUS_BREATH_CYCLES = 3;
export const VISUAL_FOCUS_INTENTION_MS = 45_000;

export type VisualFocusPhase = "ready" | "running" | "paused" | "interrupted" | "complete";
export type VisualFocusStage = "arrive" | "breathe" | "rest";

export interface VisualFocusState {
  phase: VisualFocusPhase;
  /** What was banked before the stretch that is running. */
  elapsedMs: number;
  /**
   * Set only while running; in every other phase the banked time is the whole time.
   */
  runStartedAtMs: number | null;
  /**
   * The moment of the lift during a pause. A new touch clears it, so the quiet time starts over.
   */
  quietSinceMs: number | null;
  touching: boolean;
}

export type VisualFocusEvent =
  | { type: "start"; atMs: number }
  | { type: "touch"; active: boolean; atMs: number }
  | { type: "tick"; atMs: number }
  | { type: "interrupt" }
  | { type: "restart" };

export function createVisualFocusState(): VisualFocusState {
  return { phase: "ready", elapsedMs: 0, runStartedAtMs: null, quietSinceMs: null, touching: false };
}

/** An event that does not apply gives the very same record back. */
export function visualFocusReducer(state: VisualFocusState, event: VisualFocusEvent): VisualFocusState {
  // Drops banked time and both timestamps but keeps the finger, which may still be down across a
  // change of phase.
  const fresh = (phase: VisualFocusPhase) => ({
    ...createVisualFocusState(),
    phase,
    touching: state.touching,
  });
  switch (event.type) {
    case "start":
      return state.phase === "ready" ? { ...fresh("running"), runStartedAtMs: event.atMs } : state;
    case "touch":
      return event.active ? touch(state, event.atMs) : lift(state, event.atMs);
    case "tick":
      return tick(state, event.atMs);
    case "interrupt":
      return isVisualFocusActive(state.phase) ? fresh("interrupted") : state;
    case "restart":
      return fresh("ready");
  }
}

function touch(state: VisualFocusState, atMs: number): VisualFocusState {
  // Noted in every phase, so that a start knows of a finger already down.
  const touched = { ...state, touching: true, quietSinceMs: null };
  if (state.phase !== "running") return touched;
  // The time is worked out from the old state, before the start of its stretch is cleared.
  return { ...touched, phase: "paused", elapsedMs: visualFocusElapsedMs(state, atMs), runStartedAtMs: null };
}

function lift(state: VisualFocusState, atMs: number): VisualFocusState {
  return { ...state, touching: false, quietSinceMs: state.phase === "paused" ? atMs : state.quietSinceMs };
}

function tick(state: VisualFocusState, atMs: number): VisualFocusState {
  const { phase, touching, quietSinceMs } = state;
  // A late tick still completes at exactly 60 000, because the elapsed time is capped.
  if (phase === "running" && visualFocusElapsedMs(state, atMs) >= VISUAL_FOCUS_DURATION_MS)
    return { ...state, phase: "complete", elapsedMs: VISUAL_FOCUS_DURATION_MS, runStartedAtMs: null };
  const isQuiet = !touching && quietSinceMs !== null && atMs - quietSinceMs >= VISUAL_FOCUS_QUIET_MS;
  if (phase === "paused" && isQuiet)
    return { ...state, phase: "running", runStartedAtMs: atMs, quietSinceMs: null };
  return state;
}

export function isVisualFocusActive(phase: VisualFocusPhase): boolean {
  return phase === "running" || phase === "paused";
}

export function visualFocusElapsedMs({ elapsedMs, runStartedAtMs }: VisualFocusState, nowMs: number): number {
  // A time before the start counts as 0, so elapsed time cannot fall below what was banked.
  const stretch = runStartedAtMs === null ? 0 : Math.max(0, nowMs - runStartedAtMs);
  return Math.min(VISUAL_FOCUS_DURATION_MS, elapsedMs + stretch);
}

export function visualFocusStage(elapsedMs: number): VisualFocusStage {
  if (elapsedMs >= VISUAL_FOCUS_INTENTION_MS) return "rest";
  return elapsedMs >= VISUAL_FOCUS_BREATH_START_MS ? "breathe" : "arrive";
}
