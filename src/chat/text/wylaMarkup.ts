/*
 * Turns a text into blocks line by line: readMarker takes off the sign at the start, and
 * markupSpans divides the rest into spans.
 */
import { westernDigits } from "@/core/texts/westernDigits";
import { markupSpans } from "./markupSpans";
import { readMarker, type SpanBlock } from "./readMarker";
import { GAP } from "./richText";

/** Headings, lists and bold alone: no mathematics, no code, no isolation. */
export function wylaMarkup(text: string): SpanBlock[] {
  const blocks: SpanBlock[] = [];
  let gapBefore = false;
  for (const raw of westernDigits(text).replaceAll("\r", "").split("\n")) {
    const line = raw.trim();
    if (GAP.test(line)) {
      gapBefore = blocks.length > 0;
      continue;
    }
    const { content, ...form } = readMarker(line);
    const spans = markupSpans(content);
    // A line such as "**" leaves no spans and adds no block, yet it uses up the gap before it.
    if (spans.length > 0) blocks.push({ ...form, gapBefore, spans });
    gapBefore = false;
  }
  return blocks;
}
