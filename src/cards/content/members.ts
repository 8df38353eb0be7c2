import { asFields, asFinite } from "@/core/parse";

/** Of the first members of a stored map, those whose key and value can be read. */
export function parseMembers<T>(
  value: unknown,
  most: number,
  isKey: (key: string) => boolean,
  parse: (value: unknown, key: string) => T | null,
): Record<string, T> {
  const members: [string, T][] = [];
  for (const [key, given] of Object.entries(asFields(value) ?? {}).slice(0, most)) {
    const parsed = isKey(key) ? parse(given, key) : null;
    if (parsed !== null) members.push([key, parsed]);
  }
  return Object.fromEntries(members);
}

export function keepMembers<T>(
  record: Readonly<Record<string, T>>,
  isKept: (key: string, value: T) => boolean,
): Record<string, T> {
  return Object.fromEntries(Object.entries(record).filter(([key, value]) => isKept(key, value)));
}

/** A time in whole milliseconds. */
export function asMoment(value: unknown): number | null {
  const time = asFinite(value);
  return time !== null && time > 0 ? Math.round(time) : null;
}
