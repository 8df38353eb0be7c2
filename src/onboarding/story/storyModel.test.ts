/*
 * Checks the story's pure rules without rendering: where a tap leads, how a text splits into rows,
 * and when words show.
 */
import { beatSchedule, shownWords, storyRows, type StoryState, storyTap, storyTold } from "./storyModel";

function state(name: string): StoryState {
  const [beat, phase] = name.split(" ");
  return { beat: Number(beat), phase: phase as StoryState["phase"] };
}

test.each([
  ["0 shot", false, "0 loop", false],
  ["0 shot", true, "1 shot", false],
  ["1 loop", false, "2 shot", false],
  ["2 shot", false, "2 loop", false],
  ["2 shot", true, "2 loop", true],
  ["2 loop", false, "2 loop", true],
])("at %s, all words shown: %s, a tap leads to %s; told before it: %s", (from, allShown, to, isTold) => {
  expect(storyTap(state(from), allShown)).toEqual(state(to));
  expect(storyTold(state(from), allShown)).toBe(isTold);
});

// Blank rows are dropped, and the last row adds no break: rows of 2, 3 and 1 words give [1, 4].
test.each([
  [" أ ب \n\nج د ه\nو", "أ ب ج د ه و", [1, 4]],
  ["أ ب", "أ ب", []],
  ["", "", []],
])("the rows of %j", (line, text, breaksAfter) => {
  expect(storyRows(line)).toEqual({ text, breaksAfter });
});

// The first beat's offset is 1.2 s, so 1.49 s is 290 ms in, still one word, and 1.5 s begins the
// second.
test("words begin at their beat's offset and take 300 ms each on average", () => {
  const schedule = beatSchedule("كل كل\nكل");
  const counts = [1.1, 1.2, 1.49, 1.5, 1.8].map((seconds) => shownWords(state("0 shot"), schedule, seconds));
  expect(counts).toEqual([0, 1, 1, 2, 3]);
  expect(shownWords(state("0 loop"), schedule, 0)).toBe(3);
});
