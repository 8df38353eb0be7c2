import { useEffect, useEffectEvent, useReducer } from "react";
import {
  type StartableExercise,
  subscribeExerciseStartRequest,
  takeExerciseStartRequest,
} from "./exerciseStartRequest";

/** Hands a screen its request once it is `enabled`, and never inside the poster's call. */
export function useExerciseStartRequest(
  exercise: StartableExercise,
  enabled: boolean,
  onRequest: (variant: string | null) => void,
): void {
  const [posted, countPost] = useReducer((count: number) => count + 1, 0);
  useEffect(() => subscribeExerciseStartRequest(countPost), []);
  const handle = useEffectEvent(onRequest);
  useEffect(() => {
    const request = enabled ? takeExerciseStartRequest(exercise) : null;
    if (request) handle(request.variant);
  }, [enabled, exercise, posted]);
}
