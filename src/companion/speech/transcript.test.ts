/*
 * Checks with exact numbers how a text becomes pages, how pages and words are timed, how lines are
 * broken and where a bubble stands. Two texts serve several tests: one of short sentences, and one
 * long sentence with two places to cut. The placement test hands the result of speechPlacement on
 * to bubbleSpot, so the two are checked together.
 */
import { balancedTextWidth, bubbleLines, keepLastWordsTogether } from "./speechLines";
import { bubbleSpot, companionStatusRoom, speechPlacement } from "./speechPlacement";
import {
  splitTranscript,
  spokenWordCount,
  transcriptIndex,
  transcriptTimeline,
  wordTimeline,
} from "./transcript";

const BREATH = "Take a slow breath. Notice the thought, and let it pass... Then come back! Ready?";
const NUMBERS =
  "one two three four five six seven eight nine ten eleven twelve, thirteen fourteen fifteen sixteen seventeen eighteen; nineteen twenty twenty-one twenty-two twenty-three";
const sentence = (length: number) => `${"a".repeat(length - 1)}.`;

// The numbers are page lengths in characters. The sentences of BREATH have 19, 38, 15 and 6: 19 is
// not under 18, so 38 opens a page, which grows to 38 + 1 + 15 + 1 + 6 = 61. NUMBERS has 168, and
// the cut at 63 lies nearer to the middle, 84, than the one at 117.
test.each([
  ["short sentences join the page before", BREATH, [19, 61]],
  ["directions and emphasis are not shown", "[soft] Hello  **dear**\u00A0 friend [smile]", [17]],
  ["a long sentence is cut at the comma nearest its middle", NUMBERS, [63, 104]],
  ["one without commas stays whole", sentence(150), [150]],
  ["pieces join up to the limit", `${sentence(17)} ${sentence(92)}`, [110]],
  ["and not beyond it", `${sentence(17)} ${sentence(93)}`, [17, 93]],
  ["a decimal point ends no sentence", "The first round takes 2.5 minutes and then it ends.", [51]],
  ["nothing is left", " [pause] ", []],
])("pages: %s", (_, text, lengths) => {
  expect(splitTranscript(text).map(({ length }) => length)).toEqual(lengths);
});

test("pages share the clip's time, or the reading time if that is longer", () => {
  // Reading 81 characters takes 1 + 81 / 15 = 6.4 s, longer than the clip. The weights are 33 and
  // 97, so the first page ends at 1600 + 3200 × 33 / 130 = 2412.
  expect(transcriptTimeline(BREATH, 6).ends).toEqual([2412, 6400]);
  expect(transcriptTimeline(BREATH, 20).total).toBe(20_000);
  const relaxed = transcriptTimeline(BREATH, 6, 11);
  expect(relaxed.ends).toEqual([2911, 8364]);
  expect([2910, 2911, 99_000].map((ms) => transcriptIndex(relaxed, ms))).toEqual([0, 1, 1]);
});

test("words begin by their letters and pauses; vowel marks take no time", () => {
  const words = wordTimeline("Hello, world.", 2);
  // The weights are 5 + 4 and 5 + 7, so the second word starts at 1840 × 9 / 21 = 789.
  expect(words.startsMs).toEqual([0, 789]);
  expect([-1, 0, 789].map((ms) => spokenWordCount(words, ms))).toEqual([0, 1, 2]);
  expect(wordTimeline("مَرْحَبًا بك", 2).startsMs).toEqual(wordTimeline("مرحبا بك", 2).startsMs);
});

test("lines are balanced, and no short last word stands alone", () => {
  const twenty = NUMBERS.replace(/[,;]/g, "").split(" ").slice(0, 20).join(" ");
  const { text, width } = bubbleLines(twenty, 230, 8 / 7);
  // Six lines are allowed, of at most 23 characters each; the last takes whatever remains, here
  // four words.
  expect([text.split("\n").map((line) => line.split(" ").length), width]).toEqual([[5, 4, 3, 2, 2, 4], 230]);
  expect(bubbleLines("Short one. Another short one.", 230).text).toBe("Short one.\nAnother short one.");
  expect(keepLastWordsTogether("Start here. Rest. Then continue")).toBe(
    "Start\u00A0here. Rest. Then continue",
  );
  expect(keepLastWordsTogether("Then rest a bit")).toBe("Then rest a\u00A0bit");
  expect(balancedTextWidth(200, 230)).toBe(200);
  expect(balancedTextWidth(300, 230)).toBeCloseTo(168);
});

const area = { left: 12, right: 378, top: 50, bottom: 700 };
const sizes = {
  area,
  inset: 34,
  chrome: 28,
  maxWidth: 320,
  minSide: 150,
  gap: 10,
  lineHeight: 24,
};

// The last column is the side of the bubble that carries the tail. A text of 300 needs 300 / 2.5 +
// 34 = 154 beside the figure and fits; one of 1000 needs 434, more than the 320 allowed.
test.each([
  ["a short line at the left edge", { bodyLeft: 0, head: 400, feet: 450 }, 300, "left"],
  ["the same at the right edge", { bodyLeft: 360, head: 400, feet: 450 }, 300, "right"],
  ["a long line", { bodyLeft: 0, head: 400, feet: 450 }, 1000, "bottom"],
  ["a long line at the top", { bodyLeft: 360, head: 60, feet: 110 }, 1000, "top"],
  ["no room above or below", { bodyLeft: 0, head: 60, feet: 690 }, 1000, "left"],
])("the bubble stays in its area and points at him: %s", (_, figure, lineWidth, tail) => {
  const speaker = { ...figure, bodyWidth: 30 };
  const placement = speechPlacement({ ...sizes, ...speaker, lineWidth });
  const { left, top, side } = bubbleSpot(placement, speaker, { width: placement.width, height: 124 }, area);
  expect(side).toBe(tail);
  expect(
    Math.min(left - area.left, area.right - left - placement.width, top - area.top),
  ).toBeGreaterThanOrEqual(0);
});

// In the first row 100 is too little for the wish to count, but the left is still the wider side.
test.each([
  [100, 90, 1, true, 100],
  [100, 120, 1, false, 120],
  [300, 0, 1.5, true, 300],
  [300, 400, 0.8, true, 240],
])("a status with %i at the left and %i at the right", (leftRoom, rightRoom, fontScale, onLeft, width) => {
  expect(companionStatusRoom({ leftRoom, rightRoom, preferLeft: true, fontScale })).toEqual({
    onLeft,
    width,
  });
});
