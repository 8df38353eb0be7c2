/*
 * Works out, without storing anything, how a pack deck and its cards must change to match fresh
 * content. planPackSync walks the content, turning unknown cards into inserts and known ones into
 * updates through follow, then goes over the stored cards that the content no longer holds. Two
 * numbers decide who owns a card's words: while version equals syncedVersion the pack may change
 * them, otherwise they are the user's. The result is one plan with the deck, the card changes and
 * the audio changes.
 */
import { sameCardAudio, sameCardImage } from "@/cards/content/cardMedia";
import type { Card, CardAudio, Deck, DeckPack } from "@/cards/content/types";
import type { PackSummary } from "./packCatalog";
import type { PackContent, PackContentCard, PackContentChapter } from "./packContent";
import { packCardId, packDeckId } from "./packIds";

/** Pronunciations to store for a card, null for none. */
interface PackAudioChange {
  cardId: string;
  front: CardAudio | null;
  back: CardAudio | null;
}

export interface PackSyncPlan {
  deck: Deck;
  inserts: readonly Card[];
  updates: readonly { card: Card; expectedVersion: number }[];
  audio: readonly PackAudioChange[];
  added: number;
  retired: number;
}

/** Cards that left their pack stay stored, and are neither studied nor counted. */
export function isCardAvailable(card: Card): boolean {
  return card.pack?.retired !== true;
}

export function needsPackSync(deck: Deck, summary: PackSummary | null): boolean {
  if (!deck.pack) return false;
  // Without a summary there is no revision to compare, so only a deck that is still incomplete
  // needs a sync.
  return (summary !== null && summary.revision !== deck.pack.revision) || !deck.pack.complete;
}

/** Whether the user has edited the card since it last matched the pack. */
function hasOwnWords({ version, pack }: Card): boolean {
  return version !== pack?.syncedVersion;
}

/** What fresh content changes. A card that the user edited keeps its content, and stays when the pack drops it. */
export function planPackSync({
  deck: existing,
  title,
  sortOrder,
  cards,
  content,
  now,
}: {
  deck: Deck | null;
  /** For a new deck. */
  title: string;
  sortOrder: number;
  cards: readonly Card[];
  content: PackContent;
  now: number;
}): PackSyncPlan {
  const deckId = existing?.id ?? packDeckId(content.id);
  const pack: DeckPack = {
    id: content.id,
    revision: content.revision,
    complete: content.chapters.every((chapter) => chapter.cards !== null),
    chapters: content.chapters.map(({ id, title: name, free }) => ({ id, title: name, free })),
  };
  const deck: Deck = existing
    ? { ...existing, pack, updatedAt: now }
    : { id: deckId, title, examDate: null, source: "pack", sortOrder, createdAt: now, updatedAt: now, pack };

  const known = new Map<string, Card>();
  // Keyed by the pack's own card id, which is what the content carries. Cards of other decks or
  // without a pack link stay out of the plan.
  for (const card of cards) if (card.deckId === deckId && card.pack) known.set(card.pack.cardId, card);

  const inserts: Card[] = [];
  const updates: PackSyncPlan["updates"][number][] = [];
  const audio: PackAudioChange[] = [];
  const present = new Set<string>();
  let walked = 0;
  for (const chapter of content.chapters) {
    for (const given of chapter.cards ?? []) {
      walked += 1;
      present.add(given.id);
      const card = known.get(given.id);
      const front = given.frontAudio ?? null;
      const back = given.backAudio ?? null;
      // Audio is compared apart from the words, so an edited card gets new pronunciations too. The
      // entry holds both sides even when only one differs.
      if (!sameCardAudio(card?.frontAudio, front) || !sameCardAudio(card?.backAudio, back)) {
        audio.push({ cardId: card?.id ?? packCardId(given.id), front, back });
      }
      // walked counts known cards as well, so new ones get ascending times in pack order: with now
      // at 100, the third card is created at 103.
      if (!card) inserts.push(newCard(given, chapter, deckId, now + walked));
      else {
        const next = follow(card, given, chapter, now);
        if (next) updates.push({ card: next, expectedVersion: card.version });
      }
    }
  }

  const chapters = new Map(content.chapters.map((chapter) => [chapter.id, chapter]));
  let retired = 0;
  for (const [id, card] of known) {
    if (present.has(id)) continue;
    const link = card.pack!;
    const chapter = chapters.get(link.chapterId);
    // A chapter that came with null cards says nothing about them, so a card not yet retired
    // stays. A chapter that is gone gives undefined, which is not null, so its cards retire. An
    // edited card is not retired, and one that was comes back.
    const isRetired = !hasOwnWords(card) && (link.retired || chapter?.cards !== null);
    const free = chapter?.free ?? link.free;
    if (isRetired && !link.retired) retired += 1;
    if (isRetired === link.retired && free === link.free) continue;
    const next = { ...card, pack: { ...link, free, retired: isRetired } };
    updates.push({ card: next, expectedVersion: card.version });
  }
  return { deck, inserts, updates, audio, added: inserts.length, retired };
}

function contentOf({ kind, front, back, hint, frontImage, backImage }: PackContentCard | Card) {
  // A missing image becomes null, so spreading this over a stored card clears an image that the
  // pack has dropped.
  return { kind, front, back, hint, frontImage: frontImage ?? null, backImage: backImage ?? null };
}

function newCard(given: PackContentCard, chapter: PackContentChapter, deckId: string, time: number): Card {
  return {
    id: packCardId(given.id),
    deckId,
    ...contentOf(given),
    ...(given.frontAudio && { frontAudio: given.frontAudio }),
    ...(given.backAudio && { backAudio: given.backAudio }),
    wylaNote: "",
    version: 1,
    createdAt: time,
    updatedAt: time,
    pack: { cardId: given.id, chapterId: chapter.id, free: chapter.free, retired: false, syncedVersion: 1 },
  };
}

/** The stored card as the pack has it now; null when nothing about it changed. */
function follow(card: Card, given: PackContentCard, chapter: PackContentChapter, now: number): Card | null {
  const link = card.pack!;
  const isEdited = hasOwnWords(card);
  const changes = !isEdited && !hasSameContent(card, given);
  const isPlaced = link.chapterId === chapter.id && link.free === chapter.free && !link.retired;
  if (!changes && isPlaced) return null;
  // Only new content raises the version, and syncedVersion rises with it: 1 and 1 become 2 and 2,
  // which still reads as unedited. An edited card at 2 and 1 keeps both numbers, though its link
  // may change.
  const version = card.version + (changes ? 1 : 0);
  return {
    ...card,
    ...(changes && { ...contentOf(given), updatedAt: now }),
    version,
    pack: {
      cardId: link.cardId,
      chapterId: chapter.id,
      free: chapter.free,
      retired: false,
      syncedVersion: isEdited ? link.syncedVersion : version,
    },
  };
}

function hasSameContent(card: Card, given: PackContentCard): boolean {
  const a = contentOf(card);
  const b = contentOf(given);
  return (
    a.kind === b.kind &&
    a.front === b.front &&
    a.back === b.back &&
    a.hint === b.hint &&
    sameCardImage(a.frontImage, b.frontImage) &&
    sameCardImage(a.backImage, b.backImage)
  );
}
