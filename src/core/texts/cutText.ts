/** A surrogate without its partner; under the `u` flag whole pairs are one character. */
const HALF_CHARACTER = /[\uD800-\uDFFF]/gu;

/** At most so many units of a text. Half an emoji does not survive storage, so none is ever kept. */
export function cutText(text: string, max: number): string {
  return text.slice(0, max).replace(HALF_CHARACTER, "");
}
