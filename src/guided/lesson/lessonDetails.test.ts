/*
 * Checks `parseLessonDetails` at its edges: how much it keeps of an oversized lesson, and which
 * addresses it refuses as links.
 */
import { parseLessonDetails } from "./lessonDetails";

const parse = (fields: object) =>
  parseLessonDetails({ version: 1, id: "a", blocks: [], resources: [], ...fields });

test.each([
  [1, 3000, 3000],
  [700, 86, 60_000],
])("4,000 runs of %d letters are cut to %d runs and %d letters", (length, runs, letters) => {
  // 40 blocks of 100 runs make the 4,000. At 700 letters each, 85 runs take 59,500 and the 86th
  // gets the last 500.
  const block = { type: "paragraph", runs: Array(100).fill({ text: "ب".repeat(length) }) };
  const { blocks } = parse({ blocks: Array(40).fill(block) });
  const texts = blocks.flatMap((kept) => kept.runs.map(({ text }) => text));
  expect([texts.length, texts.join("").length, blocks.length]).toEqual([
    runs,
    letters,
    Math.ceil(runs / 100),
  ]);
});

test.each(["javascript:alert(1)", "http://site.test/", "https://bank.test@site.test/", "intent://x"])(
  "%s is no link",
  (url) => {
    const details = parse({
      blocks: [{ type: "bullet", runs: [{ text: "هنا", url }] }],
      resources: [{ id: "r", title: "مرفق", url }],
    });
    // A run keeps its words without the link, while a resource is dropped whole.
    expect(details).toMatchObject({ blocks: [{ runs: [{ text: "هنا", url: null }] }], resources: [] });
  },
);
