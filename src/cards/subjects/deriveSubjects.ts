/*
 * Builds the view of subjects in one pass from its input, storing nothing. Exams come first from
 * the pack decks and the chosen ids, own decks are then given a place, and places that no exam
 * track covers get a draft of their own. `finishSubject` completes each draft with its decks, exam
 * date and archive time, after which the active subjects are parted from the archived ones. The
 * order of steps matters: drafts can be finished only when the place of every own deck is known.
 */
import { daysUntil } from "@/cards/content/cardDays";
import { ownEntry } from "@/cards/content/ownEntry";
import type { Deck } from "@/cards/content/types";
import type { ExamUnit } from "@/cards/packs/examUnits";
import type { PackCatalog } from "@/cards/packs/packCatalog";
import { byPlace, deriveExamScopes } from "./examTracks";
import { FREE_SCOPE, isLibrarySubjectId } from "./subjectIds";
import type { Subject, SubjectsView } from "./subjects";
import type { SubjectsRecord } from "./subjectsRecord";

interface SubjectInput {
  decks: readonly Deck[];
  catalog: PackCatalog | null;
  record: SubjectsRecord;
  /**
   * Descriptions of exams by id, which stand in when there is no catalog or it lacks the exam.
   */
  known?: Readonly<Record<string, ExamUnit>>;
  chosen?: readonly string[];
  now: number;
}

/** The subjects as they follow from the decks, the packs and the user's choices. */
export function deriveSubjects({
  decks: given,
  catalog,
  record,
  known = {},
  chosen = [],
  now,
}: SubjectInput): SubjectsView {
  const decks = byPlace(given);
  // A removed id is no longer wanted, yet its exam still appears, as not chosen, while a deck of
  // one of its packs is there.
  const wanted = [...new Set([...chosen, ...record.added])].filter((id) => !record.removed.includes(id));
  const { tracks } = deriveExamScopes({
    decks: decks.filter((deck) => deck.pack),
    catalog,
    known,
    chosen: wanted,
  });
  const places = placeOwnDecks(decks, record);

  const drafts: SubjectDraft[] = tracks.map((track) => ({
    ...track,
    kind: "library",
    sectionId: track.sectionId || null,
    packDeckIds: track.deckIds,
  }));
  const described = new Set(tracks.map((track) => track.id));
  // Own decks can be linked to an exam that has no pack deck and was not chosen. Without a draft
  // for it, they would be in no subject and not in free study either.
  for (const id of new Set(places.values())) {
    if (!isLibrarySubjectId(id) || described.has(id)) continue;
    const unit = ownEntry(known, id);
    drafts.push({
      id,
      kind: "library",
      title: unit?.title ?? "",
      sectionId: unit?.sectionId ?? null,
      packIds: unit?.packIds ?? [],
      packDeckIds: [],
      chosen: false,
    });
  }
  // The same two empty arrays are shared by the custom subjects and free study, so they must not
  // be changed in place.
  const withoutPacks = { sectionId: null, packIds: [], packDeckIds: [] };
  for (const { id, title, examDate } of record.custom) {
    drafts.push({ id, kind: "custom", title, ...withoutPacks, chosen: true, ownDate: examDate ?? null });
  }

  const finish = (draft: SubjectDraft) => finishSubject(draft, decks, places, record, now);
  const all = drafts.map(finish);
  const free = finish({ id: FREE_SCOPE, kind: "free", title: "", ...withoutPacks, chosen: false });
  const subjects = all.filter((subject) => subject.archivedAt === null);
  const hasFree = free.deckIds.length > 0;
  // `places` knows just the decks without a pack; the pack decks are added here. Archived subjects
  // are included, so their decks keep a place.
  const placeOf = new Map(places);
  for (const subject of all) for (const deckId of subject.packDeckIds) placeOf.set(deckId, subject.id);
  return {
    subjects,
    free: hasFree ? free : null,
    archived: all
      .filter((subject) => subject.archivedAt !== null)
      .sort((a, b) => b.archivedAt! - a.archivedAt!),
    scopes: [...subjects.map((subject) => subject.id), ...(hasFree ? [FREE_SCOPE] : [])],
    placeOf,
  };
}

/** The place of each deck that came with no pack; free when its place is gone. */
function placeOwnDecks(decks: readonly Deck[], record: SubjectsRecord): Map<string, string> {
  const custom = new Set(record.custom.map((subject) => subject.id));
  const isThere = (place: string) =>
    place === FREE_SCOPE ||
    custom.has(place) ||
    (isLibrarySubjectId(place) && !record.removed.includes(place));
  // Turned round to look up by deck. Should two places name the same deck, the later entry wins.
  const mistakes = new Map(Object.entries(record.mistakes).map(([place, deckId]) => [deckId, place]));
  return new Map(
    decks
      .filter((deck) => !deck.pack)
      .map((deck) => {
        // Being the mistakes deck of a place outweighs a link: a deck linked to A but recorded as
        // the mistakes deck of B stands in B. If B is gone it becomes free and does not return to
        // A.
        const place = mistakes.get(deck.id) ?? ownEntry(record.links, deck.id) ?? FREE_SCOPE;
        return [deck.id, isThere(place) ? place : FREE_SCOPE];
      }),
  );
}

/**
 * What is known of a subject before its decks are placed; `ownDate` is set for custom subjects
 * alone.
 */
type SubjectDraft = Pick<
  Subject,
  "id" | "kind" | "title" | "sectionId" | "packIds" | "packDeckIds" | "chosen"
> & {
  ownDate?: string | null;
};

function finishSubject(
  draft: SubjectDraft,
  decks: readonly Deck[],
  places: ReadonlyMap<string, string>,
  record: SubjectsRecord,
  now: number,
): Subject {
  const { id, kind, title, sectionId, packIds, packDeckIds, chosen, ownDate = null } = draft;
  const placed = decks.filter((deck) => places.get(deck.id) === id).map((deck) => deck.id);
  const mistakes = ownEntry(record.mistakes, id) ?? null;
  // The record may name a deck that was deleted or has a pack; it then counts as none.
  const mistakesDeckId = mistakes !== null && placed.includes(mistakes) ? mistakes : null;
  const ownDeckIds = placed.filter((deckId) => deckId !== mistakesDeckId);
  // Pack decks, then own decks, then the mistakes deck, which is kept out of `ownDeckIds` so that
  // it is not listed twice.
  const deckIds = [...packDeckIds, ...ownDeckIds, ...(mistakesDeckId ? [mistakesDeckId] : [])];
  const held = new Set(deckIds);
  return {
    id,
    kind,
    title,
    sectionId,
    packIds,
    packDeckIds,
    ownDeckIds,
    mistakesDeckId,
    deckIds,
    examDate:
      kind === "free"
        ? null
        : subjectExamDate(
            ownDate,
            decks.filter((deck) => held.has(deck.id)),
            now,
          ),
    chosen,
    archivedAt: ownEntry(record.archived, id) ?? null,
  };
}

/** The subject's own date, else the next one of its decks, else the last that is over. */
export function subjectExamDate(ownDate: string | null, decks: readonly Deck[], now: number): string | null {
  // Wins even when it is over and a deck still has a later date.
  if (ownDate) return ownDate;
  const dates = decks
    .map((deck) => deck.examDate)
    .filter((date): date is string => Boolean(date))
    .sort();
  // The dates are sorted as text, which is their order in time as long as they are written like
  // 2026-05-01. On 2026-03-02, January and May give May, January and February give February, and
  // an exam on the day itself still counts as next.
  return dates.find((date) => daysUntil(date, now) >= 0) ?? dates.at(-1) ?? null;
}
