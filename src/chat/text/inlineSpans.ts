import { hasArabic } from "./characters";
import { isolateFormula, isolateHidden, LRI, PDI } from "./isolateLatin";
import { markupSpans, type Span } from "./markupSpans";
import { readableMath, scripts } from "./readableMath";

/** As in "$5 or $.70" and "$5-$7". */
const BETWEEN_PRICES = /^\d.*[\s/–-]\$\.?\w/;

/** A line's text, its literals hidden, with its mathematics made readable, and that and its code isolated. */
export function inlineSpans(line: string): Span[] {
  const spans: Span[] = [];
  function add(text: string, strong: boolean) {
    const last = spans.at(-1);
    if (last?.strong === strong) last.text += text;
    else if (text) spans.push({ text, strong });
  }
  function addProse(prose: string) {
    if (prose) for (const { text, strong } of markupSpans(prose)) add(isolateHidden(scripts(text)), strong);
  }

  let cursor = 0;
  for (const { start, end, content, isCode } of findPieces(line)) {
    addProse(line.slice(cursor, start));
    const text = isCode ? content.trim() : readableMath(content);
    if (text) add(isCode ? LRI + text + PDI : isolateFormula(text), false);
    cursor = end;
  }
  addProse(line.slice(cursor));
  return spans;
}

/** By hand: a pattern would search to the line's end from every "\(" that is never closed. */
function findPieces(line: string) {
  const pieces = [];
  const lastBracket = line.lastIndexOf("\\)");
  const openers = /[$`]|\\\(/g;
  for (let found = openers.exec(line); found; found = openers.exec(line)) {
    const [opener] = found;
    const from = openers.lastIndex;
    const isBracket = opener === "\\(";
    if (isBracket && lastBracket <= from) continue;
    const to = isBracket ? line.indexOf("\\)", from + 1) : line.indexOf(opener, from);
    if (to <= from) continue;
    const content = line.slice(from, to);
    const end = to + opener.length;
    openers.lastIndex = end;
    // Two prices in one sentence are no formula.
    if (opener === "$" && (hasArabic(content) || BETWEEN_PRICES.test(line.slice(from, end + 2)))) continue;
    pieces.push({ start: found.index, end, content, isCode: opener === "`" });
  }
  return pieces;
}
