/*
 * Checks the room texts at their boundaries: names, error codes, times, plant growth and live
 * lines. Expected labels are Arabic literals or entries of the shared strings, so rewording a text
 * can break a test.
 */
import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { anotherAuraName, distinctNames } from "./auraNames";
import { roomErrorMessage } from "./roomErrorMessage";
import { cardLiveLine, emptyRoomLines } from "./roomLines";
import { roomPlant } from "./roomPlant";
import { scheduleLabel, standingSchedule } from "./scheduleLabel";
import { sessionWhenLabel } from "./sessionWhenLabel";

const aura = { adjective: 0, palette: 5, rim: 1, symbol: 0 };
/**
 * No offset is given, so the time is read in the zone of the machine that runs the tests.
 */
const at = (time: string) => new Date(`2026-03-${time}`).getTime();

// The first two exist on every plain object, so a bare lookup by key would find something other
// than a message.
test.each(["constructor", "__proto__", "no_such_code", null])(
  "the server's code %p reads as unknown",
  (code) => {
    expect(roomErrorMessage(code)).toBe(texts.errors.unknown);
  },
);

test("equal names are told apart, and another alias keeps the light", () => {
  expect(distinctNames(["أ", "ب", " أ "].map((customName) => ({ aura, customName })))).toEqual([
    "أ",
    "ب",
    "أ 2",
  ]);
  // NaN starts the draws at 1: the first is 48271, and 48271 % 60 is 31.
  expect(anotherAuraName(aura, Number.NaN)).toEqual({ ...aura, adjective: 31, symbol: 34 });
});

// Seen from Monday at 09:00: evening begins at 18:00, six days ahead is still a bare weekday, and
// seven days ahead needs the date.
test.each([
  ["02T17:59", "اليوم 17:59"],
  ["02T18:00", "الليلة 18:00"],
  ["03T00:30", "غدًا 00:30"],
  ["01T09:00", "الأحد 09:00"],
  ["08T09:00", "الأحد 09:00"],
  ["09T09:00", "الاثنين 9 مارس 09:00"],
])("%s is %s", (time, label) => expect(sessionWhenLabel(at(time), at("02T09:00"))).toBe(label));

// One o'clock in Karachi, at UTC+5, is 20:00 UTC on Sunday, so 22:00 holds only on a machine at
// UTC+2. An unknown zone leaves day and time as they are.
test.each([
  ["Asia/Karachi", "أحد · 22:00"],
  ["No/Where", "اثنين · 01:00"],
])("Monday at one in %s is %s here", (timeZone, label) => {
  expect(scheduleLabel({ kind: "weekly", days: [1], minutes: 60, timeZone }, at("01T22:00"), 0)).toBe(label);
});

test("a single session is planned until its end, and then its day is not told as a coming one", () => {
  const schedule = { kind: "once", startsAt: at("02T20:00") } as const;
  const room = { schedule, plan: { focusMinutes: 25, breakMinutes: 5, rounds: 2 } };
  // Two rounds of 25 with one break of 5 last 55 minutes; no break follows the last round, and the
  // end itself no longer counts.
  expect(standingSchedule(room, at("02T20:54"))).toBe(schedule);
  expect(standingSchedule(room, at("02T20:55"))).toBeNull();
});

// The percentage is rounded down and the remaining time up to a full minute, so one second short
// gives 99 and 60. The last stage has nothing remaining.
test.each([
  [0, 0, 6, 3600],
  [3599, 0, 99, 60],
  [5 * 3600, 1, 44, 18_000],
  [50 * 3600, 3, 100, null],
])("a plant of %i seconds", (seconds, stage, percent, remainingSeconds) => {
  expect(roomPlant(seconds)).toMatchObject({ stage, percent, remainingSeconds });
});

test("a room says what goes on in it, and an empty one what went on", () => {
  const card = {
    archived: false,
    traces: null,
    rsvpCount: 0,
    presentCount: 0,
    plan: { focusMinutes: 25, breakMinutes: 5, rounds: 2 },
  };
  expect(cardLiveLine(card, { kind: "lobby", endsAt: 90_000, round: 1 }, 0).text).toBe(
    "تبدأ خلال 01:30 · كن أول ضوء",
  );
  expect(cardLiveLine(card, { kind: "break", endsAt: 0, round: 1 }, 0, true).text).toBe(
    texts.firstLightShort,
  );
  // Exactly six hours after the last visit the line still shows; one millisecond later it is gone.
  const linesAfter = (ms: number) => emptyRoomLines({ today: 0, lastSeenAt: 0 }, null, ms, String).length;
  expect([linesAfter(21_600_000), linesAfter(21_600_001)]).toEqual([1, 0]);
});
