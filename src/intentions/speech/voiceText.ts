import { cutText } from "@/core/texts/cutText";
export const INTENTION_MAX_LENGTH = 120;

/** What was heard, as it would be typed. */
export function normalizeVoiceText(text: string): string {
  return text
    .replace(/[\u0660-\u0669\u06f0-\u06f9]/g, (digit) => String(digit.charCodeAt(0) & 0xf))
    .replace(/\s+/g, " ")
    .trim();
}

/** Never makes a text longer than an intention may be, and never shortens one that already is. */
export function appendVoiceText(current: string, dictated: string, maxLength = INTENTION_MAX_LENGTH): string {
  const heard = normalizeVoiceText(dictated);
  if (!heard) return current;
  const kept = current.trimEnd();
  return cutText(kept ? `${kept} ${heard}` : heard, Math.max(maxLength, current.length));
}
