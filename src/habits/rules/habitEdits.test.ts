/*
 * Exercises the habit editing operations together with the draft, progress, review and merge rules
 * that depend on them. The tests build data with testData and testHabit, pass it through an
 * operation under a fixed clock, and look at the data that comes back. The characters given to
 * testHabit stand for consecutive days from day(0), which is a Monday, so the weekday numbers in a
 * draft decide which of those days are due. Results that pass through the helper for a single
 * habit are also held against the storage parser.
 */
import { EVERY_WEEKDAY, type HabitsData } from "@/habits/records/habit";
import { HabitCapacityError } from "@/habits/records/habitCapacity";
import { habitDate } from "@/habits/records/habitDays";
import { parseHabitsData } from "@/habits/records/parseHabitsData";
import { day, testData, testHabit } from "@/habits/records/testHabits";
import { estimatedHabitFinish, type HabitDraft, habitDraftErrors } from "./habitDraft";
import {
  deleteHabitData,
  extendHabitJourney,
  recordHabitDay,
  restartHabitJourney,
  saveHabitDraft,
} from "./habitEdits";
import { habitEntryOn } from "./habitEvents";
import { habitProgress } from "./habitProgress";
import { habitReviewOffer } from "./habitReview";
import { mergeHabitsData } from "./mergeHabitsData";

/**
 * It is also the id that testHabit gives by default; if the two differed, the edits below would
 * create a second habit instead of changing the first.
 */
const ID = "h-read";
/**
 * The clock for a day counted from day(0). The operations derive today from it, so a test can
 * record on one day and edit on another.
 */
const on = (index: number) => habitDate(day(index));
/**
 * Valid as it stands, so a test names only the fields it is about. The spaces around the title let
 * the creation test see that it is trimmed.
 */
const draft = (fields: Partial<HabitDraft> = {}): HabitDraft => ({
  title: " قراءة ",
  goal: "",
  kind: "build",
  target: 30,
  weekdays: EVERY_WEEKDAY,
  setback: { kind: "keep" },
  reminderEnabled: false,
  ...fields,
});

/** Whatever an operation gives must be fit to be stored. */
function only(data: HabitsData) {
  // The parser must hand back equal data, so an operation that leaves an entry on a day that is
  // not due, or any other shape the parser would alter or reject, fails here even if the test
  // itself never looks at it.
  expect(parseHabitsData(data)).toEqual(data);
  return data.habits[0]!;
}

test("a draft's errors come in the order in which the editor attends to them", () => {
  // The fields are listed in a different order from the expected errors, which shows that the
  // order comes from the rules and not from the draft.
  const wrong = draft({
    privateReminderMinutes: 1440,
    backfillDays: 8,
    kind: "abstain",
    weekdays: [1],
    goal: "x".repeat(201),
    title: " ",
    setback: { kind: "deduct", days: 31 },
  });
  // Comparing the entries as an array makes the order count; comparing the two objects would
  // accept any order.
  expect(Object.entries(habitDraftErrors(wrong))).toEqual([
    ["title", "required"],
    ["goal", "tooLong"],
    ["weekdays", "daily"],
    ["setback", "invalid"],
    ["backfillDays", "invalid"],
    ["reminderMinutes", "invalid"],
  ]);
});

test("a new habit begins with its earlier days, of which the due ones count", () => {
  // The clock stands on Thursday, day 3, and three earlier days are claimed: Monday, Tuesday and
  // Wednesday. With weekdays 1 and 3 only days 0 and 2 are due, so only they receive a backfilled
  // success.
  const data = saveHabitDraft(
    testData(),
    draft({ weekdays: [3, 1], backfillDays: 3, reminderEnabled: true, reminderMinutes: 480 }),
    ID,
    on(3),
  );
  // The weekdays went in as 3, 1 and must be stored sorted.
  expect(only(data)).toMatchObject({
    title: "قراءة",
    createdDay: day(0),
    schedules: [{ from: day(0), weekdays: [1, 3] }],
    entries: [0, 2].map((index) => ({ day: day(index), status: "success", backfilled: true })),
  });
  expect(data.reminderMinutes).toBe(480);
  // Thirty Mondays counted from day 0 end 29 weeks later, on day 29 × 7 = 203.
  expect(estimatedHabitFinish(draft({ weekdays: [1] }), day(0))).toBe(day(203));
  // Seven of the thirty are already filled in, so 23 daily successes remain, on days 0 to 22.
  expect(estimatedHabitFinish(draft({ backfillDays: 7 }), day(0))).toBe(day(22));
});

