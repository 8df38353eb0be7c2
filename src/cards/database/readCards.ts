import { cardImageIds, type ImageFilter } from "../content/cardMedia";
import type { CardAudio, CardsData, StudyActivity } from "../content/types";
import { getDatabase } from "./cardsDatabase";
import {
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
  type ScheduleRow,
  type SuggestionRow,
} from "./rows";

export async function loadCardsData(): Promise<CardsData> {
  const database = await getDatabase();
  const [decks, cards, schedules, drafts, suggestions] = await Promise.all([
    database.all<DeckRow>("SELECT * FROM decks ORDER BY sort_order, created_at, id"),
    database.all<CardRow>(
      `SELECT cards.*, pack_audio.front AS audio_front, pack_audio.back AS audio_back
        FROM cards LEFT JOIN pack_audio ON pack_audio.card_id = cards.id
        ORDER BY cards.created_at, cards.id`,
    ),
    database.all<ScheduleRow>("SELECT * FROM schedules"),
    database.all<DraftRow>("SELECT * FROM drafts ORDER BY created_at, sort_order, id"),
    database.all<SuggestionRow>("SELECT * FROM suggestions ORDER BY created_at"),
  ]);
  return {
    decks: decks.map(mapDeckRow),
    cards: cards.map(mapCardRow),
    schedules: new Map(schedules.map((row) => [row.card_id, mapScheduleRow(row)])),
    drafts: drafts.map(mapDraftRow),
    suggestions: suggestions.map(mapSuggestionRow),
  };
}

export async function readStudyActivity(since: number): Promise<StudyActivity> {
  const database = await getDatabase();
  const rows = await database.all<{ id: string; introduced: number }>(
    `SELECT card_id AS id, MAX(previous_state = 'new') AS introduced
      FROM review_log WHERE reviewed_at >= ? GROUP BY card_id`,
    [since],
  );
  return {
    introducedCardIds: rows.filter((row) => row.introduced === 1).map((row) => row.id),
    reviewedCardIds: rows.map((row) => row.id),
  };
}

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
  const rows = await database.all<Pick<CardRow, "front_image" | "back_image">>(
    `SELECT front_image, back_image FROM cards
      WHERE front_image IS NOT NULL OR back_image IS NOT NULL`,
  );
  const cards = rows.map((row) => ({
    frontImage: readImage(row.front_image),
    backImage: readImage(row.back_image),
  }));
  return cardImageIds(cards, filter);
}
