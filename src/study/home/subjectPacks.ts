/*
 * Picks the packs that the home offers, for one subject and for the showcase. `firstPickOf` finds
 * the one thing to begin with, and `otherPacksOf` calls it again with the same arguments to leave
 * that pack out of its list.
 */
import type { Deck } from "@/cards/content/types";
import { shelfPlace } from "@/cards/packs/examSections";
import {
  type ExamUnit,
  type Horizon,
  packShortTitle,
  rankedUnitPacks,
  startPacks,
} from "@/cards/packs/examUnits";
import type { PackCatalog, PackSummary } from "@/cards/packs/packCatalog";
import { dayShare, type StudyDay } from "@/cards/progress/studyDay";
import { packNameInSubject, type Subject } from "@/cards/subjects/subjects";
import { addedPackIds } from "@/study/library/PackRow";

/** What a subject that was never studied begins with: a deck that is there, or a pack to fetch. */
export type FirstPick = { title: string; packId: string } & ({ deck: Deck } | { pack: PackSummary });

/**
 * Gives a subject the shape that the ranking functions take; a missing section becomes an empty
 * id.
 */
function unitOf({ id, sectionId, title, packIds }: Subject): ExamUnit {
  return { id, sectionId: sectionId ?? "", title, packIds };
}

/** The names that need not stand in the title of each of the subject's packs. */
export function subjectNames(subject: Subject, catalog: PackCatalog | null): string[] {
  return [subject.title, catalog?.sections.find(({ id }) => id === subject.sectionId)?.title ?? ""];
}

/**
 * Answers only for a library subject that has no decks of the user's own and no learned card;
 * otherwise it is null.
 */
export function firstPickOf(
  subject: Subject,
  day: StudyDay,
  catalog: PackCatalog | null,
  horizon: Horizon | null,
): FirstPick | null {
  if (
    subject.kind !== "library" ||
    subject.ownDeckIds.length > 0 ||
    dayShare(day, subject.deckIds).learned > 0
  )
    return null;
  function shortened(named: { title: string }): string {
    const title = packNameInSubject(named.title, subjectNames(subject, catalog));
    // The two ways of shortening are not combined: `packShortTitle` is used only if removing the
    // subject's names changed nothing.
    return title === named.title ? packShortTitle(named) : title;
  }
  const deck = day.snapshot.decks.find(({ id }) => id === subject.packDeckIds[0]);
  // A deck that is already there wins over the catalog, so this works while the catalog is null.
  if (deck?.pack) return { deck, packId: deck.pack.id, title: shortened(deck) };
  // An empty ranking gives undefined at place 0, which ends as null below.
  const pack = catalog && startPacks(catalog, unitOf(subject), horizon)[0];
  return pack ? { pack, packId: pack.id, title: shortened(pack) } : null;
}

/** Without those that are decks already, and without the one that the page offers first. */
export function otherPacksOf(
  subject: Subject,
  day: StudyDay,
  catalog: PackCatalog | null,
  horizon: Horizon | null,
): PackSummary[] {
  if (subject.kind !== "library" || !catalog) return [];
  const added = addedPackIds(day.snapshot.decks);
  // Without a first pick this is undefined and matches no id, so only the added packs are left
  // out.
  const offered = firstPickOf(subject, day, catalog, horizon)?.packId;
  return rankedUnitPacks(catalog, unitOf(subject), horizon).filter(
    ({ id }) => !added.has(id) && id !== offered,
  );
}

export const SHOWCASE_PACKS = 6;

export function showcasePacks({ sections, packs }: PackCatalog, added: ReadonlySet<string>): PackSummary[] {
  function sectionPlace(pack: PackSummary): number {
    const place = sections.findIndex(({ id }) => id === pack.sectionId);
    // An unknown section sorts last: with 4 sections the known places are 0 to 3, and this gives
    // 4.
    return place < 0 ? sections.length : place;
  }
  // `filter` makes a new array, so `sort` does not reorder the catalog's own packs. The section
  // decides only between packs of equal shelf place.
  return packs
    .filter(({ id }) => !added.has(id))
    .sort((a, b) => shelfPlace(a) - shelfPlace(b) || sectionPlace(a) - sectionPlace(b))
    .slice(0, SHOWCASE_PACKS);
}
