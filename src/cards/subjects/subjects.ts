import { cardsInDeck } from "@/cards/content/cardCollection";
import { daysUntil } from "@/cards/content/cardDays";
import { ownEntry } from "@/cards/content/ownEntry";
import type { Card, CardSchedule } from "@/cards/content/types";
import { isFresh } from "@/cards/scheduling/planCards";
import { ALL_SCOPE, FREE_SCOPE } from "./subjectIds";
import type { AfterExamChoice, SubjectsRecord } from "./subjectsRecord";

export interface Subject {
  id: string;
  kind: "library" | "custom" | "free";
  /** Empty for the free place and for an exam that nothing describes. */
  title: string;
  sectionId: string | null;
  /** All packs of the exam, added or not. */
  packIds: readonly string[];
  packDeckIds: readonly string[];
  /** The user's own decks, without the mistakes. */
  ownDeckIds: readonly string[];
  mistakesDeckId: string | null;
  deckIds: readonly string[];
  examDate: string | null;
  chosen: boolean;
  archivedAt: number | null;
}

export interface SubjectsView {
  subjects: readonly Subject[];
  /** Null when every deck belongs to a subject. */
  free: Subject | null;
  /** The last archived one first. */
  archived: readonly Subject[];
  scopes: readonly string[];
  placeOf: ReadonlyMap<string, string>;
}

/** What the day's plan leaves out: whole decks, and the new cards of others. */
export interface StudyExclusions {
  archived: ReadonlySet<string>;
  pausedNew: ReadonlySet<string>;
}

type ExamPhase = "none" | "ahead" | "today" | "undecided" | AfterExamChoice;

export function examPhase(subject: Subject, record: SubjectsRecord, now: number): ExamPhase {
  if (!subject.examDate) return "none";
  const days = daysUntil(subject.examDate, now);
  if (days >= 0) return days === 0 ? "today" : "ahead";
  const after = ownEntry(record.after, subject.id);
  return after?.date === subject.examDate ? after.choice : "undecided";
}

const decksOf = (subjects: readonly Subject[]) => new Set(subjects.flatMap((subject) => subject.deckIds));

/** New cards wait while the user has not said what comes after an exam. */
export function pausedNewDeckIds(view: SubjectsView, record: SubjectsRecord, now: number): Set<string> {
  const undecided = view.subjects.filter((subject) => examPhase(subject, record, now) === "undecided");
  return decksOf([...undecided, ...view.archived]);
}

export function archivedDeckIds(view: SubjectsView): Set<string> {
  return decksOf(view.archived);
}

export function studyExclusions(view: SubjectsView, record: SubjectsRecord, now: number): StudyExclusions {
  return { archived: archivedDeckIds(view), pausedNew: pausedNewDeckIds(view, record, now) };
}

/** What the day counts as done: a subject that was put away no longer takes part. */
export function activeReviewedToday(
  view: SubjectsView,
  reviewedIds: readonly string[],
  byId: ReadonlyMap<string, Card>,
): string[] {
  const archived = archivedDeckIds(view);
  return reviewedIds.filter((id) => {
    const card = byId.get(id);
    return card !== undefined && !archived.has(card.deckId);
  });
}

export function onlyArchived({ subjects, free, archived }: SubjectsView): boolean {
  return subjects.length === 0 && free === null && archived.length > 0;
}

export function placeOfDeck(view: SubjectsView, deckId: string): string {
  return view.placeOf.get(deckId) ?? FREE_SCOPE;
}

export function hasScopeChoice(view: SubjectsView): boolean {
  return view.scopes.length >= 2;
}

export function defaultSubjectScope({ scopes }: SubjectsView): string {
  if (scopes.length < 2) return scopes[0] ?? ALL_SCOPE;
  const subjects = scopes.filter((scope) => scope !== FREE_SCOPE);
  return subjects.length === 1 ? subjects[0]! : ALL_SCOPE;
}

/** The stored scope as long as there is a choice and it is part of it. */
export function resolveSubjectScope(view: SubjectsView, stored: string | null): string {
  const isThere = stored === ALL_SCOPE || view.scopes.includes(stored ?? "");
  return stored !== null && hasScopeChoice(view) && isThere ? stored : defaultSubjectScope(view);
}

