/*
 * Checks what becomes of stored settings when they are read, and how times and night schedules are
 * worked out. The parsing tests go through the one public parser with damaged or oversized input,
 * so they also fix the order in which it merges, cuts and drops entries.
 */
import { createDefaultFocusProtectionSettings, parseFocusProtectionSettings } from "./protectionSettings";
import { getActiveProtectionScheduleEndAt, parseProtectionTime } from "./protectionTime";

/**
 * Begins on Mondays at 23:00 and ends at 00:10 on Tuesday, 70 minutes later.
 */
const schedule = { id: "s", enabled: true, listId: "basic", startMinute: 1380, endMinute: 10, weekdays: [1] };
const parse = (fields: object) => parseFocusProtectionSettings({ version: 1, ...fields });

test.each([null, "text", { version: 2, enabledForFocusSessions: false }])(
  "%j gives the defaults",
  (stored) => {
    expect(parseFocusProtectionSettings(stored)).toEqual(createDefaultFocusProtectionSettings());
  },
);

test("lists are mended, merged by id and led by the basic one", () => {
  // Ten lists and a second "a". With the basic list in front only seven more fit, so "h" falls out
  // and can no longer be the active one.
  const many = [..."abcdefghij"].map((id) => ({ id }));
  const again = {
    id: "a",
    title: " x ",
    androidPackages: ["b.app", "a.app", "a.app", "a b"],
    selectionCount: 1,
  };
  const { lists, activeListId } = parse({ lists: [...many, again], activeListId: "h" });
  expect(lists.map(({ id }) => id)).toEqual(["basic", ..."abcdefg"]);
  // The name with a space is refused and the double merged; two packages remain, which lift the
  // stored count of 1 to 2.
  expect(lists[1]).toEqual({ id: "a", title: "x", androidPackages: ["a.app", "b.app"], selectionCount: 2 });
  expect(activeListId).toBe("basic");
});

test("unusable schedules are dropped, and a smaller one may follow one that has no room", () => {
  // In turn: an unknown list, a length of only 10 minutes, a start that is no whole number, and a
  // weekday past Saturday.
  const broken = [{ listId: "gone" }, { endMinute: 1390 }, { startMinute: 1.5 }, { weekdays: [7] }];
  // The intervals add up to 7 and 14; a third 7 would make 21, over the limit of 19, but the 5
  // after it reaches 19 exactly.
  const sized = [7, 7, 7, 5].map((days) => ({ weekdays: [...Array(days).keys()] }));
  const schedules = [...broken, ...sized].map((fields, id) => ({ ...schedule, ...fields, id: `${id}` }));
  expect(parse({ schedules }).schedules.map(({ id }) => id)).toEqual(["4", "5", "7"]);
});

test.each([
  ["2026-03-02T23:30", "2026-03-03T00:10"],
  ["2026-03-03T00:05", "2026-03-03T00:10"],
  ["2026-03-03T23:30", null],
  ["2026-03-02T00:05", null],
])("Monday's night, seen at %s, ends at %s", (now, end) => {
  // A null end passes through `&&` unchanged. The dates carry no zone, so they are read as local
  // time, as the schedule is.
  expect(getActiveProtectionScheduleEndAt(schedule, new Date(now))).toBe(end && new Date(end).getTime());
});

test("typed times", () => {
  expect([" 7:05 ", "24:00", "7:5", "07:60"].map(parseProtectionTime)).toEqual([425, null, null, null]);
});
