import { createListeners } from "@/core/state/listeners";

let isPlaying = false;
const listeners = createListeners();

/** A lesson's video has the sound to itself while it plays. */
export const isLessonVideoHoldingAudio = () => isPlaying;
export const subscribeLessonVideoAudio = listeners.add;

export function setLessonVideoPlaying(playing: boolean): void {
  if (playing === isPlaying) return;
  isPlaying = playing;
  listeners.notify();
}
