/*
 * Runs the minute by joining the reducer to the room, the voice guidance, touches and haptics. A
 * start or a touch is dispatched with its own time; while the minute is active, an interval adds
 * ticks, which alone complete it or resume it from a pause. Each tick also renews the local time
 * from which elapsed time, stage, breath and guidance progress are worked out on render. Losing
 * focus or going to the background interrupts an active minute.
 */
import { useEffect, useReducer, useRef, useState } from "react";
import { createClip } from "@/companion/voice/clip";
import { DOUBLE_TAP_MS } from "@/core/kit/doubleTap";
import { breathCueFeedback, lightImpactFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import { useSingleTap } from "@/core/kit/useSingleTap";
import { appStrings } from "@/core/texts/appStrings";
import { useGuidedContentPlayback } from "@/guided/GuidedContentProvider";
import { useTouchWatcher } from "@/platform/view/useTouchWatcher";
import type { GuidanceCues } from "@/readiness/guidance/exerciseGuidance";
import { useExerciseGuidance } from "@/readiness/guidance/useExerciseGuidance";
import { useExerciseStartRequest } from "@/readiness/requests/useExerciseStartRequest";
import { useCurrentIntention } from "@/readiness/room/useCurrentIntention";
import { useExerciseRoom } from "@/readiness/room/useExerciseRoom";
import { useExerciseStream } from "@/readiness/room/useExerciseStream";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import {
  createVisualFocusState,
  isVisualFocusActive,
  VISUAL_FOCUS_DURATION_MS,
  visualFocusElapsedMs,
  visualFocusReducer,
  visualFocusStage,
} from "./visualFocus";
import { visualBreathCueIndex } from "./visualFocusCurves";

const texts = appStrings.mentalExercises.visualFocus;
const TICK_MS = 250;

/**
 * Sources follow the order of the keys in lines, and thresholds are shares of the minute: the
 * third, 0.5, falls at 30 s, where the breathing starts. A line added or moved needs its threshold
 * in the same place.
 */
function visualCues(rest: string): GuidanceCues {
  const lines = {
    visual_desk_start: texts.stages.arrive,
    visual_02_drift: texts.drift,
    visual_03_breathe: texts.stages.breathe,
    visual_04_rest: rest,
    visual_05_done: texts.completeTitle,
  };
  return {
    sources: Object.entries(lines).map(([name, line]) => createClip(`readiness/${name}`, 6, line).source),
    thresholds: [0, 0.25, 0.5, 0.75, 1],
  };
}

/** The minute without its picture: phases, clock, touches, haptics, voice and the line that is shown. */
export function useVisualMinute() {
  const [state, dispatch] = useReducer(visualFocusReducer, createVisualFocusState());
  // Zero or a time left from an earlier run is harmless before the first tick: it lies before the
  // new start, and the stretch is then counted as 0.
  const [now, setNow] = useState(0);
  const { isVererazuFocusRunning: isRoundRunning } = useVererazuFocusDisplay();
  const pausePlayback = useGuidedContentPlayback((playback) => playback.pausePlayback);
  const intention = useCurrentIntention();
  const { phase } = state;
  const immersive = isVisualFocusActive(phase);
  const elapsedMs = visualFocusElapsedMs(state, now);
  const stages = { ...texts.stages, rest: intention ? texts.stages.restIntention : texts.stages.rest };

  const focused = useExerciseRoom({
    keepAwakeTag: "readiness-visual-focus",
    keepAwake: immersive || phase === "ready",
    immersive,
    onBackground: () => dispatch({ type: "interrupt" }),
    // A finished minute goes back to ready on blur. The reducer ignores an interrupt when nothing
    // is running or paused.
    onBlur: () => dispatch({ type: phase === "complete" ? "restart" : "interrupt" }),
  });
  const guidance = useExerciseGuidance({
    cues: visualCues(stages.rest),
    progress: elapsedMs / VISUAL_FOCUS_DURATION_MS,
    running: phase === "running",
    complete: phase === "complete",
    reset: phase === "ready",
    focused,
  });
  useExerciseStream(immersive && !guidance.muted);
  const touches = useTouchWatcher(focused, (active) => {
    const atMs = Date.now();
    // The second half of the tap that has started the minute would pause it at once.
    const isJustStarted = phase === "running" && visualFocusElapsedMs(state, atMs) < DOUBLE_TAP_MS;
    // A lift always passes, even just after the start, or the state would keep a finger down that
    // has gone and a later pause could not end by itself.
    if (!active || !isJustStarted) dispatch({ type: "touch", active, atMs });
  });
  // The start button comes up where the one for another go has stood.
  const once = useSingleTap();

  function start() {
    // The same checks serve the button and the start request, which does not itself look at a
    // running round.
    if (phase !== "ready" || !guidance.canStart || isRoundRunning) return;
    pausePlayback();
    lightImpactFeedback();
    dispatch({ type: "start", atMs: Date.now() });
  }
  useExerciseStartRequest("visual", focused && phase === "ready" && guidance.canStart, start);

  useEffect(() => {
    // Ticks go on through a pause, because the resume after the quiet time comes from a tick.
    // Pausing and resuming leave this flag unchanged, so the interval is not rebuilt.
    if (!immersive) return;
    const ticks = setInterval(() => {
      const atMs = Date.now();
      setNow(atMs);
      dispatch({ type: "tick", atMs });
    }, TICK_MS);
    return () => clearInterval(ticks);
  }, [immersive]);

  const breath = visualBreathCueIndex(elapsedMs);
  // The highest breath already felt. Pausing and resuming within breath 2 gives no second cue;
  // only ready sets it back to 0.
  const markedBreath = useRef(0);
  useEffect(() => {
    if (phase === "ready") markedBreath.current = 0;
    if (phase !== "running" || breath <= markedBreath.current) return;
    markedBreath.current = breath;
    breathCueFeedback();
  }, [breath, phase]);
  useEffect(() => {
    if (phase === "complete") successFeedback();
  }, [phase]);

  // Ready, interrupted and complete share the last text. A running round overrides them all below.
  const ofPhase =
    phase === "running"
      ? stages[visualFocusStage(elapsedMs)]
      : phase === "paused"
        ? texts.paused
        : texts.readyHint;
  return {
    state,
    elapsedMs,
    immersive,
    focused,
    isRoundRunning,
    intention,
    guidance,
    touches,
    message: isRoundRunning ? texts.focusRunning : ofPhase,
    start: once(start),
    restart: once(() => {
      guidance.stop();
      lightImpactFeedback();
      dispatch({ type: "restart" });
    }),
  };
}

export type VisualMinute = ReturnType<typeof useVisualMinute>;
