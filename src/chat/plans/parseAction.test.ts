/*
 * Pins down which code an unfit action is refused with, and what a fit one looks like once its
 * defaults are in. One table compares refusal codes, with null standing for acceptance; a second
 * compares the completed action and parses it again. The last test goes through
 * `parseShownAction`, where changing the digits can make an accepted action unfit.
 */
import { parseAction, parseShownAction } from "./parseAction";
import { PlanRefusal } from "./planRefusal";

/**
 * Turns the outcome into a value that a table can hold: the code of a `PlanRefusal`, or null when
 * parsing went through.
 */
function refusalOf(parse: () => unknown): string | null {
  try {
    parse();
    return null;
  } catch (error) {
    if (error instanceof PlanRefusal) return error.code;
    // Another error, say a `TypeError` on a malformed argument, goes on and fails the test, so a
    // crash cannot pass for a refusal.
    throw error;
  }
}

/**
 * One day after the `endsOn` of the row that expects `invalid_recurrence_end`, so that series
 * would end before it began.
 */
const DAY = "2026-03-02";
/**
 * With the defaults this takes 40 + 15 = 55 minutes, since a single round has no short break but
 * keeps the long one. That breaks a budget of 45, which a long break of 5 meets exactly. Two
 * rounds without a long break take 2 × 40 + 5 = 85, so a budget of 85 passes and 84 does not.
 */
const session = { minutes: 40, scope: "session" };