test.each([
  ["has a time of its own", { reminderEnabled: true, privateReminderMinutes: 540 }],
  ["is saved without a reminder", {}],
])("a habit that %s leaves everybody else's reminder alone", (_, fields) => {
  // The draft brings a shared time of 480 in both cases; it may only take effect when the reminder
  // is on and the habit has no time of its own.
  const data = saveHabitDraft(testData(), draft({ reminderMinutes: 480, ...fields }), ID, on(3));
  expect(data.reminderMinutes).toBe(testData().reminderMinutes);
});

test("a journey that goes on long after its end does not ask about the days between", () => {
  const done = testData(testHabit("s".repeat(30)));
  // The thirtieth success falls on day 29 and the extension on day 75, so days 30 to 74 are
  // entered as dismissed.
  const extended = only(extendHabitJourney(done, ID, 30, on(75)));
  expect(habitReviewOffer([extended], day(75))).toBeNull();
  // Day 75, the day of the extension, was not dismissed, so by day 77 it is asked about together
  // with day 76.
  expect(habitReviewOffer([extended], day(77))).toMatchObject({ count: 2 });
});

test("a habit that was made and ticked off while the clock was ahead begins on the day on which it is edited", () => {
  const ahead = saveHabitDraft(testData(), draft(), ID, on(365));
  const ticked = recordHabitDay(ahead, ID, day(365), "success", "", on(365));
  // Day 365 is a Tuesday. The draft leaves only Mondays due, so the entry recorded ahead has to
  // go, or the parser check would fail.
  const edited = only(saveHabitDraft(ticked, draft({ weekdays: [1] }), ID, on(1)));
  expect(edited).toMatchObject({ createdDay: day(1), schedules: [{ from: day(1), weekdays: [1] }] });
});

test("new weekdays begin today, or tomorrow once today has an entry, and replace a waiting change", () => {
  const edit = (data: HabitsData, weekdays: number[]) => saveHabitDraft(data, draft({ weekdays }), ID, on(1));
  // Only day 0 has an entry, so day 1, today, is still free to take the new weekdays.
  expect(only(edit(testData(testHabit("s")), [5])).schedules[1]).toEqual({ from: day(1), weekdays: [5] });
  // Here today has an entry. Both edits therefore aim at day 2, and the second must take the place
  // of the first instead of adding another schedule for the same day.
  const twice = edit(edit(testData(testHabit("ss")), [5]), [6]);
  expect(only(twice).schedules.slice(1)).toEqual([{ from: day(2), weekdays: [6] }]);
});

test("a new rule leaves the past alone, and the own reminder is kept, set or removed", () => {
  const habit = testHabit("ss", { reminderMinutes: 60 });
  // This miss carries no setback of its own, so a replay would fall back on whatever rule the
  // habit has at that moment.
  const data = testData({
    ...habit,
    entries: [...habit.entries, { day: day(2), status: "missed", note: "", updatedAt: 1 }],
  });
  const edit = (fields: Partial<HabitDraft>) => only(saveHabitDraft(data, draft(fields), ID, on(3)));
  // The two successes survive because saving wrote the former rule into the miss; under the new
  // reset rule the credit would be 0.
  expect(habitProgress(edit({ setback: { kind: "reset" } }), day(3))).toBe(2);
  // Undefined keeps the saved 60, 0 is a real time and must not be taken for none, and null
  // removes the reminder.
  expect([undefined, 0, null].map((time) => edit({ privateReminderMinutes: time }).reminderMinutes)).toEqual([
    60,
    0,
    undefined,
  ]);
});

