/*
 * Fixes the limits of typed study times and the point at which measured times replace the
 * defaults.
 */
import { addStudyTiming, EMPTY_STUDY_STATE, parseStudyTime, studySeconds } from "./studyState";

test.each([
  ["", "", null],
  ["0", "45", 45],
  ["24", "0", 1440],
  ["24", "1", null],
  ["1", "60", null],
  ["٢", "0", null],
])("%s hours and %s minutes", (hours, minutes, time) => expect(parseStudyTime(hours, minutes)).toBe(time));

// Seven samples still give the default 45. Eight run from 3 to 10 seconds, and index 4 of the
// sorted list is 7.
test("times count from the eighth on", () => {
  const after = (count: number) =>
    Array.from({ length: count }, (_, n) => (n + 3) * 1000).reduce(
      (study, elapsed) => addStudyTiming(study, true, elapsed),
      EMPTY_STUDY_STATE,
    );
  expect([studySeconds(after(7)).new, studySeconds(after(8)).new]).toEqual([45, 7]);
  expect(addStudyTiming(EMPTY_STUDY_STATE, true, 1999)).toBe(EMPTY_STUDY_STATE);
});
