import { lineRuns, runCandidates } from "./lineRuns";
import {
  cardTextDirection,
  containsLatin,
  containsRightToLeft,
  stripDirectionMarks,
  type TextDirection,
} from "./textDirection";

export const RLM = "\u200F";
const LRI = "\u2066";
const PDI = "\u2069";

/** A text as it is drawn. What is stored never has these marks. */
export interface DisplayedText {
  direction: TextDirection;
  text: string;
}

/** What of a line is isolated: nothing more, each left-to-right run, or all of it. */
type LineKind = "isolated" | "runs" | "whole";

const SENTENCE_BREAKER = /[=<>≤≥≠≈×÷+]/;
const ENGLISH_WORD = /[A-Za-z][A-Za-z'’-]*[A-Za-z]/g;

export function displayCardText(text: string): DisplayedText {
  const direction = cardTextDirection(text);
  return { direction, text: direction === "ltr" ? text : text.split("\n").map(displayLine).join("\n") };
}

/** English sentences inside an Arabic text get blocks of their own, so that they wrap from the left. */
export function cardTextBlocks(text: string): DisplayedText[] {
  if (cardTextDirection(text) === "ltr") return [{ direction: "ltr", text }];
  const blocks: DisplayedText[] = [];
  for (const line of text.split("\n")) {
    const direction = isEnglishSentenceLine(line) ? "ltr" : "rtl";
    const shown = direction === "ltr" ? stripDirectionMarks(line) : displayLine(line);
    const last = blocks.at(-1);
    if (last?.direction === direction) last.text += `\n${shown}`;
    else blocks.push({ direction, text: shown });
  }
  return blocks;
}

export function isEnglishSentenceLine(line: string): boolean {
  const plain = stripDirectionMarks(line);
  if (containsRightToLeft(plain) || SENTENCE_BREAKER.test(plain)) return false;
  return (plain.match(ENGLISH_WORD)?.length ?? 0) >= 2;
}

export function lineMarks(line: string): LineKind {
  if (withoutLeadingMark(line).startsWith(LRI)) return "isolated";
  if (!containsLatin(line) || containsRightToLeft(line)) return "runs";
  const trimmed = line.trim();
  const [first] = runCandidates(trimmed);
  return first?.start === 0 && first.end === trimmed.length ? "runs" : "whole";
}

/** For a text that is drawn in pieces: a run may cross from one into the next. */
export function isolateLeftToRight(segments: readonly string[]): string[] {
  return markSegments(segments, []);
}

/** The lines are judged with the answers in place, so that hiding one does not turn its line round. */
export function isolateClozeText(source: readonly string[], display: readonly string[]): string[] {
  const kinds = source.join("").split("\n").map(lineMarks);
  return markSegments(display, display.join("").split("\n").length === kinds.length ? kinds : []);
}

function displayLine(line: string): string {
  const body = withoutLeadingMark(line);
  return RLM + markSegments([body], [lineMarks(body)])[0];
}

function withoutLeadingMark(line: string): string {
  return line.startsWith(RLM) ? line.slice(1) : line;
}

function markSegments(segments: readonly string[], kinds: readonly LineKind[]): string[] {
  const openings = new Map<number, string>();
  const closings = new Set<number>();
  let offset = 0;
  for (const [index, line] of segments.join("").split("\n").entries()) {
    const kind = kinds[index] ?? "runs";
    if (kind === "whole") {
      openings.set(offset, offset === 0 ? LRI : RLM + LRI);
      closings.add(offset + line.length);
    }
    for (const { start, end } of kind === "runs" ? lineRuns(line) : []) {
      openings.set(offset + start, LRI);
      closings.add(offset + end);
    }
    offset += line.length + 1;
  }

  let position = 0;
  return segments.map((segment) => {
    let marked = "";
    for (let index = 0; index < segment.length; index += 1) {
      marked += (openings.get(position) ?? "") + segment[index];
      position += 1;
      if (closings.has(position)) marked += PDI;
    }
    return marked;
  });
}
