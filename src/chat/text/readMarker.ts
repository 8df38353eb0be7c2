import type { Span } from "./markupSpans";

/** A line that stands at the right. */
export interface SpanBlock {
  kind: "paragraph" | "heading" | "bullet" | "number";
  /** A blank line or a rule stood before it. */
  gapBefore: boolean;
  spans: Span[];
  /** Without Arabic: it reads from the left, and is drawn as it is written. */
  isLatin?: true;
  /** The digits of a numbered item, as they were written. */
  marker?: string;
}

const MARKER = /^(?:(#{1,6})|([-*•])|(\d+)[.)])\s+/;

/** What the start of a trimmed line makes of it, and the text after that. */
export function readMarker(line: string): Pick<SpanBlock, "kind" | "marker"> & { content: string } {
  const [start = "", heading, bullet, marker] = MARKER.exec(line) ?? [];
  const content = line.slice(start.length);
  if (marker) return { kind: "number", marker, content };
  return { kind: heading ? "heading" : bullet ? "bullet" : "paragraph", content };
}
