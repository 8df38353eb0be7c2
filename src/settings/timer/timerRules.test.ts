/*
 * Checks the rules behind the timer settings without rendering anything: number edits and their
 * limits, the planned end of a cycle, and the line that describes the focus goal. Two presets, one
 * structured and one open, are the shared starting points, and each case spreads its change over a
 * copy, so the presets stay unchanged between tests.
 */
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { appStrings } from "@/core/texts/appStrings";
import { describeFocusGoal } from "./describeFocusGoal";
import { changeRounds, updateSetting } from "./timerEdits";
import { getTimerPlanSummary } from "./timerPlan";

const balanced = createVererazuSettings("balanced");
const open = createVererazuSettings("calm");

// The last column holds just what should differ from the start. 25.2 changes nothing because it
// comes out as the 25 already set, so the preset keeps its modeId too.
test.each([
  [balanced, "focusMinutes", 150, { focusMinutes: 120, modeId: "custom" }],
  [balanced, "focusMinutes", 0.6, { focusMinutes: 1, modeId: "custom" }],
  [balanced, "focusMinutes", 25.2, {}],
  [balanced, "focusMinutes", Number.NaN, {}],
  [open, "focusMinutes", 40, {}],
  [open, "longBreakMinutes", 45, { longBreakMinutes: 30 }],
  [open, "longBreakMinutes", 0, { longBreakMinutes: 1 }],
] as const)("a changed number (%#)", (settings, key, value, change) => {
  expect(updateSetting(settings, key, value)).toEqual({ ...settings, ...change });
});

test("the rounds stop at their limits, and the open timer has none", () => {
  const eight = { ...balanced, roundsBeforeLongBreak: 8 };
  // toBe asks for the same object, which toEqual would not notice.
  expect(changeRounds(eight, 1)).toBe(eight);
  expect(changeRounds(open, 1)).toBe(open);
  expect(changeRounds(eight, -1)).toMatchObject({ roundsBeforeLongBreak: 7, modeId: "custom" });
});

// 23:00 plus 115 minutes is 00:55 on the next day. The longer long break in that row leaves the
// 115 as it was, since the plan ends before it.
test.each([
  [{}, "10:00", [115, 11, 55, false]],
  [{ longBreakMinutes: 30 }, "23:00", [115, 0, 55, true]],
  [{ roundsBeforeLongBreak: 1 }, "23:30", [25, 23, 55, false]],
])(
  "%j begun at %s ends with its last round",
  (change, time, [durationMinutes, endHour, endMinute, endsTomorrow]) => {
    // A date and time without a zone is read as local time, which matches the local hours in the
    // plan, so the result doesn't hang on the machine's zone.
    const plan = getTimerPlanSummary({ ...balanced, ...change }, new Date(`2026-03-02T${time}`).getTime());
    expect(plan).toEqual({ durationMinutes, endHour, endMinute, endsTomorrow });
  },
);

const texts = appStrings.focusGoal;
const today = { enabled: true, goalHours: 2, activeWeekdays: [0, 2], effectiveFromDayKey: "2026-03-02" };
const tomorrow = {
  ...today,
  goalHours: 3,
  activeWeekdays: [0, 1, 2, 3, 4, 5, 6],
  effectiveFromDayKey: "2026-03-03",
};
const [todayText, tomorrowText] = ["ساعتان · الأحد، الثلاثاء", "3 ساعات · كل يوم"];

test.each([
  [[today], todayText],
  [[today, tomorrow], texts.settingsChangesTomorrow(todayText, tomorrowText)],
  [[{ ...today, enabled: false }, tomorrow], texts.settingsStartsTomorrow(tomorrowText)],
  [[today, { ...tomorrow, enabled: false }], texts.settingsStopsTomorrow(todayText)],
  [[{ ...tomorrow, enabled: false }], texts.settingsUnset],
])("the goal's line (%#)", (revisions, line) => {
  expect(describeFocusGoal({ version: 1, revisions }, "2026-03-02")).toBe(line);
});
