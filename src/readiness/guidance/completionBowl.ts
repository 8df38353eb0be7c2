import type { Clip } from "@/companion/voice/clip";
import bowl from "@assets/sounds/readiness/completion_bowl.wav";
import { playOnce } from "./playOnce";

export const GUIDANCE_VOLUME = 0.65;

/** One soft strike, for those who are not looking at the phone when an exercise ends. */
export const completionBowl: Clip = { source: bowl, duration: 3, transcript: "" };

export function playCompletionBowl(): () => void {
  return playOnce(bowl, { volume: GUIDANCE_VOLUME, limitMs: 6000 });
}
