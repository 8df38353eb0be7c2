/**
 * Holds the state of a breathing session and the pure reducer that moves it between idle, running,
 * paused and completed. It reads no clock: callers send the time left with "pause" and the seconds
 * to show with "tick". `phaseRemainingMs` changes when a step begins or is paused, while ticks
 * touch only `secondsRemaining`.
 */
export interface BreathingSessionState {
  status: "idle" | "running" | "paused" | "completed";
  /** From 1. */
  cycle: number;
  stepIndex: number;
  /** What the step has to run from the moment it begins or resumes. */
  phaseRemainingMs: number;
  secondsRemaining: number;
}

export type BreathingSessionEvent =
  | { type: "start"; durationSeconds: number }
  | { type: "pause"; remainingMs: number }
  | { type: "resume" }
  | { type: "tick"; cycle: number; stepIndex: number; secondsRemaining: number }
  | { type: "advanceStep"; stepIndex: number; durationSeconds: number }
  | { type: "advanceCycle"; durationSeconds: number }
  | { type: "complete" };

const lasting = (seconds: number) => ({ phaseRemainingMs: seconds * 1000, secondsRemaining: seconds });

/** A step under way never shows 0. */
export const shownSeconds = (remainingMs: number) => Math.max(1, Math.ceil(remainingMs / 1000));

export function createBreathingSessionState(
  secondsRemaining: number,
  running: boolean,
): BreathingSessionState {
  return { status: running ? "running" : "idle", cycle: 1, stepIndex: 0, ...lasting(secondsRemaining) };
}

export function breathingSessionReducer(
  state: BreathingSessionState,
  event: BreathingSessionEvent,
): BreathingSessionState {
  // "start" is accepted in every status and begins again at cycle 1. "resume" needs a paused
  // session, and the remaining events need a running one; otherwise the same state object comes
  // back.
  if (event.type === "start") return createBreathingSessionState(event.durationSeconds, true);
  if (event.type === "resume") return state.status === "paused" ? { ...state, status: "running" } : state;
  if (state.status !== "running") return state;
  switch (event.type) {
    case "pause": {
      // A pause can arrive when the step's time is already up, so the rest is held at 1 ms or
      // more. With 2300.4 ms left it stores 2300 and shows 3 seconds.
      const phaseRemainingMs = Math.max(1, Math.round(event.remainingMs));
      return {
        ...state,
        status: "paused",
        phaseRemainingMs,
        secondsRemaining: shownSeconds(phaseRemainingMs),
      };
    }
    case "tick": {
      const { cycle, stepIndex, secondsRemaining } = event;
      // A tick for another step, or one with the number already shown, returns the same object,
      // which spares React a render.
      const isNews =
        cycle === state.cycle && stepIndex === state.stepIndex && secondsRemaining !== state.secondsRemaining;
      return isNews ? { ...state, secondsRemaining } : state;
    }
    case "advanceStep":
      return { ...state, stepIndex: event.stepIndex, ...lasting(event.durationSeconds) };
    case "advanceCycle":
      return { ...state, cycle: state.cycle + 1, stepIndex: 0, ...lasting(event.durationSeconds) };
    case "complete":
      return { ...state, status: "completed", ...lasting(0) };
  }
}
