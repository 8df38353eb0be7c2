/*
 * Plays an exercise's spoken introduction by itself once the screen is focused, available and the
 * voice is ready, and stops it when the user leaves. Automatic starts and taps on the figure both
 * pass through `attempt`, which shares one flag, so a tap beforehand uses up the automatic try.
 */
import { useEffect, useEffectEvent, useRef } from "react";
import type { PlayLine } from "@/companion/voice/companionVoice";
import type { CompanionVoice } from "@/companion/voice/useCompanionVoice";
import { createOneTimeMark } from "@/core/storage/oneTimeMark";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";

export type IntroCue =
  `intro${"Readiness" | "MindDump" | "Disconnect" | "VisualFocus" | "Recall" | "Breathing"}`;

export function markCompanionIntroHeard(cue: IntroCue): Promise<void> {
  return createOneTimeMark(`@vererazu/mental-exercises/companion-intro-v1/${cue}`, "true").set();
}

/**
 * The introduction is tried once in each visit of the screen. Hand the figure `figureVoice`: through
 * it a tap counts as the introduction, and the figure still learns when to show the words instead.
 */
export function useCompanionIntro(
  cue: IntroCue,
  voice: CompanionVoice,
  available: boolean,
  focused: boolean,
) {
  const { play, stop } = voice;
  const isAttempted = useRef(false);

  // The caller's own audible callback is replaced by the one that stores the mark, so an attempt
  // that is never heard is not marked. A failed save is ignored.
  const attempt: PlayLine = (line, automatic, feedback, _onAudible, options) => {
    isAttempted.current = true;
    const markHeard = () => void markCompanionIntroHeard(cue).catch(() => undefined);
    return play(line, automatic, feedback, markHeard, options);
  };

  function dismiss() {
    isAttempted.current = true;
    stop();
  }

  // Must stay above the effect that introduces: effects run in order, so a new cue or focus first
  // clears the flag and then may start.
  useEffect(() => {
    isAttempted.current = false;
    return stop;
  }, [cue, focused, stop]);

  // The flag is set before the voice is checked, so being muted or busy at this moment uses up the
  // try for the visit.
  const introduce = useEffectEvent(() => {
    if (isAttempted.current) return;
    isAttempted.current = true;
    if (!voice.muted && !voice.pending && !voice.speaking && getAppActivity() === "active")
      attempt(cue, true);
  });
  const isDue = focused && available && voice.ready && voice.automaticReady;
  useEffect(() => {
    if (isDue) introduce();
  }, [cue, isDue]);

  // Returning to the app does not start the introduction again, as the flag stays set until cue or
  // focus changes.
  const leave = useEffectEvent(dismiss);
  useEffect(() => onAppActivityChange((activity) => activity !== "active" && leave()), []);

  useEffect(() => {
    if (!available) stop();
  }, [available, stop]);

  return { figureVoice: { ...voice, play: attempt }, dismiss };
}
