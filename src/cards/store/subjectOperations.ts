/*
 * Gives a screen its actions on subjects: making, dating, archiving, removing, and finding the
 * deck for mistakes. Actions that depend on the present decks derive a new view from the store and
 * the subjects record when they are called, then hand it to the functions that write. The others
 * change just the record, through an update that receives its current state. Where decks and
 * record both change, the decks come first, so a failure there leaves the record as it was.
 */
import type { PackCatalog } from "@/cards/packs/packCatalog";
import { deriveSubjects } from "@/cards/subjects/deriveSubjects";
import { FREE_SCOPE } from "@/cards/subjects/subjectIds";
import { decksWithProgress, findSubject } from "@/cards/subjects/subjects";
import {
  changeSubjects,
  currentSubjectsRecord,
  EMPTY_SUBJECTS,
  readSubjectsRecord,
  type SubjectsRecord,
} from "@/cards/subjects/subjectsRecord";
import { currentTabState } from "@/cards/subjects/tabState";
import { createShared } from "@/core/async/shared";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import type { Cards } from "./cards";
import {
  applyDeckExamDate,
  applySubjectDate,
  createCustomSubject,
  placeOwnDecks,
  renameCustomSubject,
  type SubjectDecks,
} from "./subjectChanges";

/** Always on the newest decks and subjects, however long ago the screen was drawn. */
export function createSubjectOperations(
  getCards: () => Cards,
  catalog: PackCatalog | null,
  chosen: readonly string[],
) {
  // Must be called anew for each action: the result is a snapshot and does not follow later
  // changes.
  function latest(): SubjectDecks {
    const { decks, updateDeck } = getCards();
    const record = currentSubjectsRecord() ?? EMPTY_SUBJECTS;
    const known = currentTabState()?.units;
    const view = deriveSubjects({ decks, catalog, record, known, chosen, now: Date.now() });
    return { view, decks, updateDeck, catalog };
  }

  async function change(update: (record: SubjectsRecord) => SubjectsRecord): Promise<void> {
    await changeSubjects(update);
  }

  // The two lists exclude each other: an id that enters removed leaves added, and
  // addLibrarySubject does the reverse.
  const removeLibrarySubject = (id: string) =>
    change((record) => ({
      ...record,
      added: without(record.added, id),
      removed: withId(record.removed, id),
    }));

  return {
    createSubject: createCustomSubject,
    renameSubject: renameCustomSubject,
    setSubjectDate: (place: string, date: string | null) => applySubjectDate(latest(), place, date),
    setDeckDate: (deckId: string, date: string | null) => applyDeckExamDate(latest(), deckId, date),
    placeDecks: (deckIds: readonly string[], place: string) => placeOwnDecks(latest(), deckIds, place),
    ensureMistakesDeck: (place: string, title: string) => ensureMistakesDeck(getCards, place, title),

    archiveSubject: (id: string) => {
      const now = Date.now();
      return change((record) => ({ ...record, archived: { ...record.archived, [id]: now } }));
    },
    // Undoes both ways of leaving the list, archiving and removal.
    restoreSubject: (id: string) =>
      change((record) => ({
        ...record,
        archived: withoutKey(record.archived, id),
        removed: without(record.removed, id),
      })),
    setAfterExam: (id: string, date: string, choice: SubjectsRecord["after"][string]["choice"]) =>
      change((record) => ({ ...record, after: { ...record.after, [id]: { date, choice } } })),

    addLibrarySubject: (id: string) =>
      change((record) => ({
        ...record,
        added: withId(record.added, id),
        removed: without(record.removed, id),
      })),
    removeLibrarySubject,

    /** Takes the subject's untouched packs away; what was studied stays, and the subject with it. */
    async removeFromList(id: string): Promise<void> {
      const subject = findSubject(latest().view, id);
      // Custom subjects have deleteCustomSubject; for them, and for unknown ids, nothing happens
      // here.
      if (subject?.kind !== "library") return;
      const { removeDeck, ...cards } = getCards();
      // Settled before the first removal, from the cards as they were at the start.
      const studied = new Set(decksWithProgress(subject.packDeckIds, cards));
      for (const deckId of subject.packDeckIds) if (!studied.has(deckId)) await removeDeck(deckId);
      // Comes last: if a deck cannot be removed, the subject stays in the list and the user can
      // try again.
      await removeLibrarySubject(id);
    },

    /** Its decks stay, in the free place. */
    async deleteCustomSubject(id: string): Promise<void> {
      const { view, decks } = latest();
      const subject = findSubject(view, id);
      const mistakes = decks.find((deck) => deck.id === subject?.mistakesDeckId);
      if (subject && mistakes) {
        const title = cardSubjectsStrings.mistakesDeckTitle(subject.title);
        // The deck's title was set when it was made, and renaming the subject does not touch it.
        // It gets the present name now, while the subject can still be looked up.
        await getCards().updateDeck(mistakes.id, { title });
      }
      // Whatever refers to the id goes in the same change: links, the mistakes entry, the archive
      // mark and the choice for after the exam.
      await change((record) => ({
        ...record,
        custom: record.custom.filter((entry) => entry.id !== id),
        links: Object.fromEntries(Object.entries(record.links).filter(([, place]) => place !== id)),
        mistakes: withoutKey(record.mistakes, id),
        archived: withoutKey(record.archived, id),
        after: withoutKey(record.after, id),
      }));
    },

    /** The user knows by now that decks can be linked to an exam. */
    markLinkHint: () => change((record) => ({ ...record, linkHint: true })),
  };
}

/** One for each place, also when two screens ask at once. */
export const ensureMistakesDeck = createShared(
  async (getCards: () => Cards, place: string, title: string): Promise<string> => {
    await getCards().load();
    const { mistakes } = await readSubjectsRecord();
    // The record can name a deck that is gone; then a new one is made and takes over the entry.
    const known = getCards().decks.find((deck) => deck.id === mistakes[place]);
    if (known) return known.id;
    // The free place has no name to put in the title, so its deck gets the plain one, as does a
    // blank title.
    const subject = place === FREE_SCOPE ? "" : title.trim();
    const deck = await getCards().createDeck(
      subject ? cardSubjectsStrings.mistakesDeckTitle(subject) : cardSubjectsStrings.mistakes,
    );
    await changeSubjects((record) => ({ ...record, mistakes: { ...record.mistakes, [place]: deck.id } }));
    return deck.id;
  },
  (_getCards, place) => place,
);

/**
 * Adds the id once; one that is already there keeps its position.
 */
function withId(ids: readonly string[], id: string): string[] {
  return ids.includes(id) ? [...ids] : [...ids, id];
}

function without(ids: readonly string[], id: string): string[] {
  return ids.filter((entry) => entry !== id);
}

function withoutKey<T>(record: Readonly<Record<string, T>>, key: string): Record<string, T> {
  return Object.fromEntries(Object.entries(record).filter(([entry]) => entry !== key));
}
