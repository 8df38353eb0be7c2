import { asFields } from "./parse";

/** Tells whether the value is a T, and the compiler believes it. */
export type Check<T> = (value: unknown) => value is T;

/**
 * The check of a record, made of a check for each field. The compiler refuses a list that forgets a field
 * of T, an optional one too. The record is not copied, and keeps what else it holds.
 */
export function hasShape<T extends object>(shape: { [Name in keyof T]-?: Check<T[Name]> }): Check<T> {
  const names = Object.keys(shape) as (keyof T & string)[];
  const checks = names.map((name) => shape[name]);
  return (value): value is T => {
    const fields = asFields(value);
    if (!fields) return false;
    // A plain loop: the garden asks this of ten years of flowers at each start.
    for (let at = 0; at < names.length; at += 1) if (!checks[at]!(fields[names[at]!])) return false;
    return true;
  };
}

/** Like `every`, but keeps what earlier checks have proven of the values. */
export function areAll<V, T>(values: readonly V[], check: Check<T>): values is readonly (V & T)[] {
  return values.every(check);
}

/** The check by a reader of `parse` that gives back the value itself, or null. */
export function passes<T>(read: (value: unknown) => T | null): Check<T> {
  return (value): value is T => read(value) !== null;
}

export function isFilledString(value: unknown): value is string {
  return typeof value === "string" && value !== "";
}

export function isOneOf<const T extends string | number>(allowed: readonly T[]): Check<T> {
  return (value): value is T => allowed.includes(value as T);
}

export function isAbsentOr<T>(check: Check<T>): Check<T | undefined> {
  return (value): value is T | undefined => value === undefined || check(value);
}

export function isNullOr<T>(check: Check<T>): Check<T | null> {
  return (value): value is T | null => value === null || check(value);
}
