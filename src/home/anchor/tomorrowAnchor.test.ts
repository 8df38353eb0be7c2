/*
 * Checks the rules of the anchor record from three sides: which times are suggested from past
 * starts, what the parser keeps of a damaged record, and how starts are learned through storage.
 * The first two call pure functions; the last goes through the fake store, where reads can be made
 * to fail.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import { recordAnchorFocusStart } from "./recordAnchorFocusStart";
import { parseTomorrowAnchorRecord, suggestAnchorMinutes } from "./tomorrowAnchor";
import { loadTomorrowAnchorRecord } from "./tomorrowAnchorRecord";

/**
 * Must equal the key of the record, as the last test reads the raw entry.
 */
const KEY = "@vererazu/tomorrow-anchor/v1";

/**
 * Gives each minute a day of its own; the single digit allows for nine at most.
 */
const startsAt = (...minutes: number[]) =>
  minutes.map((minute, index) => ({ day: `2026-03-0${index + 1}`, minutes: minute }));

// Starts at 560, 500 and 530 have the median 530, which rounds to 525; 480 is then only 45 minutes
// away and drops out. Four starts average the middle two: 547.5 rounds up to 555. 1439 would round
// to 1440, past the day's end, and is held at 1425.
test.each([
  [[], [540, 480, 780]],
  [
    [600, 600],
    [540, 480, 780],
  ],
  [
    [560, 500, 530],
    [525, 780, 1200],
  ],
  [
    [540, 547, 548, 560],
    [555, 480, 780],
  ],
  [
    [1439, 1439, 1439],
    [1425, 480, 780],
  ],
  [
    [780, 780, 780],
    [780, 480, 1200],
  ],
])("starts at %j suggest reminders at %j", (starts, suggested) => {
  expect(suggestAnchorMinutes(startsAt(...starts))).toEqual(suggested);
});

const anchor = {
  createdAt: 1,
  day: "2026-03-02",
  intentionId: "imported-anchor-2026-03-02-1",
  minutes: null,
  title: "أقرأ",
};

test.each([
  ["another owner's intention", { intentionId: "imported-1" }],
  ["no word about the reminder", { minutes: undefined }],
  ["a minute after the day's end", { minutes: 1440 }],
  ["a blank title", { title: " " }],
])("an anchor with %s is dropped, and the starts stay", (_fault, change) => {
  const starts = [{ day: "2026-03-01", minutes: 500 }];
  // The second start has no valid day and must be dropped in every case, without taking the first
  // one along.
  const stored = { version: 1, starts: [...starts, { day: "today", minutes: 1 }], anchor };
  // The unchanged anchor passes, so each null below comes from the one changed field.
  expect(parseTomorrowAnchorRecord(stored)).toEqual({ version: 1, starts, anchor });
  expect(parseTomorrowAnchorRecord({ ...stored, anchor: { ...anchor, ...change } })).toEqual({
    version: 1,
    starts,
    anchor: null,
  });
});

test("learns a day's first start, and never writes over a record that it can't read", async () => {
  keyValueStore.reset();
  const at = (time: string) => new Date(time).getTime();
  await recordAnchorFocusStart(at("2026-03-01T08:20"));
  await recordAnchorFocusStart(at("2026-03-01T19:00"));
  // With reads failing, the start of 2 March is given up quietly instead of being written onto an
  // empty record.
  keyValueStore.failReads = new Error("locked");
  await recordAnchorFocusStart(at("2026-03-02T09:00"));
  expect((await loadTomorrowAnchorRecord()).starts).toEqual([]);
  keyValueStore.failReads = null;
  await recordAnchorFocusStart(at("2026-03-03T09:00"));
  // 500 is 08:20, the first start of 1 March; 19:00 was ignored. That it is still there shows that
  // the failed read overwrote nothing.
  expect(JSON.parse(keyValueStore.entries.get(KEY)!).starts).toEqual([
    { day: "2026-03-03", minutes: 540 },
    { day: "2026-03-01", minutes: 500 },
  ]);
});
