/*
 * Checks how stored timer settings are read back and how a cycle is named, summed up and measured.
 * The table changes a few fields of the flow preset at a time and compares only the fields it
 * lists.
 */
import {
  createVererazuSettings,
  firstCycleSettings,
  getStructuredCycleDurationMinutes,
  getVererazuModeName,
  getVererazuModeSummary,
  parseStoredVererazuSettings,
  type VererazuSettings,
} from "./timerSettings";

const flow = createVererazuSettings("flow");

// The last entry holds the fields to expect; null means that the whole record is refused.
test.each<[string, Record<string, unknown>, Partial<VererazuSettings> | null]>([
  [
    "numbers out of range",
    { focusMinutes: 0, shortBreakMinutes: 31, longBreakMinutes: -3, roundsBeforeLongBreak: 8.6 },
    { modeId: "flow", focusMinutes: 1, shortBreakMinutes: 30, longBreakMinutes: 0, roundsBeforeLongBreak: 8 },
  ],
  ["an unknown mode", { modeId: "turbo" }, { modeId: "custom", focusMinutes: 50 }],
  ["no automatic start stored", { autoStartFocusRounds: undefined }, { autoStartFocusRounds: false }],
  ["a number as text", { focusMinutes: "25" }, null],
  ["no silence stored", { longBreakSilent: undefined }, null],
  [
    "an open timer under another mode",
    { timerKind: "open", longBreakMinutes: 45.4, autoStartFocusRounds: true },
    { modeId: "calm", timerKind: "open", focusMinutes: 90, longBreakMinutes: 30, autoStartFocusRounds: true },
  ],
  [
    "the open mode under another kind",
    { modeId: "calm", longBreakMinutes: 0 },
    { timerKind: "open", longBreakMinutes: 1 },
  ],
])("reads settings with %s", (_case, change, expected) => {
  // A change to undefined overwrites the preset's value, so the field counts as missing.
  const parsed = parseStoredVererazuSettings({ ...flow, ...change });
  if (expected) expect(parsed).toMatchObject(expected);
  else expect(parsed).toBeNull();
});

test("a list is no record", () => expect(parseStoredVererazuSettings([flow])).toBeNull());

test("names and measures a cycle", () => {
  // Four rounds of 25, three breaks of 5 and no long break: 100 + 15 + 0 = 115.
  expect(getStructuredCycleDurationMinutes(createVererazuSettings("balanced"))).toBe(115);
  // One round of 10 minutes, with no short break beside it and the long one set to 0.
  expect(getStructuredCycleDurationMinutes(firstCycleSettings())).toBe(10);
  // An unknown id takes the balanced preset, and with it that preset's name.
  expect(getVererazuModeName(createVererazuSettings("gone"))).toBe("متوازن");
  expect(getVererazuModeName({ ...flow, modeId: "custom" })).toBe("إيقاعك الخاص");
  // 0 rounds are counted as one in the summary.
  expect(getVererazuModeSummary({ ...flow, roundsBeforeLongBreak: 0 })).toBe("جولة واحدة · 50 دقيقة");
  expect(getVererazuModeSummary(createVererazuSettings("calm"))).toBe("المؤقت المفتوح");
});
