import { clamp } from "@/core/clamp";
/**
 * What a record may hold so that a backup of it can be read again. Everything is brought
 * within these limits when it is stored; lengths are in UTF-16 code units.
 */
export const ID_MAX_LENGTH = 160;
export const INTENTION_TEXT_MAX_LENGTH = 1000;
export const TITLE_MAX_LENGTH = 240;
export const NEXT_STEP_MAX_LENGTH = 120;
export const TAXONOMY_KEY_MAX_LENGTH = 16_384;
/** The seconds of 366 days. */
export const MAX_SECONDS = 31_622_400;

export function wholeSeconds(value: number): number {
  return clamp(Math.round(value), 0, MAX_SECONDS);
}
