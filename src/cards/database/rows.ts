/*
 * Translates between table rows and the objects of the app, without touching the database itself.
 * The row types describe what queries return, the map functions turn it into objects, and the
 * values functions produce the parameters for writing. Cards and schedules travel as plain arrays,
 * so their column lists, tuple types and values functions must keep the same order. Nested values
 * such as chapters, images and audio are stored as JSON text and checked again on reading.
 */
import { CARD_LIMITS } from "@/cards/content/cardContent";
import { isCardDayKey } from "@/cards/content/cardDays";
import { parseCardAudio, parseCardImage } from "@/cards/content/cardMedia";
import { parseCardSource, sourceColumns } from "@/cards/content/cardSource";
import { isValidChapterId } from "@/cards/content/chapters";
import {
  type Card,
  type CardAudio,
  type CardDraft,
  type CardImage,
  type CardKind,
  type CardSchedule,
  type CardSuggestion,
  type Deck,
  DECK_SOURCES,
  type DeckChapter,
  type DeckPack,
  type PackChapter,
  type ScheduleState,
} from "@/cards/content/types";
import { asArray, asFields, asOneOf, asString, parseJson } from "@/core/parse";
import type { SqlValue } from "@/platform/sql";

// What can't be used in a row reads as absent: one damaged value must not hide all cards.

export interface DeckRow {
  id: string;
  title: string;
  /**
   * A day such as "2030-01-01"; one that doesn't exist, such as "2030-02-30", reads as null.
   */
  exam_date: string | null;
  source: string;
  sort_order: number;
  created_at: number;
  updated_at: number;
  pack_id: string | null;
  pack_revision: string | null;
  /**
   * 1 is true; 0 and NULL both read as false.
   */
  pack_complete: number | null;
  /**
   * JSON list of chapters with `id`, `title` and `free`.
   */
  pack_chapters: string | null;
  /**
   * JSON list of `id` and `title`, or NULL for a deck without chapters.
   */
  chapters: string | null;
}

/** The values of a card as `cardValues` gives them; those of `CARD_EXTRA_COLUMNS` may be left out together. */
export type CardRow = [
  id: string,
  deckId: string,
  kind: string,
  front: string,
  back: string,
  hint: string,
  wylaNote: string,
  version: number,
  createdAt: number,
  updatedAt: number,
  sourceKind?: string | null,
  sourceRef?: string | null,
  sourcePosition?: number | null,
  packCardId?: string | null,
  packChapterId?: string | null,
  packFree?: number | null,
  packRetired?: number | null,
  packSyncedVersion?: number | null,
  chapterId?: string | null,
  frontImage?: string | null,
  backImage?: string | null,
];

/**
 * `front` and `back` hold JSON with `id` and `format`, or NULL for a silent side.
 */
export interface AudioRow {
  card_id: string;
  front: string | null;
  back: string | null;
}

/** In the order of `SCHEDULE_COLUMNS`, as `scheduleValues` gives them. */
export type ScheduleRow = [
  cardId: string,
  state: string,
  due: number,
  stability: number,
  difficulty: number,
  reps: number,
  lapses: number,
  lastReview: number | null,
];

export interface DraftRow {
  id: string;
  batch_id: string;
  batch_title: string;
  deck_id: string | null;
  new_deck_title: string | null;
  kind: string;
  front: string;
  back: string;
  hint: string;
  wyla_note: string;
  replaces_card_id: string | null;
  /**
   * The version of the replaced card that the draft builds on; `detachDrafts` clears both
   * together.
   */
  base_version: number | null;
  operation_id: string | null;
  created_at: number;
  sort_order: number;
  source_kind: string | null;
  source_ref: string | null;
  source_position: number | null;
  chapter_id: string | null;
}

export interface SuggestionRow {
  id: string;
  card_id: string;
  base_version: number;
  kind: string;
  front: string;
  back: string;
  hint: string;
  operation_id: string | null;
  created_at: number;
}

/**
 * Only the values that can be checked fall back, each on its own; an unknown source becomes
 * "user".
 */
export function mapDeckRow(row: DeckRow): Deck {
  return {
    id: row.id,
    title: row.title,
    examDate: isCardDayKey(row.exam_date) ? row.exam_date : null,
    source: asOneOf(row.source, DECK_SOURCES) ?? "user",
    sortOrder: row.sort_order,
    createdAt: row.created_at,
    updatedAt: row.updated_at,
    pack: readDeckPack(row),
    chapters: readChapters(row.chapters),
  };
}

/**
 * All or nothing: a deck whose pack can't be read in full becomes a deck without a pack.
 */
