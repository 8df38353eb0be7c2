import { createQueue } from "@/core/async/queue";
import { asArray, asFields, asFinite, asInteger, asString, type Fields, parseJson } from "@/core/parse";
import { type KeyValueStore, keyValueStore } from "@/platform/keyValue";
import { localDayKey } from "../content/cardDays";
import type { Card, CardSchedule, Deck } from "../content/types";

/** What the planning functions look at. The cards studied today count only on `activityDay`. */
export interface StudyView {
  decks: readonly Deck[];
  cards: readonly Card[];
  /** A card without one was never reviewed. */
  schedules: ReadonlyMap<string, CardSchedule>;
  introducedCardIds?: readonly string[];
  reviewedCardIds?: readonly string[];
  activityDay?: string;
  study?: StudyState;
  /** Decks whose new cards wait, because the exam of their subject is over. */
  pausedNewDeckIds?: ReadonlySet<string>;
}

export interface StudyPreferences {
  /** The day's study time; null for no limit. */
  minutes: number | null;
  /** The chapters that are planned; null for all. */
  chapters: readonly string[] | null;
  order: "sequence" | "chapters";
  review: "mixed" | "sequence";
  newPerDay?: number;
}

export interface DailyTarget {
  day: string;
  /** Of what the target was worked out from. */
  signature: string;
  newTarget: number;
  /** New cards a day that the exam asks for; 0 without an exam ahead. */
  requiredNew: number;
  reviewCount: number;
  /** Reviews brought forward, because they would be forgotten before the exam. */
  advanceIds: readonly string[];
  newSeconds: number;
  reviewSeconds: number;
  /** Last days before the exam that are kept for reviews. */
  reviewDays: number;
}

export interface FreeDayPlan {
  day: string;
  /** Too many reviews were due for new cards. */
  backlog: boolean;
  /** New cards that each deck may have today. */
  shares: Readonly<Record<string, number>>;
}

export interface StudyState {
  version: 1;
  preferences: Readonly<Record<string, StudyPreferences>>;
  targets: Readonly<Record<string, DailyTarget>>;
  /** Seconds spent on recent cards, oldest first. */
  timing: { new: readonly number[]; review: readonly number[] };
  freeDay?: FreeDayPlan;
  deferredNew?: { day: string; deckIds: readonly string[] };
}

export const MAX_STUDY_MINUTES = 1440;
export const STUDY_TIME_PRESETS = [15, 30, 45, 60, 90, 120] as const;
export const MAX_NEW_PER_DAY = 300;
/** Stands for the cards without a chapter in a choice of chapters. */
export const LOOSE_CHAPTER = "__loose__";
export const STUDY_PLAN_KEY = "@ostrel/cards/study-plan/v1";

const MAX_SAMPLES = 40;
const SAMPLES_TO_TRUST = 8;
const MAX_COUNT = 100_000;
const MAX_ENTRIES = 1000;

export const DEFAULT_STUDY_PREFERENCES: StudyPreferences = {
  minutes: null,
  chapters: null,
  order: "sequence",
  review: "mixed",
};

export const EMPTY_STUDY_STATE: StudyState = {
  version: 1,
  preferences: {},
  targets: {},
  timing: { new: [], review: [] },
};

/** An own entry only: a backup may carry a deck with an id like "constructor". */
export function ownEntry<T>(record: Readonly<Record<string, T>>, key: string): T | undefined {
  return Object.hasOwn(record, key) ? record[key] : undefined;
}

export function isStudyMinutes(value: unknown): value is number {
  return asInteger(value, 1, MAX_STUDY_MINUTES) !== null;
}

export function isNewPerDay(value: unknown): value is number {
  return asInteger(value, 1, MAX_NEW_PER_DAY) !== null;
}

/** A study time typed in two fields; null when it is none. */
export function parseStudyTime(hoursText: string, minutesText: string): number | null {
  if (![hoursText, minutesText].every((text) => /^[0-9]{0,2}$/.test(text))) return null;
  const minutes = Number(minutesText);
  const time = Number(hoursText) * 60 + minutes;
  return minutes <= 59 && isStudyMinutes(time) ? time : null;
}

export function deferredNewOn(study: StudyState, day: string): ReadonlySet<string> {
  return new Set(study.deferredNew?.day === day ? study.deferredNew.deckIds : []);
}

/** The deck's new cards wait until tomorrow. */
export function deferNewCards(study: StudyState, deckId: string, now: number): StudyState {
  const day = localDayKey(now);
  const deckIds = deferredNewOn(study, day);
  if (deckIds.has(deckId)) return study;
  return { ...study, deferredNew: { day, deckIds: [...deckIds, deckId] } };
}

/** Times outside 2 to 180 seconds say nothing about the card. */
export function addStudyTiming(study: StudyState, isNew: boolean, elapsedMs: number): StudyState {
  if (!(elapsedMs >= 2000 && elapsedMs <= 180_000)) return study;
  const kind = isNew ? "new" : "review";
  const samples = [...study.timing[kind], elapsedMs / 1000].slice(-MAX_SAMPLES);
  return { ...study, timing: { ...study.timing, [kind]: samples } };
}

/** Seconds that a card can be expected to take. */
export function studySeconds(study: StudyState = EMPTY_STUDY_STATE): { new: number; review: number } {
  return { new: median(study.timing.new, 45), review: median(study.timing.review, 20) };
}

