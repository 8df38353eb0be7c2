/*
 * Checks what can be said of arguments without knowing the kind of action: first their types by
 * name, then limits and the relations between dates. Absent and null values of known arguments
 * pass throughout. The object that came in is returned, now typed, and some of the helpers serve
 * the other parsers too.
 */
import { asArray, asInteger, asOneOf, type Fields } from "@/core/parse";
import { demand } from "./planRefusal";
import { validDay } from "./validDay";
import { CLEARABLE_FIELDS, NUMBER_ARGUMENTS, TEXT_ARGUMENTS, type ActionArgs } from "./wylaAction";

const MINUTES_A_DAY = 1440;

/** What holds for an argument in every kind of action. The first check that fails gives the code. */
export function parseArguments(fields: Fields): ActionArgs {
  // Types are settled before the cast, as the comparisons below rely on them. Entries go in the
  // order they arrived, which decides between two wrong ones.
  for (const [name, value] of Object.entries(fields)) checkType(name, value);
  const args = fields as ActionArgs;
  const { date, occurrenceDate, endsOn, endsAfter, volume, time } = args;
  demand(
    [date, occurrenceDate, endsOn].every((day) => day == null || validDay(day)),
    "invalid_date",
  );
  demand(absentOrWithin(endsAfter, 1, 999), "invalid_count");
  demand(endsAfter == null || endsOn == null, "ambiguous_recurrence_end");
  // Comparing as text gives date order, since days are written year first at a fixed width, as in
  // 2026-03-02. Ending on the first day is allowed.
  demand(endsOn == null || date == null || endsOn >= date, "invalid_recurrence_end");
  demand(absentOrWithin(volume, 0, 100), "invalid_volume");
  demand(absentOrWithin(time, 0, MINUTES_A_DAY - 1), "invalid_time");
  return args;
}

export function absentOrWithin(value: number | null | undefined, least: number, most: number): boolean {
  return value == null || (value >= least && value <= most);
}

export function isTextUpTo(value: unknown, mostCharacters: number): value is string {
  return typeof value === "string" && value.length <= mostCharacters;
}

/**
 * Missing keys pass, so the caller has to check the ones it needs.
 */
export function hasOnlyKeys(fields: Fields | null, keys: readonly string[]): fields is Fields {
  return fields !== null && Object.keys(fields).every((key) => keys.includes(key));
}

function checkType(name: string, value: unknown): void {
  const expect = (fits: boolean, code: string) => demand(value == null || fits, code);
  if (asOneOf(name, TEXT_ARGUMENTS))
    return expect(isTextUpTo(value, name === "notes" ? 1000 : 500), "invalid_text");
  if (asOneOf(name, NUMBER_ARGUMENTS))
    return expect(asInteger(value, 0, MINUTES_A_DAY) !== null, "invalid_number");
  if (name === "enabled") return expect(typeof value === "boolean", "invalid_boolean");
  if (name === "clear") return expect(isSetOf(value, CLEARABLE_FIELDS), "invalid_clear");
  // No list above holds the name, so unless it is `days` it is unknown, and refused even when its
  // value is null.
  demand(name === "days", "invalid_argument");
  expect(isSetOf(value, [0, 1, 2, 3, 4, 5, 6]), "invalid_days");
}

function isSetOf(value: unknown, allowed: readonly unknown[]): boolean {
  const list = asArray(value);
  return list !== null && new Set(list).size === list.length && list.every((item) => allowed.includes(item));
}