function readDeckPack(row: DeckRow): DeckPack | null {
  if (!row.pack_id || !row.pack_revision || !row.pack_chapters) return null;
  const chapters = asArray(parseJson(row.pack_chapters))?.map(readPackChapter);
  // Also true when the text was no list, as `chapters` is then undefined. An empty list passes and
  // gives a pack without chapters.
  if (!chapters?.every((chapter) => chapter !== null)) return null;
  return { id: row.pack_id, revision: row.pack_revision, complete: row.pack_complete === 1, chapters };
}

/**
 * A value that is no object yields no fields, fails the type checks and so gives null.
 */
function readPackChapter(value: unknown): PackChapter | null {
  const { id, title, free } = asFields(value) ?? {};
  return typeof id === "string" && typeof title === "string" && typeof free === "boolean"
    ? { id, title, free }
    : null;
}

/**
 * Unlike pack chapters, damaged entries are dropped one by one. The limit is applied afterwards,
 * so they don't use up places of good ones.
 */
function readChapters(text: string | null): DeckChapter[] {
  if (!text) return [];
  return (asArray(parseJson(text)) ?? [])
    .flatMap((value) => {
      const fields = asFields(value);
      const title = asString(fields?.title);
      return title?.trim() && isValidChapterId(fields?.id) ? { id: fields.id, title } : [];
    })
    .slice(0, CARD_LIMITS.chaptersPerDeck);
}

/**
 * The first ten places of `CardRow`, in its order: `readAllCards` builds JSON arrays from this
 * list, and `mapCardRow` reads them by position alone.
 */
export const CARD_COLUMNS =
  "id, deck_id, kind, front, back, hint, wyla_note, version, created_at, updated_at";
/** Most cards that a user writes have none of these. */
export const CARD_EXTRA_COLUMNS =
  "source_kind, source_ref, source_position, pack_card_id, pack_chapter_id, pack_free, pack_retired, " +
  "pack_synced_version, chapter_id, front_image, back_image";

/** `sound` is the card's row of `pack_audio`. */
export function mapCardRow(
  [
    id,
    deckId,
    kind,
    front,
    back,
    hint,
    wylaNote,
    version,
    createdAt,
    updatedAt,
    sourceKind = null,
    sourceRef = null,
    sourcePosition = null,
    packCardId = null,
    packChapterId = null,
    packFree = null,
    packRetired = null,
    packSyncedVersion = null,
    chapterId = null,
    frontImage = null,
    backImage = null,
  ]: CardRow,
  sound?: AudioRow,
): Card {
  // Needs both ids and a whole number as version; 0 is valid, which is why it isn't tested for
  // truth. A row of only ten values has null in all of these and is no pack card.
  const isPackCard = packCardId && packChapterId && Number.isInteger(packSyncedVersion);
  const card: Card = {
    id,
    deckId,
    kind: readKind(kind),
    front,
    back,
    hint,
    wylaNote,
    version,
    createdAt,
    updatedAt,
    source: sourceKind === null ? null : parseCardSource(sourceKind, sourceRef, sourcePosition),
    pack: isPackCard
      ? {
          cardId: packCardId,
          chapterId: packChapterId,
          free: packFree === 1,
          retired: packRetired === 1,
          syncedVersion: packSyncedVersion!,
        }
      : null,
    chapterId,
    frontImage: readImage(frontImage),
    backImage: readImage(backImage),
  };
  const frontAudio = readAudio(sound?.front);
  const backAudio = readAudio(sound?.back);
  // The keys are left out for silent sides, so that a card read back equals one that never had
  // them.
  if (frontAudio) card.frontAudio = frontAudio;
  if (backAudio) card.backAudio = backAudio;
  return card;
}

/**
 * Only the exact text "cloze" counts; "CLOZE" reads as "basic".
 */
function readKind(text: string): CardKind {
  return text === "cloze" ? "cloze" : "basic";
}

/**
 * NULL and empty text skip the parsing; a broken text such as "{" gives null as well.
 */
export function readImage(text: string | null): CardImage | null {
  return text ? parseCardImage(parseJson(text)) : null;
}

export function readAudio(text: string | null | undefined): CardAudio | null {
  return text ? parseCardAudio(parseJson(text)) : null;
}

/**
 * The order is also that of the table, since `writeSchedule` inserts the same values without
 * naming columns.
 */
export const SCHEDULE_COLUMNS = "card_id, state, due, stability, difficulty, reps, lapses, last_review";

export function mapScheduleRow([
  cardId,
  stored,
  due,
  stability,
  difficulty,
  reps,
  lapses,
  lastReview,
]: ScheduleRow): CardSchedule {
  // "new" is missing from the list because it is the fallback anyway. A stored "lost" becomes
  // "new" too, while its numbers are passed on unchanged.
  const state: ScheduleState = asOneOf(stored, ["learning", "review", "relearning"] as const) ?? "new";
  return { cardId, state, due, stability, difficulty, reps, lapses, lastReview };
}

