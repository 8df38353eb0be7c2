/** What every record of the rooms service is read with. Nothing is coerced; the first bad field fails the answer. */
import { asFields, type Fields } from "@/core/parse";
import { type ContractDrift, noteDrift } from "./contractDrift";
import { RoomContractError } from "./RoomContractError";

export type Reader<T> = (value: unknown, path: string) => T;

export function fail(path: string): never {
  throw new RoomContractError(path);
}

export const fieldsOf: Reader<Fields> = (value, path) => asFields(value) ?? fail(path);

/** The fields are tested in the order in which they are written; others are left behind. */
export function record<Shape extends Record<string, Reader<unknown>>>(
  shape: Shape,
): Reader<{ [Name in keyof Shape]: ReturnType<Shape[Name]> }> {
  const readers = Object.entries(shape);
  return (value, path) => {
    const fields = fieldsOf(value, path);
    const result: Fields = {};
    for (const [name, read] of readers) result[name] = read(fields[name], `${path}.${name}`);
    return result as never;
  };
}

/** A parser that names its failures from this root, unless it stands inside another record. */
export function rooted<T>(root: string, read: Reader<T>): (value: unknown, path?: string) => T {
  return (value, path = root) => read(value, path);
}

export function integer(least: number, most = Number.MAX_SAFE_INTEGER): Reader<number> {
  return (value, path) =>
    typeof value === "number" && Number.isInteger(value) && value >= least && value <= most
      ? value
      : fail(path);
}

export const time = integer(1);
export const count = integer(0);
export const boolean: Reader<boolean> = (value, path) => (typeof value === "boolean" ? value : fail(path));

export function text(longest: number, pattern?: Pick<RegExp, "test">): Reader<string> {
  return (value, path) =>
    typeof value === "string" && value.length <= longest && (!pattern || pattern.test(value))
      ? value
      : fail(path);
}

export const shownText = (longest: number) => text(longest, /\S/);

/** Must be there, and may be null. */
export function nullable<T>(read: Reader<T>): Reader<T | null> {
  return (value, path) => (value === null ? null : read(value, path));
}

/** Absent and null both give null. */
export function maybe<T>(read: Reader<T>): Reader<T | null> {
  return (value, path) => (value == null ? null : read(value, path));
}

/** Only an absent field gives the default: null fails. */
export function defaulted<T>(read: Reader<T>, standard: T): Reader<T> {
  return (value, path) => (value === undefined ? standard : read(value, path));
}

export const flag = defaulted(boolean, false);

export function oneOf<const T extends string>(allowed: readonly T[]): Reader<T> {
  return (value, path) => {
    if (typeof value !== "string") fail(path);
    if (!allowed.includes(value as T)) throw new RoomContractError(path, "unknown-value");
    return value as T;
  };
}

function repaired<T, F>(read: Reader<T>, fallback: F, repair: ContractDrift["repair"]): Reader<T | F> {
  return (value, path) => {
    try {
      return read(value, path);
    } catch (error) {
      if (!(error instanceof RoomContractError) || error.reason !== "unknown-value") throw error;
      noteDrift(error, value, repair);
      return fallback;
    }
  };
}

/** An unknown word becomes the fallback. */
export function known<const T extends string, const F extends T | null>(allowed: readonly T[], fallback: F) {
  return repaired(oneOf(allowed), fallback, "replaced");
}

/** An unknown word anywhere inside turns the whole record into null. */
export const optional = <T>(read: Reader<T>) => repaired(read, null, "replaced");

export function list<T>(longest: number, read: Reader<T>): Reader<T[]> {
  return (value, path) =>
    Array.isArray(value) && value.length <= longest
      ? value.map((item, index) => read(item, `${path}[${index}]`))
      : fail(path);
}

/** An item with an unknown word is left out. */
export function droppingList<T>(longest: number, read: Reader<T>): Reader<T[]> {
  const readAll = list(longest, repaired(read, null, "dropped"));
  return (value, path) => readAll(value, path).filter((item) => item !== null);
}

export function orEmpty<T>(read: Reader<T[]>): Reader<T[]> {
  return (value, path) => read(value ?? [], path);
}
