/*
 * Turns unknown values from a backup into decks, cards and schedules, or null when a check fails.
 * The three record parsers build a new object from the fields they know, so further fields in the
 * input are not carried over. An optional field has three outcomes: null when it is missing, a
 * value when it is good, and undefined when it is there but unusable, which refuses the whole
 * record. The helpers at the end check texts, ids, times and lists and answer null, undefined or
 * false instead of throwing.
 */
import { CARD_LIMITS } from "@/cards/content/cardContent";
import { isCardDayKey } from "@/cards/content/cardDays";
import { parseCardAudio, parseCardImage } from "@/cards/content/cardMedia";
import { parseCardSource } from "@/cards/content/cardSource";
import { isValidChapterId } from "@/cards/content/chapters";
import {
  type Card,
  type CardImage,
  type CardPackLink,
  type CardSchedule,
  type CardSource,
  type Deck,
  DECK_SOURCES,
  type DeckChapter,
  type DeckPack,
  type PackChapter,
} from "@/cards/content/types";
import { isPackCardId, isPackId, isRevision } from "@/cards/packs/packIds";
import { isValidSchedule } from "@/cards/scheduling/fsrs";
import { asArray, asBoolean, asFields, asInteger, asOneOf, type Fields } from "@/core/parse";

// A record is taken whole or refused: undefined stands for a refused part of one.

const ID = /^[A-Za-z0-9_-]{1,120}$/;
/**
 * A pack with more chapters is refused, and its deck with it.
 */
const MAX_PACK_CHAPTERS = 200;
const LAST_TIME = 253_402_300_799_999;

export function parseDeckRecord(value: unknown): Deck | null {
  const fields = asFields(value);
  if (!fields) return null;
  const { id, examDate } = fields;
  const title = textOf(fields.title, CARD_LIMITS.title);
  const source = asOneOf(fields.source, DECK_SOURCES);
  const sortOrder = asInteger(fields.sortOrder);
  const times = timesOf(fields);
  const pack = optional(fields.pack, parseDeckPack);
  const chapters = optional(fields.chapters, parseDeckChapters);
  // The title needs more than spaces but is kept untrimmed. The order is compared with null
  // because 0 is a usable order and would count as false.
  if (!isId(id) || !title?.trim() || !source || sortOrder === null || !times) return null;
  // Only null stands for no exam; a field that is missing is undefined and is put to the day
  // check.
  if (examDate !== null && !isCardDayKey(examDate)) return null;
  if (pack === undefined || chapters === undefined) return null;
  return { id, title, examDate, source, sortOrder, ...times, pack, chapters: chapters ?? [] };
}

function parseDeckPack(value: unknown): DeckPack | undefined {
  const fields = asFields(value);
  const complete = asBoolean(fields?.complete);
  // Optional chaining lets these checks run even when the value is not an object; the test of
  // fields below then refuses it.
  const chapters = listOf(fields?.chapters, MAX_PACK_CHAPTERS, parsePackChapter);
  if (!fields || !isPackId(fields.id) || complete === null || !chapters) return undefined;
  const { id, revision } = fields;
  return isRevision(revision) ? { id, revision, complete, chapters } : undefined;
}

/**
 * The title may be empty here, unlike that of a deck's own chapter, which needs more than spaces.
 */
function parsePackChapter(value: unknown): PackChapter | undefined {
  const fields = asFields(value);
  const title = textOf(fields?.title, CARD_LIMITS.title);
  const free = asBoolean(fields?.free);
  return isValidChapterId(fields?.id) && title !== null && free !== null
    ? { id: fields.id, title, free }
    : undefined;
}

function parseDeckChapters(value: unknown): DeckChapter[] | undefined {
  const chapters = listOf(value, CARD_LIMITS.chaptersPerDeck, (entry) => {
    const fields = asFields(entry);
    const title = textOf(fields?.title, CARD_LIMITS.title);
    return isValidChapterId(fields?.id) && title?.trim() ? { id: fields.id, title } : undefined;
  });
  // Two chapters of one id give a set of 1 against a length of 2 and refuse the list. A list that
  // has already failed compares 0 with undefined, so it ends as undefined too.
  const isEachOnce = new Set(chapters?.map((chapter) => chapter.id)).size === chapters?.length;
  return isEachOnce ? chapters : undefined;
}

