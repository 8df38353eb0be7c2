import { endOfLocalDay, localDayKey } from "@/cards/content/cardDays";
import { cardImageIds, type ImageFilter } from "@/cards/content/cardMedia";
import type { Card, CardAudio, CardSchedule, CardsData, StudyActivity } from "@/cards/content/types";
import { DAY_MS } from "@/core/time/days";
import type { Database } from "@/platform/sql";
import { getDatabase } from "./cardsDatabase";
import {
  type AudioRow,
  CARD_COLUMNS,
  CARD_EXTRA_COLUMNS,
  type CardRow,
  type DeckRow,
  type DraftRow,
  mapCardRow,
  mapDeckRow,
  mapDraftRow,
  mapScheduleRow,
  mapSuggestionRow,
  readAudio,
  readImage,
  SCHEDULE_COLUMNS,
  type ScheduleRow,
  type SuggestionRow,
} from "./rows";

export async function loadCardsData(): Promise<CardsData> {
  const database = await getDatabase();
  const [decks, cards, schedules, drafts, suggestions] = await Promise.all([
    database.all<DeckRow>("SELECT * FROM decks ORDER BY sort_order, created_at, id"),
    readAllCards(database),
    readAllSchedules(database),
    database.all<DraftRow>("SELECT * FROM drafts ORDER BY created_at, sort_order, id"),
    database.all<SuggestionRow>("SELECT * FROM suggestions ORDER BY created_at"),
  ]);
  return {
    decks: decks.map(mapDeckRow),
    cards,
    schedules,
    drafts: drafts.map(mapDraftRow),
    suggestions: suggestions.map(mapSuggestionRow),
  };
}

/** Leaves the further values out where there are none, which saves a third of the time. */
const CARD_ROW = `
  CASE WHEN COALESCE(${CARD_EXTRA_COLUMNS}) IS NULL THEN json_array(${CARD_COLUMNS})
    ELSE json_array(${CARD_COLUMNS}, ${CARD_EXTRA_COLUMNS}) END`;

/**
 * In the order of their creation. Each deck comes as one text: that is far faster than 50,000
 * rows, of which a browser copies every single one from thread to thread.
 */
async function readAllCards(database: Database): Promise<Card[]> {
  const [decks, sounds] = await Promise.all([
    database.all<{ cards: string }>(
      `SELECT '[' || group_concat(${CARD_ROW}) || ']' AS cards FROM cards GROUP BY deck_id`,
    ),
    database.all<AudioRow>("SELECT * FROM pack_audio"),
  ]);
  const soundsOf = new Map(sounds.map((row) => [row.card_id, row]));
  const cards = decks.flatMap((deck) =>
    (JSON.parse(deck.cards) as CardRow[]).map((row) => mapCardRow(row, soundsOf.get(row[0]))),
  );
  return cards.sort((a, b) => a.createdAt - b.createdAt || (a.id < b.id ? -1 : 1));
}

/** Some devices write 15 digits of a number here: more than the memory model knows. */
async function readAllSchedules(database: Database): Promise<Map<string, CardSchedule>> {
  const row = await database.first<{ schedules: string }>(
    `SELECT json_group_array(json_array(${SCHEDULE_COLUMNS})) AS schedules FROM schedules`,
  );
  const rows = JSON.parse(row!.schedules) as ScheduleRow[];
  return new Map(rows.map((values) => [values[0], mapScheduleRow(values)]));
}

/** Elsewhere the same day lies up to 26 hours apart. */
const FLIGHT_MS = 2 * DAY_MS;

/**
 * What was studied on the local day that begins then. An entry keeps the day that the user had, wherever they
 * are by now; those of earlier versions have only their time.
 */
export async function readStudyActivity(since: number): Promise<StudyActivity> {
  const until = endOfLocalDay(since);
  const database = await getDatabase();
  const rows = await database.all<{ id: string; introduced: number }>(
    `SELECT card_id AS id, MAX(previous_state = 'new') AS introduced
      FROM review_log WHERE reviewed_at >= ? AND reviewed_at < ?
        AND COALESCE(day = ?, reviewed_at >= ? AND reviewed_at < ?) GROUP BY card_id`,
    [since - FLIGHT_MS, until + FLIGHT_MS, localDayKey(since), since, until],
  );
  return {
    introducedCardIds: rows.filter((row) => row.introduced === 1).map((row) => row.id),
    reviewedCardIds: rows.map((row) => row.id),
  };
}

/** How many cards were met for the first time since then. */
export async function countIntroducedSince(since: number): Promise<number> {
  const database = await getDatabase();
  const row = await database.first<{ count: number }>(
    `SELECT COUNT(DISTINCT card_id) AS count
      FROM review_log WHERE reviewed_at >= ? AND previous_state = 'new'`,
    [since],
  );
  return row?.count ?? 0;
}

/** Whether the user has ever kept anything here. */
export async function hasSavedCardActivity(): Promise<boolean> {
  const database = await getDatabase();
  const row = await database.first<{ found: number }>(
    `SELECT EXISTS (SELECT 1 FROM decks) OR EXISTS (SELECT 1 FROM cards)
      OR EXISTS (SELECT 1 FROM drafts) OR EXISTS (SELECT 1 FROM review_log) AS found`,
  );
  return row?.found === 1;
}

export async function referencedPackAudio(): Promise<CardAudio[]> {
  const database = await getDatabase();
  const rows = await database.all<{ front: string | null; back: string | null }>(
    "SELECT front, back FROM pack_audio",
  );
  const files = new Map<string, CardAudio>();
  for (const audio of rows.flatMap((row) => [readAudio(row.front), readAudio(row.back)])) {
    if (audio) files.set(audio.id, audio);
  }
  return [...files.values()];
}

export async function referencedCardImageIds(filter: ImageFilter = "all"): Promise<string[]> {
  const database = await getDatabase();
  const rows = await database.all<{ front_image: string | null; back_image: string | null }>(
    `SELECT front_image, back_image FROM cards
      WHERE front_image IS NOT NULL OR back_image IS NOT NULL`,
  );
  const cards = rows.map((row) => ({
    frontImage: readImage(row.front_image),
    backImage: readImage(row.back_image),
  }));
  return cardImageIds(cards, filter);
}
