/*
 * Checks how a whole answer is divided into blocks, by richText in one go and by the reader that
 * follows a growing text, and how wylaMarkup reads its smaller set of markers. Most expectations
 * are written through outline, which turns each block into one short string with its kind, gap and
 * bold parts.
 */
import { plainText } from "./characters";
import type { RichBlock } from "./lineBlocks";
import { createRichTextReader, richText } from "./richText";
import { spokenText } from "./spokenText";
import { wylaMarkup } from "./wylaMarkup";

/** "¶" before a block with a gap, and stars round what is bold. */
function outline(blocks: RichBlock[]): string[] {
  return blocks.map((block) => {
    const text =
      "text" in block
        ? block.text
        : block.spans.map((span) => (span.strong ? `*${span.text}*` : span.text)).join("");
    // A numbered item's marker is not part of the outline; in the lesson it is the spoken check
    // that sees it, as "1. ".
    return `${block.gapBefore ? "¶" : ""}${block.kind}: ${plainText(text)}`;
  });
}

/**
 * The lines end in "\r\n" to show that the carriage returns are dropped. The empty line inside the
 * code is trimmed away while the tab is kept, and the rule shows only as the gap before the last
 * paragraph.
 */
const LESSON = [
  "## الخطوات",
  "١) اكتب المعادلة $x^2 + 1 = 0$",
  "- **ملاحظة:** راجع _الدرس_",
  "",
  "```txt",
  "",
  "\tprint(a_1 * 2)",
  "```",
  "$$\\frac{1}{2}$$",
  "Hello world",
  "---",
  "السرعة هي $v = v_0 + a \\times t = 2 + 3 \\times 4$، تقريبا",
].join("\r\n");

test("a lesson becomes blocks, and is read aloud a line for each", () => {
  expect(outline(richText(LESSON))).toEqual([
    "heading: الخطوات",
    "number: اكتب المعادلة x² + 1 = 0",
    "bullet: *ملاحظة:* راجع الدرس",
    "¶code: \tprint(a_1 * 2)",
    "formula: 1/2",
    "latin: Hello world",
    "¶paragraph: السرعة هي",
    "formula: v = v₀ + a × t = 2 + 3 × 4",
    "paragraph: تقريبا",
  ]);
  // A heading and a bullet are spoken without their sign; a numbered item keeps its number, here
  // already in western digits.
  expect(spokenText(LESSON).split("\n").slice(0, 3)).toEqual([
    "الخطوات",
    "1. اكتب المعادلة x² + 1 = 0",
    "ملاحظة: راجع الدرس",
  ]);
});

// Gaps count only after a first block, so leading blank lines leave no "¶". A code fence that is
// never closed still yields its lines when the text ends.
test.each<[string, string[]]>([
  [" \n***\n", []],
  ["\n\nأول\n\n\nثان", ["paragraph: أول", "¶paragraph: ثان"]],
  ["```txt x = 1```\n```word```\nبعده", ["code: x = 1", "paragraph: بعده"]],
  ["```\n  a\n\n  b", ["code:   a\n\n  b"]],
  ["\\[ a^2\n\nb_1 \\]\nبعده", ["formula: a²\nb₁", "paragraph: بعده"]],
  ["$$\\text{السرعة} = 5$$\nبعده", ["paragraph: السرعة = 5", "paragraph: بعده"]],
  ["$$ \\, $$\n\\[\\]\nبعده", ["paragraph: بعده"]],
  ["$$E = mc^2$$، حيث الطاقة\nبعده", ["formula: E = mc²", "paragraph: حيث الطاقة", "paragraph: بعده"]],
  ["\\(\\frac{a}{b}\\)", ["formula: a/b"]],
  ["3 + 4 = 7", ["formula: 3 + 4 = 7"]],
  ["Kinetic energy = 1/2 * m * v^2", ["formula: Kinetic energy = 1/2 * m * v²"]],
  ["\\text{Work of a force} = F \\cdot d", ["formula: Work of a force = F · d"]],
  ["I am *very* happy today.", ["latin: I am very happy today."]],
  ["She has either/or.", ["latin: She has either/or."]],
  ["The energy is $E = mc^2$, not $5 or $.70.", ["latin: The energy is E = mc², not $5 or $.70."]],
  ["نحل $2x + 3 = 7 $ بين $5 و $7", ["paragraph: نحل 2x + 3 = 7 بين $5 و $7"]],
  ["سعره 5$ بدل 7$ فقط", ["paragraph: سعره 5$ بدل 7$ فقط"]],
  ["احسب \\(a*b + c*d\\) و`x_1 **` ثم$\\,$", ["paragraph: احسب a*b + c*d وx_1 ** ثم"]],
  ["She ____ __not__ a ___.", ["latin: She ____ not a ___."]],
  ["نص **ناقص و`مفتوح", ["paragraph: نص ناقص ومفتوح"]],
  ["- $a + b + c + d + e + f = 21$ صحيحة", ["bullet: a + b + c + d + e + f = 21 صحيحة"]],
  ["ادرس من 5:00 – 6:30 ثم 7:00-8:00", ["paragraph: ادرس من 5:00 إلى 6:30 ثم من 7:00 إلى 8:00"]],
])("%j", (text, expected) => {
  expect(outline(richText(text))).toEqual(expected);
});

test("a reader that follows a growing answer agrees with a fresh reading, and keeps the settled blocks", () => {
  const read = createRichTextReader();
  const [heading] = read("## الخطوات");
  // Growing by one character at a time cuts the lesson inside its markers, fences and formulas.
  // The loop starts where the heading is complete, so its line is the same in each reading.
  for (let length = "## الخطوات".length; length <= LESSON.length; length++) {
    expect(read(LESSON.slice(0, length))).toEqual(richText(LESSON.slice(0, length)));
  }
  // Compares identity, not content: the reader must hand back the very object of its first
  // reading. It remembers only the lines of the latest reading, so the heading survives because no
  // step leaves it out.
  expect(read(LESSON)[0]).toBe(heading);
});

test("the simple reader knows the markers and leaves mathematics alone", () => {
  // The last line holds nothing but a marker, so no spans are left of it and no block is expected.
  expect(outline(wylaMarkup("# عنوان\n\n• __بند__ $x^2$\n**"))).toEqual([
    "heading: عنوان",
    "¶bullet: *بند* $x^2$",
  ]);
});
