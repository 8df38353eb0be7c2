/*
 * Ties one story sound to the life of a component. The sound is held while mounted, and mute,
 * readiness, screen reader and the companion's voice are passed on to it as they change; starting
 * and stopping stay with the caller.
 */
import { useEffect, useLayoutEffect, useState } from "react";
import { followScreenReader } from "@/platform/view/screenReader";
import { createStorySound } from "./storySound";

/** Its functions never change. */
export interface StorySound {
  /** Sound is allowed: the scenes' own sounds follow this too. */
  on: boolean;
  play(): void;
  pause(): void;
  duckForShot(running: boolean): void;
  fadeOut(ms: number): void;
}

export function useStorySound(voice: { muted: boolean; ready: boolean; voiceSpeaking: boolean }): StorySound {
  const [sound] = useState(createStorySound);
  // Assumed to be on until the platform answers, so no music talks over a screen reader at the
  // start.
  const [screenReader, setScreenReader] = useState(true);
  const on = voice.ready && !voice.muted && !screenReader;
  useEffect(() => followScreenReader(setScreenReader, () => setScreenReader(false)), []);
  useLayoutEffect(() => sound.hold(), [sound]);
  useLayoutEffect(() => sound.allow(on), [sound, on]);
  useLayoutEffect(() => sound.duckForVoice(voice.voiceSpeaking), [sound, voice.voiceSpeaking]);
  return { on, play: sound.play, pause: sound.pause, duckForShot: sound.duckForShot, fadeOut: sound.fadeOut };
}
