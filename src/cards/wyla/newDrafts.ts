/*
 * Builds draft records from what the companion wrote; storing and showing them is left to the
 * callers. One path takes a single draft from a command, the other a whole answer in batches. Both
 * first settle where the drafts belong. A draft then carries either the id of an existing deck or
 * a title for a deck that approval will find or make.
 */
import { CARD_LIMITS, type CardContentInput, cleanText } from "@/cards/content/cardContent";
import { cardChapterId, deckChapters, matchingChapterId, validChapterId } from "@/cards/content/chapters";
import type { CardDraft, CardSource } from "@/cards/content/types";
import {
  type GeneratedBatch,
  type GeneratedCard,
  type GenerationOrigin,
  MAX_BATCH_TITLE,
} from "@/cards/drafts/generatedBatches";
import type { StoreCore } from "@/cards/store/storeCore";
import { randomId } from "@/core/hash";
import { drafts as texts } from "@/core/texts/cards/drafts";
import { requireContent } from "./draftChanges";

export interface DraftFields extends CardContentInput {
  wylaNote: string;
  batchTitle: string;
  /** A card to replace, a chapter or a deck. */
  targetId: string | null;
  /**
   * Null means the version that the replaced card has now.
   */
  baseVersion: number | null;
}

export interface DraftPlacement {
  deckId: string | null;
  chapterId: string | null;
  newDeckTitle: string;
  /**
   * When this card still exists, its own deck and chapter win over those named here.
   */
  replaces: { cardId: string; version: number } | null;
}

/**
 * Makes text fit for use in an id: "plan:2" becomes "plan-2". Longer results are cut at 100
 * characters.
 */
export const safeId = (text: string) => text.replace(/[^A-Za-z0-9_-]/g, "-").slice(0, 100);

/** One that a command wrote. Its operation id is that of the plan, a colon, and its place in it. */
export function commandedDraft(core: StoreCore, operationId: string, fields: DraftFields): CardDraft {
  const { kind, front, back, hint } = requireContent(fields);
  const { targetId } = fields;
  const { decks } = core.state.get();
  const card = targetId ? core.findCard(targetId) : null;
  // The one target id may name a card, a chapter or a deck. Chapters are searched only when no
  // card has the id.
  const chapterDeck = card
    ? null
    : decks.find((deck) => deckChapters(deck).some(({ id }) => id === targetId));
  const deck = targetId
    ? (core.findDeck(targetId) ?? chapterDeck ?? (card && core.findDeck(card.deckId)))
    : null;
  // No target is fine and leads to a deck by title. A target that can't be found fails, so the
  // draft doesn't quietly land in another deck.
  if (targetId && !deck) throw new Error("missing_target");
  const batchTitle = cleanText(fields.batchTitle, MAX_BATCH_TITLE) || texts.defaultBatch;
  // "p7:3" gives the plan "p7" and the sort order 3, so drafts of one plan with the same batch
  // title share a batch and keep their order. Without a colon, or with no number after it, the
  // order is 0.
  const colon = operationId.lastIndexOf(":");
  const plan = colon < 0 ? operationId : operationId.slice(0, colon);
  return {
    id: `dr-${safeId(operationId)}`,
    batchId: `b-${safeId(plan)}-${safeId(batchTitle).slice(0, 40)}`,
    batchTitle,
    deckId: deck?.id ?? null,
    newDeckTitle: deck ? null : batchTitle,
    chapterId: card ? cardChapterId(card, deck) : chapterDeck ? targetId : null,
    kind,
    front,
    back,
    hint,
    wylaNote: cleanText(fields.wylaNote, CARD_LIMITS.wylaNote),
    replacesCardId: card?.id ?? null,
    baseVersion: card ? (fields.baseVersion ?? card.version) : null,
    operationId,
    createdAt: core.now(),
    sortOrder: colon < 0 ? 0 : Number(operationId.slice(colon + 1)) || 0,
    source: null,
  };
}

export function generatedDrafts(
  core: StoreCore,
  requestId: string,
  batches: readonly GeneratedBatch[],
  { replaces, ...placement }: DraftPlacement,
  origin: GenerationOrigin | null,
): CardDraft[] {
  // If the card has been deleted meanwhile, the drafts count as new ones and go to the deck of the
  // placement.
  const replaced = replaces && core.findCard(replaces.cardId);
  const deckId = replaced?.deckId ?? placement.deckId;
  const deck = deckId ? core.findDeck(deckId) : null;
  const createdAt = core.now();

  // The replaced card's chapter comes first, then the chosen one if it is valid in this deck, then
  // one that matches the batch title.
  function chapterOf({ title }: GeneratedBatch): string | null {
    if (!deck) return null;
    if (replaced) return cardChapterId(replaced, deck);
    return validChapterId(deck, placement.chapterId) ?? matchingChapterId(deck, title);
  }

  // All share one `createdAt`, so `sortOrder` decides: the card at index 3 of batch 2 gets 203.
  // Batches stay apart as long as none has more than 100 cards. The ids are random, so a repeated
  // request is recognised by its operation id, not by its drafts.
  return batches.flatMap((batch, batchIndex) =>
    batch.cards.map((card, index) => ({
      id: `dr-${randomId()}`,
      batchId: `b-${safeId(requestId)}-${batchIndex}`,
      batchTitle: batch.title || texts.defaultBatch,
      deckId: deck?.id ?? null,
      newDeckTitle: deck ? null : cleanText(placement.newDeckTitle, CARD_LIMITS.title) || texts.defaultBatch,
      chapterId: chapterOf(batch),
      kind: card.kind,
      front: card.front,
      back: card.back,
      hint: card.hint ?? "",
      wylaNote: card.wylaNote ?? "",
      replacesCardId: replaced?.id ?? null,
      baseVersion: replaced ? replaces.version : null,
      operationId: `generate:${requestId}`,
      createdAt,
      sortOrder: batchIndex * 100 + index,
      source: sourceOf(card, origin) ?? replaced?.source ?? null,
    })),
  );
}

/**
 * A page counts only for a PDF and a time only for a video. The comparison is with null, so second
 * 0 is a valid place. Null lets the caller fall back to the replaced card's source.
 */
function sourceOf(
  { sourcePage, sourceSeconds }: GeneratedCard,
  origin: GenerationOrigin | null,
): CardSource | null {
  if (origin?.kind === "pdf" && sourcePage !== null) return { ...origin, page: sourcePage };
  return origin?.kind === "youtube" && sourceSeconds !== null ? { ...origin, seconds: sourceSeconds } : null;
}
