/*
 * Checks how a journey is laid over the calendar, and the sentences formed from it. The layout
 * tests compare length, legend and day states for habits written as strings of days, where day(0)
 * is Monday, 2 March 2026. The wording tests compare finished Arabic texts, some spelled out and
 * some taken from the app's strings.
 */
import { appStrings } from "@/core/texts/appStrings";
import type { HabitSetback } from "@/habits/records/habit";
import { day, testHabit } from "@/habits/records/testHabits";
import { habitDayJourney } from "./habitJourneyDays";
import {
  formatHabitCheckpoint,
  formatHabitDayTitle,
  formatHabitTime,
  formatNextHabitRecordingDay,
  formatSetbackPreview,
} from "./habitWording";

const texts = appStrings.habits;

// Three open days push the end of a daily journey from day 29 to day 32, hence 33 days. Three days
// a week need ten weeks, ending on Friday, day 67. A completed journey stops at its last entry, so
// on day 99 today is not in its legend.
test.each<[string, object, number, number, string[]]>([
  ["---", {}, 3, 33, ["today", "unrecorded", "upcoming"]],
  ["", { weekdays: [1, 3, 5] }, 0, 68, ["rest", "today", "upcoming"]],
  ["s", { weekdays: [1, 3, 5] }, 0, 68, ["rest", "success", "today", "upcoming"]],
  ["sm", {}, 1, 31, ["missed", "success", "today", "upcoming"]],
  ["s".repeat(30), {}, 99, 30, ["success"]],
])("%s %j, seen on day %i, spans %i days", (days, fields, today, count, legend) => {
  const journey = habitDayJourney(testHabit(days, fields), day(today));
  expect([journey.count, [...journey.legend()].sort()]).toEqual([count, legend]);
});

test("each day has its state, and the journey knows what was lost", () => {
  const journey = habitDayJourney(
    testHabit("sx-m", { weekdays: [1, 2, 4, 5, 6], setback: { kind: "reset" } }),
    day(4),
  );
  // Day -1 lies before the journey and day 2 is a Wednesday, which is not due; both are rest. Day
  // 4 is today and still open.
  expect([-1, 0, 1, 2, 3, 4, 5].map((index) => journey.cell(day(index)).state)).toEqual([
    "rest",
    "success",
    "mixed",
    "rest",
    "missed",
    "unrecorded",
    "upcoming",
  ]);
  // Both successes, one of them on the mixed day, were wiped out by a reset.
  expect(journey).toMatchObject({
    progress: 0,
    successes: 2,
    losses: 2,
    legacyAttempts: true,
    lastReset: day(3),
  });
});

// Ten successes leave 20 due days, ending on day 29. A miss on day 10 moves the end to day 30 when
// the credit is kept, to day 40 after a reset and to day 33 when 3 are deducted.
test.each<[HabitSetback, string]>([
  [{ kind: "keep" }, "رصيدك يبقى 10، وتمتد رحلتك يومًا واحدًا."],
  [{ kind: "reset" }, "يبدأ رصيدك من جديد، وسجلك محفوظ، وتمتد رحلتك 11 يومًا."],
  [{ kind: "deduct", days: 3 }, "ينخفض رصيدك من 10 إلى 7، وتمتد رحلتك 4 أيام."],
])("a miss under %j is told beforehand", (setback, text) => {
  // The wording uses no-break spaces, which are made plain here so that the expected text stays
  // readable.
  expect(
    formatSetbackPreview(testHabit("s".repeat(10), { setback }), day(10)).replaceAll("\u00a0", " "),
  ).toBe(text);
});

test.each([
  [formatHabitCheckpoint(7, 90), texts.nextCheckpoint(7, 14)],
  [formatHabitCheckpoint(21, 90), texts.nextCheckpoint(9, 30)],
  [formatHabitCheckpoint(60, 90), texts.nextCheckpoint(30, null)],
  [formatHabitCheckpoint(90, 90), ""],
  [formatHabitTime(0), texts.time12(12, 0, false)],
  [formatHabitTime(720), texts.time12(12, 0, true)],
  [formatHabitDayTitle("2026-01-01", "2026-01-02"), "أمس، 1 يناير"],
  [formatHabitDayTitle("2025-12-31", "2026-01-02"), "الأربعاء، 31 ديسمبر 2025"],
  [formatNextHabitRecordingDay(testHabit(), day(0)), "غدًا"],
  [formatNextHabitRecordingDay(testHabit("", { weekdays: [0] }), day(0)), "يوم الأحد"],
  [formatNextHabitRecordingDay(testHabit("", { weekdays: [1] }), day(0)), "يوم 9 مارس 2026"],
])("wording %#", (actual, expected) => expect(actual).toBe(expected));