test("a miss keeps its setback and obstacle when recorded again, and loses both to a success", () => {
  const missed = recordHabitDay(
    testData(testHabit("", { setback: { kind: "reset" } })),
    ID,
    day(0),
    "missed",
    "",
    on(0),
    0,
    "initial",
    { obstacle: "mood" },
  );
  // The rule becomes milder between the two recordings, so the reset found afterwards can only
  // come from the earlier miss.
  const milder = saveHabitDraft(missed, draft(), ID, on(1));
  const again = recordHabitDay(milder, ID, day(0), "missed", " سفر ", on(1));
  expect(only(again).entries).toMatchObject([
    { note: "سفر", obstacle: "mood", setbackApplied: { kind: "reset" } },
  ]);
  // The equality is exact: a leftover setback or obstacle on the success would fail it.
  expect(only(recordHabitDay(again, ID, day(0), "success", "", on(1))).entries).toEqual([
    { day: day(0), status: "success", note: "", updatedAt: +on(1) },
  ]);
});

test("an earlier attempt is edited in its place, and other habits keep their identity", () => {
  const data = testData(testHabit("x"), testHabit("s", { id: "h-other" }));
  // An x is a day with two attempts, of which the miss is current. Index 0 names the earlier one,
  // so the miss must stay as it is.
  const next = recordHabitDay(data, ID, day(0), "unrecorded", "", on(1), 0);
  expect(only(next).entries).toMatchObject([
    { status: "missed", previousAttempts: [{ status: "unrecorded" }] },
  ]);
  // Identity is compared, not equality, because a mere copy would already count as a change to
  // whoever compares references.
  expect(next.habits[1]).toBe(data.habits[1]);
});

test("starting over archives the journey whole and keeps target and weekdays", () => {
  const habit = testHabit("s-s", { weekdays: [1, 3], target: 60, reviewDeferredThrough: day(2) });
  const restarted = only(restartHabitJourney(testData(habit), ID, "initial", "j-2", day(3), on(3)));
  expect(restarted).toMatchObject({
    journeyId: "j-2",
    target: 60,
    entries: [],
    schedules: [{ from: day(3), weekdays: [1, 3] }],
  });
  // The archived entries equal the journey's own, so nothing is dropped on the way into the
  // archive.
  expect(restarted.archivedJourneys).toMatchObject([
    { id: "initial", endedAt: +on(3), entries: habit.entries },
  ]);
  expect(restarted.reviewDeferredThrough).toBeUndefined();
});

