/*
 * Carries the user's subjects, and which decks belong to them, into a backup and back. Creating a
 * part first cuts it to the decks that travel along. Restoring works out which places are in use
 * on the device and then merges inside changeSubjects, so the merge starts from the record handed
 * over there. In the merge the device wins, and a deck gets at most one place from the backup.
 */
import type { Deck } from "@/cards/content/types";
import { deriveSubjects } from "@/cards/subjects/deriveSubjects";
import { FREE_SCOPE, isCustomSubjectId, isLibrarySubjectId } from "@/cards/subjects/subjectIds";
import { changeSubjects, MAX_SUBJECTS, type SubjectsRecord } from "@/cards/subjects/subjectsRecord";
import { readTabState } from "@/cards/subjects/tabState";

/** Null when the user has made no choice that is worth keeping. */
export function createSubjectsPart(record: SubjectsRecord, decks: readonly Deck[]): SubjectsRecord | null {
  // Limited first, so that links to decks left out of the backup can't make an otherwise empty
  // part look worth keeping.
  const part = limitSubjects(record, decks);
  const { custom, links, added, removed, mistakes, archived, after, linkHint } = part;
  const lists = [custom, added, removed, ...[links, mistakes, archived, after].map(Object.keys)];
  return linkHint || lists.some((list) => list.length > 0) ? part : null;
}

/** Names only decks that travel along. */
export function limitSubjects(record: SubjectsRecord, decks: readonly Deck[]): SubjectsRecord {
  const ids = new Set(decks.map((deck) => deck.id));
  return {
    ...record,
    links: Object.fromEntries(Object.entries(record.links).filter(([deckId]) => ids.has(deckId))),
    mistakes: Object.fromEntries(Object.entries(record.mistakes).filter(([, deckId]) => ids.has(deckId))),
  };
}

export async function restoreSubjectsPart(
  part: SubjectsRecord,
  decks: ReadonlyMap<string, Deck>,
  deviceDecks: readonly Deck[],
  now: number,
): Promise<void> {
  // A tab state that can't be read doesn't stop the restore; the subjects are then derived without
  // known units.
  const known = (await readTabState().catch(() => null))?.units;
  const deckIds = new Set(decks.keys());
  const packDeckIds = new Set([...decks.values()].filter((deck) => deck.pack).map((deck) => deck.id));
  await changeSubjects((record) => {
    const view = deriveSubjects({ decks: deviceDecks, catalog: null, record, known, now });
    // A subject is in use when the user chose it or when it holds a deck.
    const active = view.subjects.filter((subject) => subject.chosen || subject.deckIds.length > 0);
    const activePlaces = new Set(active.map((subject) => subject.id));
    return mergeSubjectsRecord(record, part, { deckIds, packDeckIds, activePlaces });
  });
}

/** What the device holds wins; the backup fills the gaps. */
export function mergeSubjectsRecord(
  local: SubjectsRecord,
  backup: SubjectsRecord,
  device: {
    deckIds: ReadonlySet<string>;
    packDeckIds: ReadonlySet<string>;
    activePlaces: ReadonlySet<string>;
  },
): SubjectsRecord {
  const localIds = new Set(local.custom.map((subject) => subject.id));
  // Local subjects come first, so the limit cuts those of the backup. The ids are collected after
  // the cut, and places that name a subject cut here are refused below.
  const custom = [...local.custom, ...backup.custom.filter((subject) => !localIds.has(subject.id))].slice(
    0,
    MAX_SUBJECTS,
  );
  const customIds = new Set(custom.map((subject) => subject.id));
  const isSubject = (id: string) => customIds.has(id) || isLibrarySubjectId(id);

  const links = new Map(Object.entries(local.links));
  const mistakes = new Map(Object.entries(local.mistakes));
  // A deck that has its place on the device stays there.
  const claimed = new Set([...links.keys(), ...mistakes.values()]);
  // A deck from the backup gets a place only if it is on the device, didn't come with a pack and
  // has no place yet.
  const mayMove = (deckId: string) =>
    device.deckIds.has(deckId) && !device.packDeckIds.has(deckId) && !claimed.has(deckId);

  // Mistakes decks go before plain links: each one claims its deck, and the loop over the links
  // then passes it by.
  for (const [place, deckId] of Object.entries(backup.mistakes)) {
    if (!mayMove(deckId) || !(place === FREE_SCOPE || isSubject(place))) continue;
    const present = mistakes.get(place);
    // A place has one mistakes deck. If the present one is still on the device, the deck from the
    // backup becomes an ordinary deck of that subject; if it is gone, the new one takes over.
    if (present === undefined || !device.deckIds.has(present)) mistakes.set(place, deckId);
    else if (place !== FREE_SCOPE) links.set(deckId, place);
    claimed.add(deckId);
  }
  for (const [deckId, place] of Object.entries(backup.links)) {
    if (!mayMove(deckId) || place === FREE_SCOPE || !isSubject(place)) continue;
    links.set(deckId, place);
    claimed.add(deckId);
  }

  const removed = new Set(local.removed);
  // What was removed on the device is not added again by the backup.
  const added = [...new Set([...local.added, ...backup.added.filter((id) => !removed.has(id))])];
  // The backup can't archive a place that is in use here, nor a custom subject that is missing
  // from the merged list.
  const archived = Object.entries(backup.archived).filter(
    ([place]) => !device.activePlaces.has(place) && !(isCustomSubjectId(place) && !customIds.has(place)),
  );
  return {
    version: 1,
    custom,
    links: Object.fromEntries(links),
    added: added.slice(0, MAX_SUBJECTS),
    removed: local.removed,
    mistakes: Object.fromEntries(mistakes),
    archived: { ...Object.fromEntries(archived), ...local.archived },
    after: { ...backup.after, ...local.after },
    ...((local.linkHint || backup.linkHint) && { linkHint: true as const }),
  };
}
