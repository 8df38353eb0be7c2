import { createListeners } from "@/core/state/listeners";
import { QUICK_READINESS_DURATION_MS } from "@/readiness/quick/quickMoodPlans";
import { VISUAL_FOCUS_DURATION_MS } from "@/readiness/visual/visualFocus";

export const STARTABLE_EXERCISES = {
  /** Each has its own length: see `breathingExerciseSeconds`. */
  breathing: { route: "/readiness/breathing", seconds: null },
  quick: { route: "/readiness/quick-start", seconds: QUICK_READINESS_DURATION_MS / 1000 },
  visual: { route: "/readiness/visual-focus", seconds: VISUAL_FOCUS_DURATION_MS / 1000 },
} as const;

export type StartableExercise = keyof typeof STARTABLE_EXERCISES;

/** Asks an exercise's screen to start as soon as it can. The poster opens its route. */
export interface ExerciseStartRequest {
  exercise: StartableExercise;
  /** A breathing exercise's id, or a mood. A screen ignores what it does not know. */
  variant: string | null;
}

const REQUEST_LIFETIME_MS = 15_000;

let pending: { at: number; request: ExerciseStartRequest } | null = null;
const listeners = createListeners();

export const subscribeExerciseStartRequest = listeners.add;

export function requestExerciseStart(request: ExerciseStartRequest, at = Date.now()): void {
  pending = { at, request };
  listeners.notify();
}

export function hasExerciseStartRequest(exercise: StartableExercise, now = Date.now()): boolean {
  return pending?.request.exercise === exercise && now - pending.at <= REQUEST_LIFETIME_MS;
}

/** Another exercise's request is left for its own screen; one that waited too long is dropped. */
export function takeExerciseStartRequest(
  exercise: StartableExercise,
  now = Date.now(),
): ExerciseStartRequest | null {
  if (pending?.request.exercise !== exercise) return null;
  const { at, request } = pending;
  pending = null;
  return now >= at && now - at <= REQUEST_LIFETIME_MS ? request : null;
}