/**
 * Texts and ids are taken as stored; just the kind and the source are checked.
 */
export function mapDraftRow(row: DraftRow): CardDraft {
  return {
    id: row.id,
    batchId: row.batch_id,
    batchTitle: row.batch_title,
    deckId: row.deck_id,
    newDeckTitle: row.new_deck_title,
    chapterId: row.chapter_id,
    kind: readKind(row.kind),
    front: row.front,
    back: row.back,
    hint: row.hint,
    wylaNote: row.wyla_note,
    replacesCardId: row.replaces_card_id,
    baseVersion: row.base_version,
    operationId: row.operation_id,
    createdAt: row.created_at,
    sortOrder: row.sort_order,
    source: parseCardSource(row.source_kind, row.source_ref, row.source_position),
  };
}

export function mapSuggestionRow(row: SuggestionRow): CardSuggestion {
  return {
    id: row.id,
    cardId: row.card_id,
    baseVersion: row.base_version,
    kind: readKind(row.kind),
    front: row.front,
    back: row.back,
    hint: row.hint,
    operationId: row.operation_id,
    createdAt: row.created_at,
  };
}

/** In the order of the table's columns, as all the values below. */
export function deckValues(deck: Deck): SqlValue[] {
  // A deck without `chapters` is written like one with an empty list: as NULL.
  const { pack, chapters = [] } = deck;
  // There are twelve values with or without a pack: four nulls fill its places, or the chapters
  // would slide into `pack_id`.
  return [
    deck.id,
    deck.title,
    deck.examDate,
    deck.source,
    deck.sortOrder,
    deck.createdAt,
    deck.updatedAt,
    ...(pack
      ? [pack.id, pack.revision, Number(pack.complete), JSON.stringify(pack.chapters)]
      : [null, null, null, null]),
    chapters.length > 0 ? JSON.stringify(chapters.map(({ id, title }) => ({ id, title }))) : null,
  ];
}

/**
 * The count is 21 in every case: ten basic values, three of the source, five of the pack, and the
 * chapter and two images. `CARD_INSERT_CHUNK` relies on it, and 40 cards make 840 parameters.
 */
export function cardValues(card: Card): SqlValue[] {
  const { pack } = card;
  return [
    card.id,
    card.deckId,
    card.kind,
    card.front,
    card.back,
    card.hint,
    card.wylaNote,
    card.version,
    card.createdAt,
    card.updatedAt,
    ...sourceColumns(card.source),
    ...(pack
      ? [pack.cardId, pack.chapterId, Number(pack.free), Number(pack.retired), pack.syncedVersion]
      : [null, null, null, null, null]),
    card.chapterId ?? null,
    imageValue(card.frontImage),
    imageValue(card.backImage),
  ];
}

export function imageValue(image: CardImage | null | undefined): string | null {
  if (!image) return null;
  const { id, width, height, alt, credit, pack } = image;
  // Fields are picked by name, so extra ones aren't stored. Undefined ones vanish from the JSON:
  // an image without `alt`, `credit` and `pack` keeps just id, width and height.
  return JSON.stringify({ id, width, height, alt, credit, pack });
}

/**
 * NULL stands for a silent side; `writePackAudio` removes the row when both sides are silent.
 */
export function audioValue(audio: CardAudio | null | undefined): string | null {
  return audio ? JSON.stringify({ id: audio.id, format: audio.format }) : null;
}

export function scheduleValues(schedule: CardSchedule): SqlValue[] {
  return [
    schedule.cardId,
    schedule.state,
    schedule.due,
    schedule.stability,
    schedule.difficulty,
    schedule.reps,
    schedule.lapses,
    schedule.lastReview,
  ];
}

/**
 * Drafts are inserted with named columns, so the table's own order doesn't matter here. This list,
 * the 19 placeholders and `draftValues` must change together.
 */
export const DRAFT_COLUMNS =
  "(id, batch_id, batch_title, deck_id, new_deck_title, kind, front, back, hint, wyla_note, " +
  "replaces_card_id, base_version, operation_id, created_at, sort_order, source_kind, source_ref, " +
  "source_position, chapter_id)";
export const DRAFT_PLACEHOLDERS = "(?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)";

/**
 * `sourceColumns` fills three places, just before the chapter, which brings the 16 other values to
 * 19.
 */
export function draftValues(draft: CardDraft): SqlValue[] {
  return [
    draft.id,
    draft.batchId,
    draft.batchTitle,
    draft.deckId,
    draft.newDeckTitle,
    draft.kind,
    draft.front,
    draft.back,
    draft.hint,
    draft.wylaNote,
    draft.replacesCardId,
    draft.baseVersion,
    draft.operationId,
    draft.createdAt,
    draft.sortOrder,
    ...sourceColumns(draft.source),
    draft.chapterId,
  ];
}
