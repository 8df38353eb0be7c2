/*
 * Groups pack decks into exams and lists the catalog's exams that are still open to follow. Each
 * pack is traced to its unit by `unitOfPack`, and decks with the same unit id share a track.
 * Chosen exams are then put in front, even those without a deck, and the other tracks follow in
 * deck order. Nothing is kept between calls.
 */
import { ownEntry } from "@/cards/content/ownEntry";
import type { Deck } from "@/cards/content/types";
import { localExamSections } from "@/cards/packs/examSections";
import { type ExamUnit, findUnit, packShortTitle, packUnit, sectionUnits } from "@/cards/packs/examUnits";
import type { PackCatalog } from "@/cards/packs/packCatalog";
import { compareText } from "@/cards/scheduling/planCards";

/** An exam with the pack decks that the user has for it. */
export interface ExamTrack extends ExamUnit {
  /**
   * Empty for a chosen exam of which the user has no pack deck yet.
   */
  deckIds: readonly string[];
  chosen: boolean;
}

type KnownUnits = Readonly<Record<string, ExamUnit>>;

/** One track for each exam: the chosen ones first, then in the order of their decks. */
export function deriveExamScopes({
  decks,
  catalog,
  known = {},
  chosen = [],
}: {
  decks: readonly Deck[];
  catalog: PackCatalog | null;
  known?: KnownUnits;
  chosen?: readonly string[];
}): { tracks: ExamTrack[] } {
  // A Map keeps the order of insertion, so a track stands where its first deck does.
  const tracks = new Map<string, { unit: ExamUnit; deckIds: string[] }>();
  for (const deck of byPlace(decks)) {
    if (!deck.pack) continue;
    const unit = unitOfPack(deck.pack.id, deck.title, catalog, known);
    const track = tracks.get(unit.id);
    if (track) track.deckIds.push(deck.id);
    else tracks.set(unit.id, { unit, deckIds: [deck.id] });
  }
  // A track with decks comes before a bare unit, and an id that leads to no unit, or to one
  // without packs, is dropped. An id given twice would yield two tracks, so `chosen` should hold
  // no duplicates.
  const first = chosen.flatMap((id) => {
    const unit = (catalog && findUnit(catalog, id)) ?? ownEntry(known, id);
    return tracks.get(id) ?? (unit && unit.packIds.length > 0 ? { unit, deckIds: [] } : []);
  });
  const rest = [...tracks.values()].filter(({ unit }) => !chosen.includes(unit.id));
  const toTrack = (isChosen: boolean) => (track: { unit: ExamUnit; deckIds: string[] }) => ({
    id: track.unit.id,
    sectionId: track.unit.sectionId,
    title: track.unit.title,
    packIds: track.unit.packIds,
    deckIds: track.deckIds,
    chosen: isChosen,
  });
  return { tracks: [...first.map(toTrack(true)), ...rest.map(toTrack(false))] };
}

export function byPlace(decks: readonly Deck[]): Deck[] {
  // Sorts a copy, as the input is not to be changed; equal places are settled by id.
  return [...decks].sort((a, b) => a.sortOrder - b.sortOrder || compareText(a.id, b.id));
}

function unitOfPack(packId: string, title: string, catalog: PackCatalog | null, known: KnownUnits): ExamUnit {
  // The catalog is asked first, then the known units. Failing both, the pack becomes an exam of
  // its own: `cp-3` gets the id `pack:cp-3` and an empty section.
  return (
    (catalog && packUnit(catalog, packId)) ??
    Object.values(known).find((unit) => unit.packIds.includes(packId)) ?? {
      id: `pack:${packId}`,
      sectionId: "",
      title: packShortTitle({ title }),
      packIds: [packId],
    }
  );
}

export interface OtherExam {
  sectionId: string;
  title: string;
  /** Some subjects of the exam are followed already. */
  subjects: boolean;
}

/** The exams of the catalog that the user does not follow, or not wholly. */
export function otherExams(catalog: PackCatalog | null, followed: readonly string[]): OtherExam[] {
  if (!catalog) return [];
  return localExamSections(catalog).flatMap((section) => {
    const units = sectionUnits(catalog, section);
    const open = units.filter((unit) => !followed.includes(unit.id));
    if (open.length === 0) return [];
    // With one of three units followed, two are open and the flag is true if the section has
    // subjects; with none followed it is false.
    const subjects = section.subjects === true && open.length < units.length;
    return [{ sectionId: section.id, title: section.title, subjects }];
  });
}
