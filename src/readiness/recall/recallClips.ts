/*
 * Holds the closing and opening cues of a recall pause, with lengths in seconds and stage texts.
 */
import { createClip } from "@/companion/voice/clip";
import { appStrings } from "@/core/texts/appStrings";

const { eyesClosed, eyesOpen } = appStrings.mentalExercises.recall.rehearsalStages;

export const recallClips = {
  close: createClip("readiness/memory_01_close", 11.177, eyesClosed),
  open: createClip("readiness/memory_02_open", 6.293, eyesOpen),
};
