/*
 * Turns one line of a message into the blocks to be drawn. Literals are hidden first and put back
 * last, so the steps between cannot alter them. In between, the line is tried as code, as a
 * displayed formula and as a single inline formula, and whatever is left is treated as prose.
 * Prose is split by reading direction: lines from the left become plain text, while Arabic ones
 * keep their spans and may give up long equations to blocks of their own.
 */
import { hasArabic, plainText } from "./characters";
import { inlineSpans } from "./inlineSpans";
import { isolateHidden } from "./isolateLatin";
import { afterEquation, liftEquations } from "./liftEquations";
import { lineDirection } from "./lineDirection";
import { hideLiterals } from "./literals";
import { textOf, withoutMarkup } from "./markupSpans";
import { readableMath } from "./readableMath";
import { readableTimeRanges } from "./readableTimeRanges";
import { readMarker, type SpanBlock } from "./readMarker";

/** A text that reads from the left; code and formulas may have several lines. */
export interface TextBlock {
  kind: "code" | "formula" | "latin";
  gapBefore: boolean;
  text: string;
}

export type RichBlock = SpanBlock | TextBlock;

export const CODE_FENCE = "```";

/** The closing delimiter, when the line begins a displayed formula. */
export function displayCloser(line: string): string | null {
  if (line.startsWith("$$")) return "$$";
  return line.startsWith("\\[") ? "\\]" : null;
}

/** The blocks of one trimmed line that stands outside any fence and opens none. */
export function lineBlocks(source: string, gapBefore: boolean): RichBlock[] {
  const { hidden, show } = hideLiterals(source);
  // Only text blocks have a `text` field; the others carry their words in spans, which are
  // restored one by one.
  return blocksOf(readableTimeRanges(hidden), gapBefore).map((block) =>
    "text" in block
      ? { ...block, text: show(block.text) }
      : { ...block, spans: block.spans.map((span) => ({ ...span, text: show(span.text) })) },
  );
}

function blocksOf(line: string, gapBefore: boolean): RichBlock[] {
  // Expects the closing fence at the line's end, as the last three characters are cut unseen.
  // "```js a+b```" loses its fences and the language name and leaves "a+b".
  if (line.startsWith(CODE_FENCE)) {
    return textBlock(
      "code",
      line
        .slice(3, -3)
        .replace(/^[\w+-]*/, "")
        .trim(),
      gapBefore,
    );
  }
  const closer = displayCloser(line);
  const close = closer ? line.lastIndexOf(closer) : -1;
  // A closer found before position 2 overlaps the opener: in "$$x" the last "$$" is the opening
  // one, at 0, so the line goes on as ordinary text.
  if (close >= 2) {
    const formula = readableMath(line.slice(2, close));
    const rest = afterEquation(line.slice(close + 2));
    // A formula with Arabic words in it cannot be drawn from the left as a whole, so it becomes a
    // paragraph with its Latin parts isolated.
    const blocks: RichBlock[] = hasArabic(formula)
      ? [{ kind: "paragraph", gapBefore, spans: [{ text: isolateHidden(formula), strong: false }] }]
      : textBlock("formula", formula, gapBefore);
    // The gap is used once: the rest of the line gets it only if the formula turned out empty.
    return [...blocks, ...proseBlocks(rest, gapBefore && blocks.length === 0)];
  }
  const math = wholeInlineMath(line);
  const formula = math && readableMath(math);
  return formula && !hasArabic(formula)
    ? textBlock("formula", formula, gapBefore)
    : proseBlocks(line, gapBefore);
}

export function textBlock(kind: TextBlock["kind"], text: string, gapBefore: boolean): TextBlock[] {
  return text.trim() ? [{ kind, gapBefore, text }] : [];
}

/** The content of a line that is one piece of inline mathematics, else "". */
function wholeInlineMath(line: string): string {
  // The second "$" must be the last character. "$x$" gives "x", but "$x$ + $y$" gives "".
  if (line.startsWith("$") && line.indexOf("$", 1) === line.length - 1) return line.slice(1, -1);
  return line.startsWith("\\(") && line.indexOf("\\)") === line.length - 2 ? line.slice(2, -2) : "";
}

function proseBlocks(line: string, gapBefore: boolean): RichBlock[] {
  const { content, ...form } = readMarker(line);
  const direction = lineDirection(content);
  // Only a plain paragraph may become a text block, which has no place for the marker of a list
  // item or heading.
  if (direction && form.kind === "paragraph") {
    const text =
      direction === "formula"
        ? readableMath(withoutMarkup(line).replace(/\$|\\[()]/g, ""))
        : plainText(textOf(inlineSpans(line)));
    return textBlock(direction, text, gapBefore);
  }
  const spans = inlineSpans(content);
  // A line may count as a formula with a little Arabic in it, so the direction alone is not enough
  // here. Without Arabic the drawing marks are not needed and are taken out.
  if (direction && !hasArabic(content)) {
    const plain = spans.map(({ text, strong }) => ({ text: plainText(text), strong }));
    return plain.length > 0 ? [{ ...form, gapBefore, spans: plain, isLatin: true }] : [];
  }
  // Headings stay in one piece; their equations are not lifted out.
  if (form.kind === "heading") return spans.length > 0 ? [{ ...form, gapBefore, spans }] : [];
  return liftEquations(spans).map((part, position): RichBlock => {
    if ("formula" in part) return { kind: "formula", gapBefore: false, text: part.formula };
    // The first part is never a formula, since an equation is lifted only after some text. It
    // keeps the line's marker and gap, and later parts follow as plain paragraphs.
    return position === 0
      ? { ...form, gapBefore, ...part }
      : { kind: "paragraph", gapBefore: false, ...part };
  });
}