export function scopeSubject(view: SubjectsView, scope: string): Subject | null {
  if (scope === FREE_SCOPE) return view.free;
  return view.subjects.find((subject) => subject.id === scope) ?? null;
}

export function findSubject(view: SubjectsView, id: string): Subject | null {
  return scopeSubject(view, id) ?? view.archived.find((subject) => subject.id === id) ?? null;
}

/** Null when nothing is left out. */
export function scopeDeckSet(view: SubjectsView, scope: string): ReadonlySet<string> | null {
  return scope === ALL_SCOPE ? null : new Set(scopeSubject(view, scope)?.deckIds);
}

interface Studied {
  cards: readonly Card[];
  schedules: ReadonlyMap<string, CardSchedule>;
}

export function decksWithProgress(deckIds: readonly string[], { cards, schedules }: Studied): string[] {
  return deckIds.filter((deckId) =>
    cardsInDeck(cards, deckId).some((card) => !isFresh(schedules.get(card.id))),
  );
}

export function subjectStarted(subject: Subject, studied: Studied): boolean {
  return decksWithProgress(subject.deckIds, studied).length > 0;
}

export function subjectStudyCount({ packIds, packDeckIds, ownDeckIds }: Subject): {
  studying: number;
  total: number;
} {
  return {
    studying: packDeckIds.length + ownDeckIds.length,
    total: Math.max(packIds.length, packDeckIds.length) + ownDeckIds.length,
  };
}

/** Tells a day's cards that come back from those that are met for the first time. */
export function splitToday(
  cardIds: readonly string[],
  schedules: ReadonlyMap<string, CardSchedule>,
): { reviews: string[]; fresh: string[] } {
  return {
    reviews: cardIds.filter((id) => !isFresh(schedules.get(id))),
    fresh: cardIds.filter((id) => isFresh(schedules.get(id))),
  };
}

/** How many of the cards each subject has; the one with the most comes first. */
export function todayByPlace(
  cardIds: readonly string[],
  byId: ReadonlyMap<string, Card>,
  view: SubjectsView,
): { place: string; count: number }[] {
  const counts = new Map<string, number>();
  for (const id of cardIds) {
    const card = byId.get(id);
    if (!card) continue;
    const place = placeOfDeck(view, card.deckId);
    counts.set(place, (counts.get(place) ?? 0) + 1);
  }
  return [...counts].map(([place, count]) => ({ place, count })).sort((a, b) => b.count - a.count);
}

/** Inside a subject its own name need not stand in the title of each pack. */
export function packNameInSubject(title: string, names: readonly string[]): string {
  const colon = title.indexOf(":");
  if (colon < 0) return title;
  const head = title.slice(0, colon).trim();
  const tail = title.slice(colon + 1).trim();
  const known = new Set(names.map((name) => name.trim()).filter(Boolean));
  if (tail && known.has(head)) return tail;
  return head && known.has(tail) ? head : title;
}

/** The subject whose exam date is worth asking for after a review; null when none is. */
export function examSheetSubject(
  view: SubjectsView,
  deckIds: readonly string[],
  reviewed: number,
  offered: readonly string[],
  threshold: number,
): Subject | null {
  if (reviewed < threshold || deckIds.length === 0) return null;
  const place = placeOfDeck(view, deckIds[0]!);
  const subject = view.subjects.find(({ id }) => id === place);
  if (!subject || subject.examDate || place.startsWith("pack:") || offered.includes(place)) return null;
  return deckIds.every((deckId) => placeOfDeck(view, deckId) === place) ? subject : null;
}

export function examCountdown(subject: Subject, now: number): number | null {
  const days = subject.examDate ? daysUntil(subject.examDate, now) : -1;
  return days >= 0 ? days : null;
}

export function followedSubjectIds(view: SubjectsView): string[] {
  return [...view.subjects, ...view.archived]
    .filter((subject) => subject.kind === "library")
    .map((subject) => subject.id);
}