// Many rows sit at a limit or show which check speaks first. A time of 1440 passes as a number and
// fails as a time of day, while 1441 already fails as a number. The `__proto__` row needs
// `JSON.parse`, since in an object literal that name would set the prototype and leave no key to
// refuse. A reminder at 1085 fails because 1085 % 15 is 5. No rule names `idea.remove`, so its
// `missing_argument` comes from the declaration.
test.each<[kind: string, args: unknown, code: string | null]>([
  ["constructor", {}, "invalid_action"],
  ["timer.start", [], "invalid_action"],
  ["timer.start", { colour: null }, "invalid_argument"],
  ["timer.start", JSON.parse('{"__proto__": null}'), "invalid_argument"],
  ["timer.start", { minutes: null }, null],
  ["timer.start", { minutes: 5 }, "unexpected_argument"],
  // The first argument that arrived decides, and types come before everything else.
  ["timer.start", { enabled: "yes", text: 5 }, "invalid_boolean"],
  ["timer.start", { text: 5, enabled: "yes" }, "invalid_text"],
  ["planning.create", { text: "س".repeat(500), notes: "س".repeat(1000) }, null],
  ["planning.create", { text: "س".repeat(501) }, "invalid_text"],
  ["planning.create", { text: " " }, "missing_argument"],
  ["planning.create", { text: "س", time: 1439 }, null],
  ["planning.create", { text: "س", time: 1440 }, "invalid_time"],
  ["planning.create", { text: "س", time: 1441 }, "invalid_number"],
  ["planning.create", { text: "س", time: 1.5 }, "invalid_number"],
  ["planning.create", { text: "س", days: [1, 1] }, "invalid_days"],
  ["planning.create", { text: "س", days: [7] }, "invalid_days"],
  ["planning.create", { text: "س", date: "2024-02-29" }, null],
  ["planning.create", { text: "س", date: "2025-02-29" }, "invalid_date"],
  ["planning.create", { text: "س", date: "2100-01-01" }, "invalid_date"],
  ["planning.create", { text: "س", date: "٢٠٢٦-٠٣-٠٢" }, "invalid_date"],
  ["planning.create", { text: "س", endsAfter: 0 }, "invalid_count"],
  ["planning.create", { text: "س", endsAfter: 3, endsOn: DAY }, "ambiguous_recurrence_end"],
  ["planning.create", { text: "س", date: DAY, endsOn: "2026-03-01" }, "invalid_recurrence_end"],
  ["planning.create", { text: "س", recurrence: "yearly" }, "invalid_recurrence"],
  ["planning.update", { id: "a", categoryId: "", clear: ["time", "notes"] }, null],
  ["planning.update", { id: "a", clear: ["text"] }, "invalid_clear"],
  ["planning.update", { id: "a", scope: "constructor" }, "invalid_option"],
  ["planning.move", { id: "a" }, "missing_argument"],
  ["timer.configure", {}, "invalid_duration"],
  ["timer.configure", { minutes: 121 }, "invalid_duration"],
  ["timer.configure", { minutes: 25, breakMinutes: 0 }, "invalid_break"],
  ["timer.configure", { minutes: 25, longBreakMinutes: 61 }, "invalid_long_break"],
  ["timer.configure", { minutes: 25, rounds: 9 }, "invalid_rounds"],
  ["timer.configure", { minutes: 25 }, "missing_scope"],
  ["timer.configure", { ...session, longBreakMinutes: 5, budgetMinutes: 45 }, null],
  ["timer.configure", { ...session, budgetMinutes: 45 }, "budget_exceeded"],
  ["timer.configure", { ...session, rounds: 2, longBreakMinutes: 0, budgetMinutes: 85 }, null],
  ["timer.configure", { ...session, rounds: 2, longBreakMinutes: 0, budgetMinutes: 84 }, "budget_exceeded"],
  ["timer.configure", { ...session, budgetMinutes: 0 }, "invalid_range"],
  ["timer.intention", { text: "" }, null],
  ["timer.intention", {}, "missing_argument"],
  ["habit.create", { text: "س", setback: "deduct" }, "invalid_setback_days"],
  ["habit.create", { text: "س", setback: "double" }, "invalid_setback"],
  ["habit.checkin", { id: "a", date: DAY, value: "half" }, "invalid_checkin"],
  ["idea.save", { text: "س" }, "missing_idea_destination"],
  ["idea.move", { id: "a", scope: "parked" }, "invalid_idea_destination"],
  ["idea.remove", { id: "a" }, "missing_argument"],
  ["audio.volume", { volume: 0 }, null],
  ["audio.volume", { volume: 101 }, "invalid_volume"],
  ["audio.volume", {}, "missing_volume"],
  ["audio.mute", { enabled: null }, "missing_enabled"],
  ["goal.set", { enabled: true, target: 4, days: [] }, "invalid_goal"],
  ["reminder.set", { enabled: false }, null],
  ["reminder.set", { enabled: true, days: [0], time: 0 }, null],
  ["reminder.set", { enabled: true, days: [0], time: 1085 }, "invalid_reminder"],
  ["settings.set", { key: "themeMode", value: "dark" }, null],
  ["settings.set", { key: "themeMode", value: "monday" }, "invalid_setting"],
  ["settings.set", { key: "themeMode", value: "toString" }, "invalid_setting"],
  ["settings.set", { key: "wylaVoice", enabled: false }, null],
  ["settings.set", { key: "wylaVoice", enabled: false, value: "off" }, "invalid_setting"],
  ["settings.set", { key: "constructor", enabled: true }, "invalid_setting"],
  ["navigate", { key: "constructor" }, "invalid_option"],
  ["exercise.start", { key: "breathing", id: "clear-mind" }, null],
  ["exercise.start", { key: "breathing" }, "invalid_exercise"],
  ["exercise.start", { key: "quick", id: "clear-mind" }, "invalid_exercise"],
  ["prayer.configure", { key: "adjustment", id: "asr", value: "-30" }, null],
  ["prayer.configure", { key: "adjustment", id: "asr", value: "31" }, "invalid_prayer_setting"],
  ["prayer.configure", { key: "adjustment", id: "asr", value: "05" }, "invalid_prayer_setting"],
  ["prayer.configure", { key: "city", id: "geonames:360630", enabled: true }, null],
  ["prayer.configure", { key: "city", id: "360630" }, "invalid_prayer_setting"],
  ["prayer.configure", { key: "madhab", value: "hanafi", enabled: true }, "invalid_prayer_setting"],
  ["prayer.configure", { key: "prayer", id: "fajr" }, "invalid_prayer_setting"],
  ["prayer.configure", { key: "sunrise" }, "invalid_option"],
  ["cards.prepare", { value: "dialogue", id: "a, b", target: 200 }, null],
  ["cards.prepare", { value: "dialogue", id: "a,a" }, "invalid_card_material"],
  ["cards.prepare", { value: "dialogue", id: "a", key: "pdf" }, "invalid_card_material"],
  ["cards.prepare", { value: "message", id: "a" }, "invalid_card_material"],
  ["cards.prepare", { target: 201 }, "invalid_range"],
  ["cards.study", { id: "a", target: 0, budgetMinutes: 0 }, null],
  ["cards.study", { id: "a", clear: ["time"] }, "invalid_option"],
  ["cards.subject", { key: "create", text: "أحياء", id: "a", scope: " " }, null],
  ["cards.subject", { key: "date", scope: "a", clear: ["date"] }, null],
  ["cards.subject", { key: "date", scope: "a", clear: ["date"], date: DAY }, "invalid_subject_change"],
  ["cards.subject", { key: "rename", text: "أحياء" }, "invalid_subject_change"],
  ["cards.subject", { key: "merge" }, "invalid_option"],
  ["cards.draft", { text: "س", kind: "quiz" }, "invalid_card_kind"],
  ["cards.refine", { id: "a" }, "missing_version"],
  ["cards.grade", { id: "a", value: "easy" }, "invalid_grade"],
  ["cards.reminder", {}, "missing_argument"],
])("%s with %j gives %s", (kind, args, code) => {
  // A null code asserts that nothing was refused, so a limit that became too strict fails here
  // just as one that became too loose.
  expect(refusalOf(() => parseAction({ kind, args }))).toBe(code);
});

