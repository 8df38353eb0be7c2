/*
 * Pins down which spellings share a match key and which edits still count as the same intention.
 */
import { isMinorIntentionRevision, toIntentionMatchKey } from "./intentionMatch";

test.each([
  ["«مُراجعة  الفيزيـاء»، ", "مراجعة الفيزياء"],
  ["إلى آخر الفصل ٣!", "الي اخر الفصل 3"],
  ["Lesson ۴.", "lesson 4"],
  [" ؟ ", ""],
])("%j is known as %j", (text, key) => {
  expect(toIntentionMatchKey(text)).toBe(key);
});

// The third pair has lengths 3 and 4, so one edit is allowed and one inserted letter suffices; the
// fifth needs two substitutions where one is allowed.
test.each([
  ["رياضيت", "رياضيات", true],
  ["قراءة", "قراءة الفصل الثالث", true],
  ["كتب", "كتاب", true],
  ["قراءة", "رياضة", false],
  ["فيزياء", "كيمياء", false],
  ["", "قراءة", false],
])("%j to %j is a correction: %s", (before, after, isMinor) => {
  expect(isMinorIntentionRevision(before, after)).toBe(isMinor);
});
