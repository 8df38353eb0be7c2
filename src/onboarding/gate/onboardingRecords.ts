/*
 * Reads and checks what the onboarding keeps in storage: one record of who is led through the
 * flow, and one of what the flows have learnt. `createOnboardingRecords` ties each key to its
 * empty value and its parser, so stored data of an unknown shape becomes typed values or is
 * dropped. The helpers below work on values already parsed: they toggle a goal, or decide whether
 * a saved horizon still holds at a given moment.
 */
import type { Horizon } from "@/cards/packs/examUnits";
import { isSectionUnitId } from "@/cards/subjects/subjectIds";
import { asArray, asFields, asFinite, asOneOf, asString } from "@/core/parse";
import { createRecord, type RecordOptions } from "@/core/storage/record";
import { DAY_MS } from "@/core/time/days";

export const ONBOARDING_STORAGE_KEY = "@ostrel/onboarding/v1";
export const ONBOARDING_PROGRESS_KEY = "@ostrel/onboarding/progress-v1";

/** Every stored or shown list of goals keeps this order. */
export const ONBOARDING_GOALS = ["focus", "cards", "planning"] as const;
export const HORIZON_ANSWERS: readonly Horizon[] = ["soon", "weeks", "months", "unsure"];
/**
 * Days for which an answer holds, counted from its `at`. "soon" still holds after 13 days and is
 * gone at exactly 14, because `currentHorizon` compares with a strict less-than.
 */
const HORIZON_KEEPS_DAYS: Record<Horizon, number> = { soon: 14, weeks: 60, months: 120, unsure: 30 };

const MOST_EXAMS = 8;
/** More than any student ticks: what was chosen must not be gone at the next start. */
const MOST_UNITS = 100;
const LONGEST_DRAFT = 1000;
/**
 * The anchors bind the whole string, so an empty id, one with a space or one of 41 characters is
 * refused.
 */
const EXAM_ID = /^[A-Za-z0-9_-]{1,40}$/;

export type OnboardingGoal = (typeof ONBOARDING_GOALS)[number];
export type WelcomeVersion = "old" | "new";

/** Decided once for an installation: a new user is led through the flow, an existing one is greeted. */
export interface OnboardingRecord {
  version: 1;
  audience: "new" | "existing";
  status: "pending" | "done";
}

export interface SavedHorizon {
  unit: string;
  answer: Horizon;
  at: number;
}

/** What the flows have learnt. */
export interface OnboardingProgress {
  version: 1;
  /** The flow has passed its checkpoint, and is not shown again. */
  introductionDone?: true;
  intentionDraft?: string;
  lastActiveAt?: number;
  welcomeShownAt?: number;
  goals?: readonly OnboardingGoal[];
  /** No welcome is due any more. */
  welcomeV2Seen?: true;
  welcomeVersion?: WelcomeVersion;
  exams?: readonly string[];
  units?: readonly string[];
  horizon?: SavedHorizon;
}

/**
 * One shared object, handed out both for empty storage and for a foreign version, so it must never
 * be changed in place.
 */
export const EMPTY_ONBOARDING_PROGRESS: OnboardingProgress = { version: 1 };

export function createOnboardingRecords(storage?: RecordOptions<unknown>["storage"]) {
  return {
    record: createRecord({
      key: ONBOARDING_STORAGE_KEY,
      empty: () => null,
      parse: parseOnboardingRecord,
      storage,
    }),
    progress: createRecord({
      key: ONBOARDING_PROGRESS_KEY,
      empty: () => EMPTY_ONBOARDING_PROGRESS,
      parse: parseOnboardingProgress,
      storage,
    }),
  };
}

export function parseOnboardingRecord(stored: unknown): OnboardingRecord | null {
  const fields = asFields(stored);
  const audience = asOneOf(fields?.audience, ["new", "existing"] as const);
  const status = asOneOf(fields?.status, ["pending", "done"] as const);
  // All or nothing: a wrong version or one unknown word gives null, the same value as for empty
  // storage.
  return fields?.version === 1 && audience && status ? { version: 1, audience, status } : null;
}

/** Each field stands or falls by itself. */
export function parseOnboardingProgress(stored: unknown): OnboardingProgress {
  const fields = asFields(stored);
  if (fields?.version !== 1) return EMPTY_ONBOARDING_PROGRESS;
  // The length is measured before trimming, and a draft that is too long is dropped whole, not
  // cut: 1000 characters pass, 1001 do not. A draft of spaces alone ends as undefined.
  const draft = asString(fields.intentionDraft) ?? "";
  // The fixed list is filtered by the stored one, not the other way round, which drops unknown and
  // repeated goals and restores the order: ["planning", "focus", "focus"] becomes ["focus",
  // "planning"].
  const goals = asArray(fields.goals) ?? [];
  return {
    version: 1,
    introductionDone: fields.introductionDone === true || undefined,
    intentionDraft: (draft.length <= LONGEST_DRAFT && draft.trim()) || undefined,
    lastActiveAt: asInstant(fields.lastActiveAt),
    welcomeShownAt: asInstant(fields.welcomeShownAt),
    goals: unlessEmpty(ONBOARDING_GOALS.filter((goal) => goals.includes(goal))),
    welcomeV2Seen: fields.welcomeV2Seen === true || undefined,
    welcomeVersion: asOneOf(fields.welcomeVersion, ["old", "new"] as const) ?? undefined,
    exams: parseChoice(fields.exams, isExamId, MOST_EXAMS),
    units: parseChoice(fields.units, isSectionUnitId, MOST_UNITS),
    horizon: parseSavedHorizon(fields.horizon),
  };
}

/** The answer while it still holds: "soon" does not stay true for long. */
export function currentHorizon(horizon: SavedHorizon | undefined, now: number): SavedHorizon | null {
  // A device clock set back can put `now` before the answer; its age is then unknown, and it
  // counts as gone.
  if (!horizon || now < horizon.at) return null;
  return now - horizon.at < HORIZON_KEEPS_DAYS[horizon.answer] * DAY_MS ? horizon : null;
}

export function toggleGoal(goals: readonly OnboardingGoal[], goal: OnboardingGoal): OnboardingGoal[] {
  // For the toggled goal the test is turned round, so it stays only if it was absent; the others
  // stay only if present. ["cards"] with "focus" gives ["focus", "cards"], and "focus" again gives
  // ["cards"].
  return ONBOARDING_GOALS.filter((other) => goals.includes(other) !== (other === goal));
}

export function unlessEmpty<T>(list: readonly T[]): T[] | undefined {
  return list.length > 0 ? [...list] : undefined;
}

function isExamId(id: unknown): id is string {
  return typeof id === "string" && EXAM_ID.test(id);
}

function parseChoice(value: unknown, isId: (id: unknown) => id is string, most: number) {
  // Bad ids and duplicates go before the cut, so they use up none of the `most` places. A value
  // that is not a list ends as undefined.
  return unlessEmpty([...new Set(asArray(value)?.filter(isId))].slice(0, most));
}

function parseSavedHorizon(value: unknown): SavedHorizon | undefined {
  const fields = asFields(value);
  const answer = asOneOf(fields?.answer, HORIZON_ANSWERS);
  const at = asInstant(fields?.at);
  // The three parts mean nothing alone, so one bad part drops the whole horizon.
  return isSectionUnitId(fields?.unit) && answer && at ? { unit: fields.unit, answer, at } : undefined;
}

function asInstant(value: unknown): number | undefined {
  // Zero stands in for a refused value, so missing, zero and negative instants all end as
  // undefined.
  const instant = asFinite(value) ?? 0;
  return instant > 0 ? instant : undefined;
}
