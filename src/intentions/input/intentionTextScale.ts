import { INTENTION_MAX_LENGTH } from "@/intentions/speech/voiceText";

export const INTENTION_EDITOR_VISIBLE_LINES = 4;

interface TextScale {
  fontSize: number;
  lineHeight: number;
}

/** A long intention is written smaller, so that it stays in sight as a whole. */
export function intentionEditorScale(text: string): TextScale {
  return intentionCommittedScale(text) ?? { fontSize: 17, lineHeight: 24 };
}

/** Null where the line keeps its own size. */
export function intentionCommittedScale(text: string): TextScale | null {
  const { length } = text.trim();
  if (length <= 40) return null;
  return length <= 80 ? { fontSize: 15, lineHeight: 22 } : { fontSize: 14, lineHeight: 21 };
}

export function showsIntentionCounter(text: string): boolean {
  return text.length >= INTENTION_MAX_LENGTH - 20;
}
