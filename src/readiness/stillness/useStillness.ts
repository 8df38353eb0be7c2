/*
 * Runs the exercise over the pure reducer: prepare sets a flag within setup, beginHold starts a
 * timer whose end dispatches release, and an interval then sends ticks until the reducer reaches
 * complete. Going to the background, losing focus before the end, or another focus session
 * starting sends an interrupt. The configured flag and the elapsed seconds live beside the
 * reducer, so a restart has to reset them together with the phase.
 */
import { useEffect, useReducer, useState } from "react";
import { AccessibilityInfo } from "react-native";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import {
  cancelPendingHapticFeedback,
  slowingHoldPulseFeedback,
  successFeedback,
} from "@/core/kit/hapticFeedback";
import { appStrings } from "@/core/texts/appStrings";
import { useGuidedContentPlayback } from "@/guided/GuidedContentProvider";
import { useExerciseRoom } from "@/readiness/room/useExerciseRoom";
import { useExerciseStream } from "@/readiness/room/useExerciseStream";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import {
  createDisconnectState,
  DISCONNECT_HOLD_MS,
  type DisconnectDuration,
  disconnectElapsedMs,
  disconnectReducer,
  isDisconnectActive,
} from "./disconnectState";
import { useDisconnectGuidance } from "./useDisconnectGuidance";

const texts = appStrings.mentalExercises.disconnect;
const TICK_MS = 250;

/** The exercise without its picture: the phases, their clocks, what breaks them off, and the voice. */
export function useStillness() {
  const [state, dispatch] = useReducer(disconnectReducer, createDisconnectState());
  const [configured, setConfigured] = useState(false);
  const [isRefused, setRefused] = useState(false);
  const [elapsedSeconds, setElapsedSeconds] = useState(0);
  // The prepare button comes up where the card's button for another go has stood.
  const [isDoubleTap] = useState(createDoubleTapCheck);
  const { isVererazuFocusRunning: blocked } = useVererazuFocusDisplay();
  const pausePlayback = useGuidedContentPlayback((playback) => playback.pausePlayback);
  const { phase, durationSeconds } = state;
  const isActive = isDisconnectActive(phase);
  const isUnderWay = isActive || (phase === "setup" && configured);
  // Set while rendering, so the notice goes as soon as the other session ends; the condition is
  // false on the next pass, which keeps this from looping.
  if (isRefused && !blocked) setRefused(false);

  const interrupt = () => dispatch({ type: "interrupt" });
  // An interrupt leaves the elapsed seconds standing where the run broke off; they go back to 0
  // here.
  function restart() {
    dispatch({ type: "restart" });
    setConfigured(false);
    setElapsedSeconds(0);
  }

  const focused = useExerciseRoom({
    keepAwakeTag: "readiness-disconnect",
    keepAwake: isUnderWay,
    immersive: isActive,
    onBackground: interrupt,
    // The session's card leads home without closing the room, and the next visit finds the same one.
    onBlur: phase === "complete" ? restart : interrupt,
  });
  const guidance = useDisconnectGuidance({
    phase,
    configured,
    durationSeconds,
    elapsedSeconds,
    blocked,
    focused,
  });
  useExerciseStream(phase === "running" && !guidance.muted);

  useEffect(() => {
    if (blocked) dispatch({ type: "interrupt" });
  }, [blocked]);

  // Leaving the phase for whatever reason runs the cleanup, so a cancelled or interrupted hold
  // cannot release later and its pulses stop.
  useEffect(() => {
    if (phase !== "holding") return;
    slowingHoldPulseFeedback();
    const hold = setTimeout(() => dispatch({ type: "release", atMs: Date.now() }), DISCONNECT_HOLD_MS);
    return () => {
      clearTimeout(hold);
      cancelPendingHapticFeedback();
    };
  }, [phase]);

  // A tick that changes nothing returns the same state record, so this effect does not rerun and
  // the interval keeps its rhythm.
  useEffect(() => {
    if (state.phase !== "running") return;
    const ticks = setInterval(() => {
      const atMs = Date.now();
      dispatch({ type: "tick", atMs });
      // Worked out from the start time, not counted up, so late ticks add no drift. The closure
      // still holds the running state on the last tick: 60100 ms into 60 seconds gives 60.
      setElapsedSeconds(Math.floor(disconnectElapsedMs(state, atMs) / 1000));
    }, TICK_MS);
    return () => clearInterval(ticks);
  }, [state]);

  useEffect(() => {
    if (phase === "running") AccessibilityInfo.announceForAccessibility(texts.releaseInstruction);
    if (phase !== "complete") return;
    successFeedback();
    AccessibilityInfo.announceForAccessibility(texts.completeTitle);
  }, [phase]);

  return {
    phase,
    durationSeconds,
    elapsedSeconds,
    focused,
    guidance,
    /** From the prepare button to the end. */
    isUnderWay,
    notice: isRefused ? texts.focusRunning : null,
    choose: (seconds: DisconnectDuration) => dispatch({ type: "choose", durationSeconds: seconds }),
    prepare() {
      if (!guidance.canStart || isDoubleTap()) return;
      // Preparing is allowed while another focus session runs, but playback is then left alone;
      // beginHold is what refuses.
      if (!blocked) pausePlayback();
      setConfigured(true);
    },
    beginHold() {
      if (phase !== "setup" || !configured || !guidance.canStart) return;
      // Set on both outcomes, so an attempt that goes through also clears an earlier refusal.
      setRefused(blocked);
      if (blocked) return;
      pausePlayback();
      dispatch({ type: "beginHold" });
    },
    cancelHold: () => dispatch({ type: "cancelHold" }),
    restart() {
      if (!isDoubleTap()) restart();
    },
  };
}

export type Stillness = ReturnType<typeof useStillness>;
