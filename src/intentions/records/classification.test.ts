/*
 * Exercises the retry timing, attempt parsing and taxonomy key of the classification module with
 * fixed inputs, so no clock or storage is involved.
 */
import {
  createClassificationTaxonomyKey,
  getClassificationRetryDelayMs,
  getQuotaRetryAt,
  parseClassificationNextAttemptAt,
} from "./classification";

test("the wait doubles with every failure up to half an hour", () => {
  // Zero failures are clamped to the base wait of 60 s. Five give 60 × 2^4 = 960 s; six would give
  // 1920 s and are cut to 1800 s.
  expect([0, 1, 2, 5, 6, 100].map((count) => getClassificationRetryDelayMs(count) / 1000)).toEqual([
    60, 60, 120, 960, 1800, 1800,
  ]);
});

test("after the daily limit the next attempt is when the server says, else on the next day", () => {
  // The clock goes forward at midnight: the day begins at 01:00.
  const evening = new Date(2026, 3, 23, 20).getTime();
  // A positive finite wait is added to the moment as it is; null, zero and Infinity fall through
  // to the next local day.
  expect(getQuotaRetryAt(evening, 90_000)).toBe(evening + 90_000);
  for (const none of [null, 0, Infinity]) {
    expect(getQuotaRetryAt(evening, none)).toBe(new Date(2026, 3, 24, 1).getTime());
  }
});

test("a stored attempt that is no time means no wait", () => {
  expect(["1234.9", "-5", "soon", "", null].map(parseClassificationNextAttemptAt)).toEqual([
    1234, 0, 0, 0, 0,
  ]);
});

test("the key of a set of tags depends on their names, not on their order", () => {
  const [a, b] = [
    { id: "a", name: " قراءة  حرة" },
    { id: "b", name: "Math" },
  ];
  // Entries are ordered by id and their whitespace is collapsed, but case is kept, so renaming
  // "Math" to "math" changes the key.
  expect(createClassificationTaxonomyKey([b, a])).toBe(
    '[{"id":"a","name":"قراءة حرة"},{"id":"b","name":"Math"}]',
  );
  expect(createClassificationTaxonomyKey([a, { ...b, name: "math" }])).not.toBe(
    createClassificationTaxonomyKey([a, b]),
  );
});
