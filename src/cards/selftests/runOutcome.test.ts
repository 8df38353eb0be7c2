/*
 * Checks how a run is scored, banded and turned into a proposal of mistakes, and how a stored
 * attempt reads against a sheet that may have changed since. All sheets consist of equal questions
 * whose right option is 0, so a run can be written as a string of signs.
 */
import { attemptOutcome, defaultMistakeSelection, resultBand, runOutcome } from "./runOutcome";
import { sheetFromQuick } from "./selfTestSheet";

const sheetOf = (count: number) =>
  sheetFromQuick("r", Array(count).fill({ k: "c", t: "سؤال", o: ["أ", "ب", "ج"], a: 0, e: "" }));

/** One sign a question: right, wrong or skipped. */
function play(signs: string) {
  const sheet = sheetOf(signs.length);
  const order = sheet.questions.map(({ id }) => id);
  // A skipped question gets no entry at all, since a missing answer is what marks it as skipped.
  const picks = order.flatMap((id, place) =>
    signs[place] === "." ? [] : [[id, signs[place] === "+" ? 0 : 1]],
  );
  return runOutcome({ order, answers: Object.fromEntries(picks) }, sheet);
}

test.each([
  ["++++-", "high", ["q-5"]],
  ["+-", "middle", ["q-2"]],
  ["+--", "low", ["q-2", "q-3"]],
  [".+-.", "partial", ["q-3", "q-1", "q-4"]],
  [".+-..", "partial", ["q-3"]],
  ["..", "partial", []],
])("the run %s is %s and offers to save %j", (signs, band, selection) => {
  // Skipped questions join the proposal once at least half were answered: two of four add q-1 and
  // q-4, two of five add nothing.
  expect([resultBand(play(signs)), defaultMistakeSelection(play(signs))]).toEqual([band, selection]);
});

test("a stored attempt without any answer shows as skipped, and keeps its score once the test has changed", () => {
  const order = ["q-2", "q-1"];
  // `wrong` lists both ids because a stored attempt keeps skipped questions among the wrong ones.
  const blank = { at: 1, score: 0, total: 2, wrong: order, order, answers: {} };
  expect(attemptOutcome(blank, sheetOf(2)).outcome).toMatchObject({ wrong: [], skipped: order });

  const half = { ...blank, score: 1, wrong: ["q-1"], answers: { "q-2": 0, "q-1": 1 } };
  expect(attemptOutcome(half, sheetOf(1))).toEqual({
    outcome: { score: 1, total: 2, wrong: ["q-1"], skipped: [] },
    order: ["q-1"],
    answers: null,
  });
  const stored = { outcome: { score: 1, total: 2, wrong: ["q-1"], skipped: [] }, answers: null };
  expect(attemptOutcome({ ...half, revision: "r" }, sheetOf(2)).answers).toEqual(half.answers);
  expect(attemptOutcome({ ...half, revision: "older" }, sheetOf(2))).toMatchObject(stored);
  // These answers would score 0 against a stored score of 1, so they are not shown and the stored
  // result stands.
  expect(attemptOutcome({ ...half, answers: { "q-2": 1, "q-1": 1 } }, sheetOf(2))).toMatchObject(stored);
  // "Answered 0 of 2" holds, whether a question has gone or come since.
  for (const count of [1, 3])
    expect(attemptOutcome({ ...blank, revision: "older" }, sheetOf(count))).toMatchObject({
      outcome: { wrong: [], skipped: order },
      order: count === 1 ? ["q-1"] : order,
    });
});