function median(samples: readonly number[], untilKnown: number): number {
  if (samples.length < SAMPLES_TO_TRUST) return untilKnown;
  return [...samples].sort((a, b) => a - b)[Math.floor(samples.length / 2)]!;
}

export function parseStudyPreferences(value: unknown): StudyPreferences {
  const fields = asFields(value);
  if (!fields) return DEFAULT_STUDY_PREFERENCES;
  return {
    minutes: isStudyMinutes(fields.minutes) ? fields.minutes : null,
    chapters: asArray(fields.chapters) && parseIds(fields.chapters),
    order: fields.order === "chapters" ? "chapters" : "sequence",
    review: fields.review === "sequence" ? "sequence" : "mixed",
    ...(isNewPerDay(fields.newPerDay) && { newPerDay: fields.newPerDay }),
  };
}

export function parseStudyState(value: unknown): StudyState {
  const fields = asFields(value);
  if (fields?.version !== 1) throw new Error("invalid_study_plan");
  const timing = asFields(fields.timing);
  const freeDay = parseFreeDay(fields.freeDay);
  const deferredNew = parseDeferral(fields.deferredNew);
  return {
    version: 1,
    preferences: Object.fromEntries(
      entriesOf(fields.preferences).map(([deckId, given]) => [deckId, parseStudyPreferences(given)]),
    ),
    targets: Object.fromEntries(
      entriesOf(fields.targets).flatMap(([deckId, given]) => {
        const target = parseTarget(given);
        return target ? [[deckId, target]] : [];
      }),
    ),
    timing: { new: parseSamples(timing?.new), review: parseSamples(timing?.review) },
    ...(freeDay && { freeDay }),
    ...(deferredNew && { deferredNew }),
  };
}

function parseTarget(value: unknown): DailyTarget | null {
  const fields = asFields(value);
  if (!fields) return null;
  const day = parseDay(fields);
  const signature = asString(fields.signature);
  const newTarget = asInteger(fields.newTarget, 0, MAX_COUNT);
  const requiredNew = asInteger(fields.requiredNew, 0, MAX_COUNT);
  const reviewCount = asInteger(fields.reviewCount, 0, MAX_COUNT);
  const newSeconds = parseSeconds(fields.newSeconds);
  const reviewSeconds = parseSeconds(fields.reviewSeconds);
  const reviewDays = asInteger(fields.reviewDays, 0, 2);
  if (
    day === null ||
    signature === null ||
    newTarget === null ||
    requiredNew === null ||
    reviewCount === null ||
    newSeconds === null ||
    reviewSeconds === null ||
    reviewDays === null
  ) {
    return null;
  }
  const advanceIds = parseIds(fields.advanceIds);
  return {
    day,
    signature,
    newTarget,
    requiredNew,
    reviewCount,
    advanceIds,
    newSeconds,
    reviewSeconds,
    reviewDays,
  };
}

function parseFreeDay(value: unknown): FreeDayPlan | null {
  const fields = asFields(value);
  const day = fields && parseDay(fields);
  if (!day || typeof fields.backlog !== "boolean" || !asFields(fields.shares)) return null;
  const shares = entriesOf(fields.shares).filter(
    (entry): entry is [string, number] => isId(entry[0]) && asInteger(entry[1], 0, MAX_COUNT) !== null,
  );
  return { day, backlog: fields.backlog, shares: Object.fromEntries(shares) };
}

function parseDeferral(value: unknown): StudyState["deferredNew"] | null {
  const fields = asFields(value);
  const day = fields && parseDay(fields);
  const deckIds = parseIds(fields?.deckIds);
  return day && deckIds.length > 0 ? { day, deckIds } : null;
}

function parseDay(fields: Fields): string | null {
  return typeof fields.day === "string" && /^\d{4}-\d{2}-\d{2}$/.test(fields.day) ? fields.day : null;
}

function parseSeconds(value: unknown): number | null {
  const seconds = asFinite(value);
  return seconds !== null && seconds >= 2 && seconds <= 180 ? seconds : null;
}

function parseSamples(value: unknown): number[] {
  return (asArray(value) ?? [])
    .map(parseSeconds)
    .filter((seconds) => seconds !== null)
    .slice(-MAX_SAMPLES);
}

function parseIds(value: unknown): string[] {
  return [...new Set((asArray(value) ?? []).filter(isId))].slice(0, 20_000);
}

function isId(value: unknown): value is string {
  return typeof value === "string" && value.length > 0 && value.length < 160;
}

function entriesOf(value: unknown): [string, unknown][] {
  return Object.entries(asFields(value) ?? {}).slice(0, MAX_ENTRIES);
}

const writes = createQueue();

/**
 * Rejects only when the storage cannot be read. A damaged plan is put aside, so that the
 * cards can be studied without it.
 */
export async function readStudyState(storage: KeyValueStore = keyValueStore): Promise<StudyState> {
  const text = await storage.getItem(STUDY_PLAN_KEY);
  if (text === null) return EMPTY_STUDY_STATE;
  try {
    return parseStudyState(parseJson(text));
  } catch {
    await writes(() => storage.setItem(`${STUDY_PLAN_KEY}/damaged`, text));
    return EMPTY_STUDY_STATE;
  }
}

export function writeStudyState(state: StudyState, storage: KeyValueStore = keyValueStore): Promise<void> {
  return writes(() => storage.setItem(STUDY_PLAN_KEY, JSON.stringify(state)));
}
