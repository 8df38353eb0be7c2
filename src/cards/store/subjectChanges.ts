/*
 * Changes subjects and keeps the exam dates of their decks in step. Subjects and links live in the
 * subjects record, while a deck's date is on the deck itself, so most changes of a date write to
 * both through changeSubjects and the context's updateDeck. These are separate writes, one after
 * another, and a failure midway leaves the earlier ones in place. The view in the context is a
 * snapshot from before the change; callers hand in a new one for each call.
 */
import { daysUntil, requireCardDay } from "@/cards/content/cardDays";
import type { Deck } from "@/cards/content/types";
import { FREE_SCOPE, isCustomSubjectId, SUBJECT_TITLE_MAX } from "@/cards/subjects/subjectIds";
import { findSubject, placeOfDeck, type SubjectsView } from "@/cards/subjects/subjects";
import {
  changeSubjects,
  type CustomSubject,
  MAX_SUBJECTS,
  type SubjectsRecord,
} from "@/cards/subjects/subjectsRecord";
import { randomId } from "@/core/hash";
import { cutText } from "@/core/texts/cutText";
import { applyExamUnitDate, copyDate, type DeckDates, examUnitSiblings } from "./examUnitDates";

/** The decks with the subjects that they are in. */
export interface SubjectDecks extends DeckDates {
  view: SubjectsView;
}

/**
 * Trimmed again after the cut, which can end on a space.
 */
const subjectTitle = (title: string) => cutText(title.trim(), SUBJECT_TITLE_MAX).trim();

/** Fails with "invalid_title" or "too_many_subjects": the next start would drop such a subject. */
export async function createCustomSubject(title: string, examDate?: string | null): Promise<CustomSubject> {
  requireCardDay(examDate);
  const subject: CustomSubject = {
    id: `u-${randomId().replaceAll("-", "").slice(0, 8)}`,
    title: subjectTitle(title),
    createdAt: Date.now(),
    ...(examDate && { examDate }),
  };
  if (!subject.title) throw new Error("invalid_title");
  // The limit is tested inside the change, on the record that is being changed. A full record
  // comes back as it was, and the missing id below tells that the subject was refused.
  const { custom } = await changeSubjects((record) =>
    record.custom.length < MAX_SUBJECTS ? { ...record, custom: [...record.custom, subject] } : record,
  );
  if (!custom.some(({ id }) => id === subject.id)) throw new Error("too_many_subjects");
  return subject;
}

export async function renameCustomSubject(id: string, title: string): Promise<void> {
  const next = subjectTitle(title);
  // A blank title is passed over without an error, and the old one stays.
  if (next) await changeCustomSubject(id, (subject) => ({ ...subject, title: next }));
}

async function changeCustomSubject(
  id: string,
  change: (subject: CustomSubject) => CustomSubject,
): Promise<void> {
  await changeSubjects((record) => ({
    ...record,
    custom: record.custom.map((subject) => (subject.id === id ? change(subject) : subject)),
  }));
}

async function dateCustomSubject(id: string, date: string | null): Promise<void> {
  requireCardDay(date);
  // The former date is taken out first, so that null leaves no examDate field at all.
  await changeCustomSubject(id, ({ examDate: _former, ...subject }) =>
    date ? { ...subject, examDate: date } : subject,
  );
}

/** Dates a subject and all its decks. */
export async function applySubjectDate(
  context: SubjectDecks,
  place: string,
  date: string | null,
): Promise<void> {
  if (place === FREE_SCOPE) return;
  const subject = findSubject(context.view, place);
  // A custom subject that the view does not hold is known by the form of its id, and its date is
  // still recorded; it then has no decks to date here.
  if (subject ? subject.kind === "custom" : isCustomSubjectId(place)) await dateCustomSubject(place, date);
  for (const deck of decksOf(context, subject?.deckIds ?? [])) {
    if (deck.examDate !== date) await context.updateDeck(deck.id, { examDate: date });
  }
}

/** Dates a deck and all that share its exam; answers how many others took the date. */
export async function applyDeckExamDate(
  context: SubjectDecks,
  deckId: string,
  date: string | null,
): Promise<number> {
  const place = placeOfDeck(context.view, deckId);
  const subject = place === FREE_SCOPE ? null : findSubject(context.view, place);
  // A deck outside the subjects shares its date by exam unit instead.
  if (!subject) return applyExamUnitDate(context, deckId, date);
  await context.updateDeck(deckId, { examDate: date });
  if (subject.kind === "custom") await dateCustomSubject(subject.id, date);
  const others = decksOf(context, subject.deckIds).filter((deck) => deck.id !== deckId);
  const isMistakes = (deck: Deck) => deck.id === subject.mistakesDeckId;
  // The user counts the decks they made, not the one that gathers mistakes.
  const updated = await copyDate(
    context,
    others.filter((deck) => !isMistakes(deck)),
    date,
  );
  // Dated like the rest but left out of the count: with decks a, b and the mistakes deck in one
  // subject, dating a answers 1.
  await copyDate(context, others.filter(isMistakes), date);
  return updated;
}

/** Moves the user's own decks to a subject, where they take on its coming exam. */
export async function placeOwnDecks(
  context: SubjectDecks,
  deckIds: readonly string[],
  place: string,
): Promise<void> {
  const packDecks = new Set(context.decks.filter((deck) => deck.pack).map((deck) => deck.id));
  // Decks that came from a pack are left out, whatever the caller asked for.
  const moved = deckIds.filter((id) => !packDecks.has(id));
  await changeSubjects((record) => withPlaces(record, moved, place));
  const date = place === FREE_SCOPE ? null : findSubject(context.view, place)?.examDate;
  // An exam that is today still counts as coming; a past one is not copied, and the decks keep
  // their own dates.
  if (date && daysUntil(date, Date.now()) >= 0) await copyDate(context, decksOf(context, moved), date);
}

/**
 * Old links go before new ones are added, so a deck has one place at most; the free place is the
 * lack of a link. A deck of mistakes that moves away stops being one for its old place: with
 * mistakes { x: "m" }, moving m to y drops the entry, while moving it to x keeps it.
 */
function withPlaces(record: SubjectsRecord, deckIds: readonly string[], place: string): SubjectsRecord {
  const moved = new Set(deckIds);
  const links = Object.entries(record.links).filter(([deckId]) => !moved.has(deckId));
  if (place !== FREE_SCOPE) links.push(...deckIds.map((id): [string, string] => [id, place]));
  const mistakes = Object.entries(record.mistakes).filter(
    ([of, deckId]) => !moved.has(deckId) || of === place,
  );
  return { ...record, links: Object.fromEntries(links), mistakes: Object.fromEntries(mistakes) };
}

/** The decks that share an exam date with this one. */
export function examDateSiblings(
  view: SubjectsView,
  decks: readonly Deck[],
  deck: Deck,
  catalog: DeckDates["catalog"] = null,
): Deck[] {
  const place = placeOfDeck(view, deck.id);
  const subject = place === FREE_SCOPE ? null : findSubject(view, place);
  return subject
    ? decksOf({ decks }, subject.deckIds).filter(({ id }) => id !== deck.id)
    : examUnitSiblings(decks, deck, catalog);
}

/**
 * In the order of the ids; an id without a deck is skipped.
 */
function decksOf({ decks }: Pick<DeckDates, "decks">, ids: readonly string[]): Deck[] {
  return ids.flatMap((id) => decks.find((deck) => deck.id === id) ?? []);
}