// The third column holds just what is added or replaced: `rounds: null` becomes 1, while
// `longBreakMinutes: 0` stays, as zero is a given value. With `minutes: null` there is no recipe
// to complete, so `planning.update` gains nothing. The target of 60 outlives the default of 30.
test.each<[kind: string, args: object, filled: object]>([
  [
    "timer.configure",
    { ...session, rounds: null, longBreakMinutes: 0 },
    { breakMinutes: 5, rounds: 1, enabled: false },
  ],
  ["planning.create", { text: "س" }, { recurrence: "none" }],
  ["planning.update", { id: "a", minutes: 30 }, { breakMinutes: 5, longBreakMinutes: 15, rounds: 1 }],
  ["planning.update", { id: "a", minutes: null }, {}],
  [
    "habit.create",
    { text: "س", target: 60 },
    { kind: "build", days: [0, 1, 2, 3, 4, 5, 6], enabled: false, setback: "keep" },
  ],
  ["habit.update", { id: "a" }, {}],
  ["idea.move", { id: "a" }, { scope: "vault" }],
])("%s with %j gets its defaults in a copy, and parses to itself", (kind, args, filled) => {
  // Writing to a frozen object throws in a module, so this fails if the defaults go into the
  // caller's object and not into a copy.
  const parsed = parseAction({ kind, args: Object.freeze(args) });
  expect(parsed).toStrictEqual({ kind, args: { ...args, ...filled } });
  // The filled defaults must themselves pass the checks, and a second parse must not change them,
  // even after a trip through JSON.
  expect(parseAction(JSON.parse(JSON.stringify(parsed)))).toEqual(parsed);
});

test("an action that its new digits would spoil is refused, not handed to the journal", () => {
  // The ids differ here, as one ends in an Arabic-Indic digit, so the first parse accepts them. In
  // western digits both read "row1", and the second parse finds a duplicate.
  const action = { kind: "cards.prepare", args: { value: "dialogue", id: "row1,row١" } };
  expect(refusalOf(() => parseShownAction(action))).toBe("invalid_card_material");
});
