/*
 * Times the reading of rich text at 16,000 characters: a lesson read whole, the same lesson as it
 * grows, and texts built to be slow. The growing lesson goes through one reader that is kept from
 * step to step, while the other readings start from nothing.
 */
import { createRichTextReader, richText } from "@/chat/text/richText";
import { spokenBlocks } from "@/chat/text/spokenText";
import { print, time } from "./figures";

const LENGTH = 16_000;
const ms = (value: number) => `${value.toFixed(1)} ms`;
/**
 * Repeating the piece 16,000 times is enough even for a single character, and the cut brings each
 * text to the same length. The start counts towards it, and the last piece may be cut in two.
 */
const filled = (piece: string, start = "") => (start + piece.repeat(LENGTH)).slice(0, LENGTH);

const part = (n: number) => String.raw`## الخطوة ${n}
**القوة** تساوي الكتلة في التسارع، أي $F = ${n} \cdot a$، ووحدتها Newton كما تعلّمنا في الدرس السابق.
${n}. احسب $\frac{\sqrt{x+${n}}}{2}$ ثم قارن الناتج -5 بما وجدته في H_2O.
$$v = v_0 + a \times t^${n}$$

`;
const lesson = Array.from({ length: 100 }, (_, n) => part(n))
  .join("")
  .slice(0, LENGTH);

console.log(`\nAn answer of ${LENGTH.toLocaleString("en")} characters`);
print("a lesson, read whole (aim: 50 ms)", ms(await time(11, () => richText(lesson))));

const read = createRichTextReader();
/**
 * Starts at 15,160, so that 21 steps of 40 characters fit before the lesson's end.
 */
let length = LENGTH - 21 * 40;
print(
  "a step of it as it grows, without drawing (aim: 16 ms)",
  ms(
    await time(20, () => {
      length += 40;
      spokenBlocks(read(lesson.slice(0, length)));
      // The same reader also gets a text 200 characters shorter, so a step holds two readings.
      read(lesson.slice(0, length - 200));
    }),
  ),
);

// What makes a careless pattern search to the end from every position, and what makes the most pieces.
const hostile = {
  "blanks in a fence": `${filled(" ", "```a")}x`,
  "open brackets": filled("\\(", "نص "),
  "open isolates": filled("\u2066", "نص "),
  "open roots": filled("\\sqrt[", "$$"),
  "open fractions": filled("\\frac{", "$$"),
  closers: filled(")", "نص a"),
  emphasis: filled(" *a", "نص"),
  "bold words": filled("**ب** "),
  "inline formulas": filled("ب$x$"),
  "Latin letters": filled("بa"),
  "short lines": filled("ب\n"),
  "short formulas": filled("a+1\n"),
};
const times = [];
// Each text has its own figure and the slowest is printed, so one bad pattern cannot hide among
// quick ones.
for (const text of Object.values(hostile)) times.push(await time(5, () => richText(text)));
print(`the worst of ${times.length} hostile texts (aim: 50 ms)`, ms(Math.max(...times)));
