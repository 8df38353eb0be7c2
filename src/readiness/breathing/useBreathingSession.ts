/*
 * Runs one breathing session by the wall clock and ties the reducer's state to timers, voice,
 * haptics and the exercise room. Each running step sets an end time, a repeating tick for the
 * shown seconds and one timeout that advances to the next step, cycle or completion. Every change
 * of step or status tears these down and sets up new ones. Pausing turns the end time back into a
 * remainder, from which resuming continues.
 */
import { useEffect, useEffectEvent, useReducer, useRef, useState } from "react";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { breathCueFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import { useExerciseRoom } from "@/readiness/room/useExerciseRoom";
import { useExerciseStream } from "@/readiness/room/useExerciseStream";
import { stopRecitation } from "@/sound/session/recitationPolicy";
import { createBreathingCues } from "./breathingCues";
import {
  type BreathingExercise,
  breathingExerciseSeconds,
  breathingStep,
  breathingVoiceFor,
  nextBreathingStep,
} from "./breathingExercises";
import { breathingSessionReducer, createBreathingSessionState, shownSeconds } from "./breathingSession";

const TICK_MS = 200;

export interface BreathingSessionOptions {
  exercise: BreathingExercise;
  /** The start was granted already. */
  startImmediately: boolean;
  /** A focus round runs. */
  suspend: boolean;
  muted: boolean;
  /** Whether the session may start or resume now. */
  onStart(): boolean;
  onComplete(durationSeconds: number): void;
}

/** One session of one exercise: its steps by the clock, their cues and their haptics. */
export function useBreathingSession({
  exercise,
  startImmediately,
  suspend,
  muted,
  onStart,
  onComplete,
}: BreathingSessionOptions) {
  const durationSeconds = exercise.steps[0].duration;
  const [state, dispatch] = useReducer(
    breathingSessionReducer,
    createBreathingSessionState(durationSeconds, startImmediately),
  );
  const { status, cycle, stepIndex, phaseRemainingMs } = state;
  const isRunning = status === "running";
  const endsAt = useRef(0);
  const [isDoubleTap] = useState(createDoubleTapCheck);

  // It can be called in any status, as background, blur and a focus round do, because the reducer
  // ignores a pause unless the session is running.
  const pause = () => dispatch({ type: "pause", remainingMs: endsAt.current - Date.now() });
  useExerciseRoom({
    keepAwakeTag: "readiness-breathing",
    keepAwake: isRunning,
    immersive: isRunning,
    onBackground: pause,
    onBlur: pause,
  });

  useExerciseStream(isRunning && !muted);

  const advance = useEffectEvent(() => {
    const next = nextBreathingStep(exercise, cycle, stepIndex);
    // At the end of the session `next` is null, so this comparison fails and both the cycle branch
    // and the completion below are reached in turn.
    if (next?.cycle === cycle) {
      const { duration } = breathingStep(exercise, next.stepIndex);
      return dispatch({ type: "advanceStep", stepIndex: next.stepIndex, durationSeconds: duration });
    }
    if (next) return dispatch({ type: "advanceCycle", durationSeconds });
    dispatch({ type: "complete" });
    successFeedback();
    onComplete(breathingExerciseSeconds(exercise.id) ?? 0);
  });

  // `phaseRemainingMs` stays the same through all ticks of a step; if ticks changed it, each one
  // would restart the timeout.
  useEffect(() => {
    if (!isRunning) return;
    // The ticks and `pause` measure against this moment rather than counting intervals, so late
    // ticks add no drift to the shown seconds.
    endsAt.current = Date.now() + phaseRemainingMs;
    stopRecitation();
    const { cue, duration } = breathingStep(exercise, stepIndex);
    // A step resumed partway has less than its full duration left, so the haptic is not repeated
    // for it.
    if (cue === "inhale" && phaseRemainingMs === duration * 1000) breathCueFeedback();
    const ticks = setInterval(
      () =>
        dispatch({
          type: "tick",
          cycle,
          stepIndex,
          secondsRemaining: shownSeconds(endsAt.current - Date.now()),
        }),
      TICK_MS,
    );
    const end = setTimeout(() => advance(), phaseRemainingMs);
    return () => {
      clearInterval(ticks);
      clearTimeout(end);
    };
  }, [cycle, exercise, isRunning, phaseRemainingMs, stepIndex]);

  const yieldToRound = useEffectEvent(pause);
  useEffect(() => {
    if (suspend) yieldToRound();
  }, [suspend]);

  const [cues] = useState(createBreathingCues);
  // This effect has to stand before the one that speaks: with an immediate start both run on
  // mount, and the first cue needs its player to exist.
  useEffect(() => cues.start(), [cues]);
  // Resuming or unmuting within a step says its cue again. Ticks do not, as the seconds are not
  // among the dependencies.
  useEffect(() => {
    if (!isRunning || muted) return;
    const next = nextBreathingStep(exercise, cycle, stepIndex);
    return cues.say(
      breathingVoiceFor(exercise, cycle, stepIndex),
      next && breathingVoiceFor(exercise, next.cycle, next.stepIndex),
    );
  }, [cues, cycle, exercise, isRunning, muted, stepIndex]);

  function toggle() {
    if (isDoubleTap()) return;
    if (isRunning) pause();
    else if (onStart())
      dispatch(status === "paused" ? { type: "resume" } : { type: "start", durationSeconds });
  }

  return { state, toggle };
}