export function parseCardRecord(value: unknown): Card | null {
  const fields = asFields(value);
  if (!fields) return null;
  const { id, deckId } = fields;
  const kind = asOneOf(fields.kind, ["basic", "cloze"] as const);
  const front = textOf(fields.front, CARD_LIMITS.front);
  const back = textOf(fields.back, CARD_LIMITS.back);
  const hint = textOf(fields.hint, CARD_LIMITS.hint);
  const wylaNote = textOf(fields.wylaNote, CARD_LIMITS.wylaNote);
  const version = asInteger(fields.version, 1);
  const times = timesOf(fields);
  if (!isId(id) || !isId(deckId) || !kind || version === null || !times) return null;
  if (front === null || back === null || hint === null || wylaNote === null) return null;

  const source = optional(fields.source, parseSource);
  const pack = optional(fields.pack, parsePackLink);
  const chapterId = optional(fields.chapterId, (given) => (isValidChapterId(given) ? given : undefined));
  const frontImage = optional(fields.frontImage, parseImage);
  const backImage = optional(fields.backImage, parseImage);
  if (source === undefined || pack === undefined || chapterId === undefined) return null;
  // A card needs a question, as text or as a picture. An empty front passes with a good frontImage
  // and is refused without one.
  if (frontImage === undefined || backImage === undefined || (!front.trim() && !frontImage)) return null;

  const texts = { kind, front, back, hint, wylaNote };
  const card: Card = {
    id,
    deckId,
    ...texts,
    version,
    ...times,
    source,
    pack,
    chapterId,
    frontImage,
    backImage,
  };
  // Voices are read only on a card that is linked to a pack. Unlike a faulty picture, a voice that
  // can't be used does not refuse the card: its key is just left out.
  const frontAudio = pack && parseCardAudio(fields.frontAudio);
  const backAudio = pack && parseCardAudio(fields.backAudio);
  if (frontAudio) card.frontAudio = frontAudio;
  if (backAudio) card.backAudio = backAudio;
  return card;
}

/**
 * The kind decides which fields are read: "pdf" takes label and page, and anything else takes
 * videoId and seconds. A value that is not an object becomes {}, which leaves the refusal to
 * parseCardSource.
 */
function parseSource(value: unknown): CardSource | undefined {
  const fields = asFields(value) ?? {};
  const [reference, position] =
    fields.kind === "pdf" ? [fields.label, fields.page] : [fields.videoId, fields.seconds];
  return parseCardSource(fields.kind, reference, position) ?? undefined;
}

function parsePackLink(value: unknown): CardPackLink | undefined {
  const fields = asFields(value);
  const free = asBoolean(fields?.free);
  const retired = asBoolean(fields?.retired);
  const syncedVersion = asInteger(fields?.syncedVersion, 1);
  if (!fields || free === null || retired === null || syncedVersion === null) return undefined;
  const { cardId, chapterId } = fields;
  return isPackCardId(cardId) && isValidChapterId(chapterId)
    ? { cardId, chapterId, free, retired, syncedVersion }
    : undefined;
}

/**
 * The null of a refused picture must become undefined, because the card parser takes null for a
 * picture that was not given and would accept the card without it.
 */
function parseImage(value: unknown): CardImage | undefined {
  return parseCardImage(value) ?? undefined;
}

export function parseScheduleRecord(value: unknown): CardSchedule | null {
  if (!isValidSchedule(value)) return null;
  const { cardId, state, due, stability, difficulty, reps, lapses, lastReview } = value;
  return { cardId, state, due, stability, difficulty, reps, lapses, lastReview };
}

/** A field that may be missing; undefined when it is there and can't be used. */
function optional<T>(value: unknown, parse: (value: unknown) => T | undefined): T | null | undefined {
  // Only undefined and null count as missing. Values such as 0, false or an empty text go to the
  // parser.
  return value === undefined || value === null ? null : parse(value);
}

function listOf<T>(value: unknown, most: number, parse: (value: unknown) => T | undefined): T[] | undefined {
  const list = asArray(value);
  if (!list || list.length > most) return undefined;
  // A refused entry becomes an empty array, which flatMap drops, so the lengths differ: three
  // entries with one refused give 2 against 3, and the whole list is refused. The parser must not
  // answer arrays, since flatMap would flatten them.
  const parsed = list.flatMap((entry) => parse(entry) ?? []);
  return parsed.length === list.length ? parsed : undefined;
}

function isId(value: unknown): value is string {
  return typeof value === "string" && ID.test(value);
}

/**
 * A text exactly at the limit is taken. An empty text is a valid answer too, so callers that allow
 * it must compare with null and not test for truth.
 */
function textOf(value: unknown, most: number): string | null {
  return typeof value === "string" && value.length <= most ? value : null;
}

function timesOf({ createdAt, updatedAt }: Fields): { createdAt: number; updatedAt: number } | null {
  return isTime(createdAt) && isTime(updatedAt) ? { createdAt, updatedAt } : null;
}

/**
 * Both bounds are included. NaN fails the comparisons and Infinity the upper one, so no further
 * test for finite numbers is needed; fractions pass.
 */
function isTime(value: unknown): value is number {
  return typeof value === "number" && value >= 0 && value <= LAST_TIME;
}
