/** Field checks that the parsers of stored and received records are made of. */
export type Fields = Record<string, unknown>;

/** A plain object as a map of own fields; null for anything else, arrays included. */
export function asFields(value: unknown): Fields | null {
  return typeof value === "object" && value !== null && !Array.isArray(value) ? (value as Fields) : null;
}

export function asArray(value: unknown): readonly unknown[] | null {
  return Array.isArray(value) ? value : null;
}

export function asString(value: unknown): string | null {
  return typeof value === "string" ? value : null;
}

export function asBoolean(value: unknown): boolean | null {
  return typeof value === "boolean" ? value : null;
}

export function asFinite(value: unknown): number | null {
  return typeof value === "number" && Number.isFinite(value) ? value : null;
}

export function asInteger(value: unknown, least = -Infinity, most = Infinity): number | null {
  return Number.isSafeInteger(value) && (value as number) >= least && (value as number) <= most
    ? (value as number)
    : null;
}

export function asOneOf<T extends string | number>(value: unknown, allowed: readonly T[]): T | null {
  return allowed.includes(value as T) ? (value as T) : null;
}

/** Null for text that is no whole address. */
export function asUrl(value: unknown): URL | null {
  try {
    return typeof value === "string" ? new URL(value) : null;
  } catch {
    return null;
  }
}

/** A link for people, in its standard form; null unless it is an encrypted one of at most so many characters. */
export function asHttpsAddress(value: unknown, mostCharacters: number): string | null {
  const url = asUrl(value);
  return url?.protocol === "https:" && (value as string).length <= mostCharacters ? url.href : null;
}

const LOOPBACK_HOST = /^(?:localhost|127(?:\.\d{1,3}){3}|\[::1\])$/;

/** A server is spoken to encrypted, unless it runs on this very device. */
export function isServerUrl(url: URL | null): url is URL {
  return url?.protocol === "https:" || (url?.protocol === "http:" && LOOPBACK_HOST.test(url.hostname));
}

/** The address in its standard form; null unless it is one of a server, of at most so many characters. */
export function asServerAddress(value: unknown, mostCharacters = 2048): string | null {
  const url = asUrl(value);
  return isServerUrl(url) && (value as string).length <= mostCharacters ? url.href : null;
}

/** SHA-256 in lower-case hex. */
export function isSha256(value: unknown): value is string {
  return typeof value === "string" && /^[0-9a-f]{64}$/.test(value);
}

/** JSON text that may be damaged; undefined then. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
