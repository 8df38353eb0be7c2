import { westernDigits } from "@/core/texts/westernDigits";
import { markupSpans, type Span } from "./markupSpans";

/** A line that reads from the right. */
export interface SpanBlock {
  kind: "paragraph" | "heading" | "bullet" | "number";
  /** A blank line or a rule stood before it. */
  gapBefore: boolean;
  spans: Span[];
  /** The digits of a numbered item, as they were written. */
  marker?: string;
}

const MARKER = /^(?:(#{1,6})|([-*•])|(\d+)[.)])\s+/;

export function linesOf(text: string): string[] {
  return westernDigits(text).replaceAll("\r", "").split("\n");
}

export function isGap(line: string): boolean {
  return /^(?:-{3,}|\*{3,}|_{3,})?$/.test(line);
}

/** What the start of a trimmed line makes of it, and the text after that. */
export function readMarker(line: string): Pick<SpanBlock, "kind" | "marker"> & { content: string } {
  const [start = "", heading, bullet, marker] = MARKER.exec(line) ?? [];
  const content = line.slice(start.length);
  if (marker) return { kind: "number", marker, content };
  return { kind: heading ? "heading" : bullet ? "bullet" : "paragraph", content };
}

/** Headings, lists and bold alone: no mathematics, no code, no isolation. */
export function wylaMarkup(text: string): SpanBlock[] {
  const blocks: SpanBlock[] = [];
  let gapBefore = false;
  for (const line of linesOf(text).map((raw) => raw.trim())) {
    if (isGap(line)) {
      gapBefore = blocks.length > 0;
      continue;
    }
    const { content, ...form } = readMarker(line);
    const spans = markupSpans(content);
    if (spans.length > 0) blocks.push({ ...form, gapBefore, spans });
    gapBefore = false;
  }
  return blocks;
}
