import { localDayKey } from "@/cards/content/cardDays";
import type { Card, CardSchedule, Deck } from "@/cards/content/types";
import { asInteger } from "@/core/parse";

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

export const MAX_SAMPLES = 40;
const SAMPLES_TO_TRUST = 8;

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

/** What these decks had of the day's new cards is free again, for them or for the one that takes their place. */
export function shareAgain(study: StudyState, deckIds: readonly string[]): StudyState {
  if (!study.freeDay) return study;
  const shares = Object.entries(study.freeDay.shares).filter(([deckId]) => !deckIds.includes(deckId));
  return { ...study, freeDay: { ...study.freeDay, shares: Object.fromEntries(shares) } };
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

/** Minutes that these cards can be expected to take. */
export function studyMinutes(study: StudyState | undefined, fresh: number, reviews: number): number {
  const seconds = studySeconds(study);
  return Math.ceil((fresh * seconds.new + reviews * seconds.review) / 60);
}

function median(samples: readonly number[], untilKnown: number): number {
  if (samples.length < SAMPLES_TO_TRUST) return untilKnown;
  return [...samples].sort((a, b) => a - b)[Math.floor(samples.length / 2)]!;
}
