import { asInteger, asUrl, isServerUrl } from "@/core/parse";

// Field checks that campaigns and image banners share.

export const LATEST_TIME = 100_000_000_000_000;
export const HOUR_MS = 3_600_000;

export const countCharacters = (text: string) => [...text].length;
export const isTime = (value: unknown): value is number => asInteger(value, 0, LATEST_TIME) !== null;
export const isCampaignId = (value: unknown): value is string => matches(value, /^[1-9]\d{0,14}$/);
export const isCourseId = (value: unknown) => matches(value, /^c-[1-9]\d{0,14}$/);
export const isVersion = (value: unknown) => matches(value, /^\d{1,4}\.\d{1,4}\.\d{1,4}$/);

export function matches(value: unknown, pattern: RegExp): value is string {
  return typeof value === "string" && pattern.test(value);
}

export function isWhole(value: unknown, least: number, most: number): value is number {
  return asInteger(value, least, most) !== null;
}

/** Not blank, and of at most so many code points. */
export function isText(value: unknown, most: number): value is string {
  return typeof value === "string" && value.trim() !== "" && countCharacters(value) <= most;
}

export function isList(value: unknown, least: number, most: number): value is unknown[] {
  return Array.isArray(value) && value.length >= least && value.length <= most;
}

export function isDistinct(values: readonly unknown[]): boolean {
  return new Set(values).size === values.length;
}

/** On this very device a server may speak plain http, as everywhere in the app. */
export function isHttpsUrl(value: unknown): value is string {
  const url = isText(value, 2048) ? asUrl(value) : null;
  return isServerUrl(url) && url.username === "" && url.password === "" && url.hostname !== "";
}

/** For addresses that a player or the system reads again: nothing that two readers could take differently. */
export function isPlainHttpsUrl(value: unknown): value is string {
  if (!isHttpsUrl(value) || /[\s\\]/.test(value)) return false;
  const { port, host } = new URL(value);
  const isLoopback = isServerUrl(asUrl(`http://${host}`));
  return port === "" || port === "443" || isLoopback;
}