describe("refusals", () => {
  // Only Mondays and Tuesdays are due, which makes day 1 refusable as a future day and day 2 as a
  // day of rest.
  const data = testData(testHabit("s", { weekdays: [1, 2] }));
  const done = testData(testHabit("s".repeat(30)));
  // A hundred live habits with distinct ids, none of them h-new, so that saving reaches the
  // capacity check.
  const full = testData(...Array.from({ length: 100 }, (_, n) => testHabit("", { id: `h-${n}` })));
  // A string has to occur in the error's message, while a class has to match the error's type.
  test.each<[string | typeof HabitCapacityError, () => unknown]>([
    ["Invalid habit draft", () => saveHabitDraft(data, draft({ weekdays: [] }), ID)],
    ["Deleted habit", () => saveHabitDraft(deleteHabitData(data, ID), draft(), ID)],
    ["Use journey extension", () => saveHabitDraft(data, draft({ target: 60 }), ID)],
    ["Backfill is only available", () => saveHabitDraft(data, draft({ backfillDays: 1 }), ID)],
    ["Choose an initial habit target", () => saveHabitDraft(data, draft({ target: 120 }), "h-new")],
    [HabitCapacityError, () => saveHabitDraft(full, draft(), "h-new")],
    ["Habit journey changed", () => recordHabitDay(data, ID, day(0), "success", "", on(0), 0, "j-old")],
    ["Invalid habit entry", () => recordHabitDay(data, ID, day(1), "success", "", on(0))],
    ["Invalid habit entry", () => recordHabitDay(data, ID, day(2), "success", "", on(2))],
    ["Invalid habit attempt", () => recordHabitDay(data, ID, day(0), "success", "", on(0), 1)],
    [
      "Invalid obstacle",
      () => recordHabitDay(data, ID, day(0), "success", "", on(0), 0, "initial", { obstacle: "time" }),
    ],
    [
      "Only past unrecorded days",
      () =>
        recordHabitDay(data, ID, day(0), "unrecorded", "", on(0), 0, "initial", { reviewDismissed: true }),
    ],
    ["cannot be restarted", () => restartHabitJourney(data, ID, "initial", "j-2", day(0), on(1))],
    ["not ready for this extension", () => extendHabitJourney(data, ID, 30, on(1))],
    [
      "not ready for this extension",
      () => extendHabitJourney(extendHabitJourney(done, ID, 30, on(29)), ID, 30, on(29)),
    ],
  ])("%#: %s", (error, operation) => expect(operation).toThrow(error));
});

describe("merging a backup", () => {
  test("an unused device takes all of it, and the same data changes nothing", () => {
    const backup = {
      ...testData(testHabit("sx")),
      reminderMinutes: 300,
      deletedHabits: [{ id: "h-gone", deletedAt: 4 }],
    };
    // An unused device has nothing worth keeping, so even the backup's reminder time and deletions
    // are taken over.
    expect(mergeHabitsData(testData(), backup)).toEqual(backup);
    expect(mergeHabitsData(backup, backup)).toEqual(backup);
  });

  test("it fills due gaps only, and neither deletes nor revives", () => {
    // Local data has a miss on day 0 and nothing on day 1; the backup has successes on days 0 to
    // 2. The miss stays, day 1 is filled, and day 2 remains empty because it is a Wednesday and
    // not due locally.
    const local = deleteHabitData(
      testData(
        testHabit("m", { weekdays: [1, 2] }),
        testHabit("", { id: "h-kept" }),
        testHabit("", { id: "h-gone" }),
      ),
      "h-gone",
    );
    // Each side has deleted a habit that the other still holds, which tests both directions at
    // once.
    const backup = {
      ...testData(testHabit("sss", { title: "قديم" }), testHabit("s", { id: "h-gone" })),
      reminderMinutes: 300,
      deletedHabits: [{ id: "h-kept", deletedAt: 9 }],
    };
    const merged = mergeHabitsData(local, backup);
    expect(merged).toMatchObject({
      reminderMinutes: 1200,
      habits: [{ title: "قراءة" }, { id: "h-kept" }],
      deletedHabits: [{ id: "h-gone" }],
    });
    expect([0, 1, 2].map((index) => habitEntryOn(merged.habits[0]!, day(index))?.status)).toEqual([
      "missed",
      "success",
      undefined,
    ]);
  });

  test("journeys are matched by their ids, and an unknown one is archived", () => {
    // Both sides archived a journey called initial, with day 0 here and day 1 there, and then
    // started journeys of their own. The shared one gets both days, while the local current
    // journey stays current.
    const local = restartHabitJourney(testData(testHabit("s")), ID, "initial", "j-here", day(5), on(5));
    const backup = restartHabitJourney(testData(testHabit("-s")), ID, "initial", "j-there", day(4), on(4));
    expect(only(mergeHabitsData(local, backup))).toMatchObject({
      journeyId: "j-here",
      entries: [],
      archivedJourneys: [
        { id: "initial", entries: [{ day: day(0) }, { day: day(1) }] },
        { id: "j-there", createdDay: day(4) },
      ],
    });
  });
});
