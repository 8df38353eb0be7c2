/*
 * Checks the pure session functions by replaying grades, along with the lines shown after a grade
 * and at the end. No store or real clock is involved.
 */
import { newSchedule, type ReviewGrade } from "@/cards/scheduling/fsrs";
import { DAY_MS } from "@/core/time/days";
import { returnLine } from "./returnLine";
import {
  advanceFreeReview,
  gradeCurrent,
  isReturnShowing,
  isSessionFinished,
  sessionProgress,
  startReviewSession,
  undoLastGrade,
} from "./reviewSession";
import { wylaEndLine } from "./wylaEndLine";

const graded = (ids: string[], ...grades: ReviewGrade[]) =>
  grades.reduce(gradeCurrent, startReviewSession(ids));

// The second "a" in the input is dropped. Grade 1 then appends "a", and three grades lead to place
// 3, where it shows again. Four places less one return make a total of 3; another 1 does not
// append it again.
test("a forgotten card comes back once, and does not count twice", () => {
  const session = graded(["a", "b", "a", "c"], 1, 3, 2);
  expect(session.queue).toEqual(["a", "b", "c", "a"]);
  expect([isReturnShowing(session), sessionProgress(session)]).toEqual([true, { done: 3, total: 3 }]);
  expect(isSessionFinished(gradeCurrent(session, 1))).toBe(true);
});

// The five grades cover three first showings and the returns of "a" and "b", so both ways of
// undoing are met.
test("each undo gives back the very state before its grade", () => {
  const grades: ReviewGrade[] = [1, 1, 3, 1, 2];
  for (let count = 1; count <= grades.length; count += 1) {
    const ids = ["a", "b", "c"];
    expect(undoLastGrade(graded(ids, ...grades.slice(0, count)))).toEqual(
      graded(ids, ...grades.slice(0, count - 1)),
    );
  }
});

// Two repeats of one card make a queue of three with two places done. Free repeats are not listed
// as returned, so they do lengthen the total.
test("free practice repeats a card as often as asked and grades nothing", () => {
  const session = [true, true].reduce(advanceFreeReview, startReviewSession(["a"], "free"));
  expect([sessionProgress(session), session.reviewed]).toEqual([{ done: 2, total: 3 }, ["a"]]);
  expect(gradeCurrent(session, 3)).toBe(session);
});

// Now is noon on 10 March 2024, so the first two rows fall on the exam day itself.
test.each<[number, ReviewGrade, string | null, object]>([
  [1, 3, "2024-03-10", { kind: "ready" }],
  [1, 1, "2024-03-10", { kind: "session" }],
  [0, 2, null, { kind: "session" }],
  [1, 3, "2024-03-13", { kind: "days", days: 1, beforeExam: false }],
  [2, 3, "2024-03-13", { kind: "days", days: 2, beforeExam: true }],
])("due in %i days after grade %i with the exam on %s", (days, grade, exam, line) => {
  const now = new Date(2024, 2, 10, 12).getTime();
  expect(returnLine(newSchedule("a", now + days * DAY_MS), grade, exam, now)).toEqual(line);
});

// The random source is fixed at 0, so a plain random pick would give the same line twice.
test("the closing line is never the same twice in a row", () => {
  const line = () => wylaEndLine({ mastered: 2, forgotten: 0 }, () => 0);
  expect(line()).not.toBe(line());
});
