import { asArray, asFields, asFinite, asInteger, asString } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";
import { isLocalDayKey, type LocalDayKey } from "@/core/time/days";
import { isAnchorIntentionId } from "./anchorIntentionId";

/** The one intention that the user means to begin a day with, written the day before. */
export interface TomorrowAnchor {
  createdAt: number;
  /** The day it is for. */
  day: LocalDayKey;
  /** Of the planned intention. */
  intentionId: string;
  /** Of the reminder: minute of the day, or null without one. */
  minutes: number | null;
  title: string;
}

/** When the user first started to focus on a day. */
interface DayStart {
  day: LocalDayKey;
  minutes: number;
}

export interface TomorrowAnchorRecord {
  anchor: TomorrowAnchor | null;
  /** Newest first. */
  starts: readonly DayStart[];
  version: 1;
}

export const EMPTY_TOMORROW_ANCHOR_RECORD: TomorrowAnchorRecord = { anchor: null, starts: [], version: 1 };

export const ANCHOR_TITLE_MAX_LENGTH = 240;
export const DEFAULT_ANCHOR_MINUTES = 540;

const MOST_STARTS = 21;
const STARTS_TO_LEARN_FROM = 3;
const LAST_MINUTE = 1439;
const LATEST_LEARNED = 1425;
const OTHER_SUGGESTIONS = [480, 780, 1200];

export function parseTomorrowAnchorRecord(value: unknown): TomorrowAnchorRecord | null {
  const fields = asFields(value);
  const starts = asArray(fields?.starts);
  if (fields?.version !== 1 || !starts) return null;
  return {
    anchor: parseAnchor(fields.anchor),
    starts: starts.flatMap(parseStart).slice(0, MOST_STARTS),
    version: 1,
  };
}

function parseStart(value: unknown): DayStart[] {
  const fields = asFields(value);
  const minutes = parseMinutes(fields?.minutes);
  return isLocalDayKey(fields?.day) && minutes !== null ? [{ day: fields.day, minutes }] : [];
}

function parseAnchor(value: unknown): TomorrowAnchor | null {
  const fields = asFields(value);
  const createdAt = asFinite(fields?.createdAt);
  const intentionId = asString(fields?.intentionId);
  const title = asString(fields?.title);
  if (!isLocalDayKey(fields?.day) || createdAt === null) return null;
  if (intentionId === null || !isAnchorIntentionId(intentionId) || !title?.trim()) return null;
  const minutes = parseMinutes(fields.minutes);
  if (minutes === null && fields.minutes !== null) return null;
  return { createdAt, day: fields.day, intentionId, minutes, title: cutText(title, ANCHOR_TITLE_MAX_LENGTH) };
}

function parseMinutes(value: unknown): number | null {
  return asInteger(value, 0, LAST_MINUTE);
}

/** Only a day's first start counts. */
export function recordFirstStart(
  record: TomorrowAnchorRecord,
  day: LocalDayKey,
  minutes: number,
): TomorrowAnchorRecord {
  const isValid = isLocalDayKey(day) && parseMinutes(minutes) !== null;
  if (!isValid || record.starts.some((start) => start.day === day)) return record;
  return { ...record, starts: [{ day, minutes }, ...record.starts].slice(0, MOST_STARTS) };
}

/** When the user tends to start, to the quarter of an hour; null until enough days are known. */
export function learnedAnchorMinutes(starts: readonly DayStart[]): number | null {
  if (starts.length < STARTS_TO_LEARN_FROM) return null;
  const sorted = starts.map((start) => start.minutes).sort((first, second) => first - second);
  const middle = sorted.length / 2;
  const median = (sorted[Math.ceil(middle) - 1]! + sorted[Math.floor(middle)]!) / 2;
  return Math.min(LATEST_LEARNED, Math.round(median / 15) * 15);
}

/** Three times for the reminder, an hour or more apart; the first is the one to begin with. */
export function suggestAnchorMinutes(starts: readonly DayStart[]): number[] {
  const usual = learnedAnchorMinutes(starts) ?? DEFAULT_ANCHOR_MINUTES;
  const others = OTHER_SUGGESTIONS.filter((minutes) => Math.abs(minutes - usual) >= 60);
  return [usual, ...others].slice(0, 3);
}

export function anchorForDay(record: TomorrowAnchorRecord | null, day: LocalDayKey): TomorrowAnchor | null {
  return record?.anchor?.day === day ? record.anchor : null;
}

/** Planning makes the intention's id of it. */
export function anchorIntentionKey(day: LocalDayKey, createdAt: number): string {
  return `anchor-${day}-${Math.max(0, Math.floor(createdAt))}`;
}

export function normalizeAnchorTitle(text: string): string {
  return cutText(text.replaceAll(/\s+/g, " ").trim(), ANCHOR_TITLE_MAX_LENGTH);
}

export function minutesOfDay(at: number): number {
  const moment = new Date(at);
  return moment.getHours() * 60 + moment.getMinutes();
}
