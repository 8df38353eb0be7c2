import type { Card, CardAudio, CardSchedule, Deck } from "@/cards/content/types";
import type { SqlRunner, SqlValue } from "@/platform/sql";
import { audioValue, cardValues, deckValues, scheduleValues } from "./rows";

// The steps that transactions are made of; each takes the runner of its transaction.

/** Cards in one insert statement: with 21 values each, as many as every build of SQLite binds. */
export const CARD_INSERT_CHUNK = 40;
const ID_CHUNK = 500;

export interface CardPronunciation {
  cardId: string;
  front: CardAudio | null;
  back: CardAudio | null;
}

function inChunks<T>(list: readonly T[], size: number): T[][] {
  const chunks: T[][] = [];
  for (let at = 0; at < list.length; at += size) chunks.push(list.slice(at, at + size));
  return chunks;
}

/** "(?, ?), (?, ?)" for two rows of two values. */
export function placeholders(rows: readonly (readonly SqlValue[])[]): string {
  return rows.map((row) => `(${row.map(() => "?").join(", ")})`).join(", ");
}

async function insertRows(
  runner: SqlRunner,
  table: string,
  rows: readonly SqlValue[][],
  onConflict = "",
): Promise<void> {
  for (const chunk of inChunks(rows, CARD_INSERT_CHUNK)) {
    await runner.run(`INSERT INTO ${table} VALUES ${placeholders(chunk)} ${onConflict}`, chunk.flat());
  }
}

/** Fails when a card's id exists. */
export function insertCards(runner: SqlRunner, cards: readonly Card[]): Promise<void> {
  return insertRows(runner, "cards", cards.map(cardValues));
}

/**
 * Writes the card's texts and the given columns. False, with nothing written, when the card is gone or
 * no longer at the expected version.
 */
export async function updateCardTexts(
  runner: SqlRunner,
  card: Card,
  expectedVersion: number,
  others: readonly (readonly [column: string, value: SqlValue])[],
): Promise<boolean> {
  const { kind, front, back, hint, wylaNote, version, updatedAt } = card;
  const { changes } = await runner.run(
    `UPDATE cards SET kind = ?, front = ?, back = ?, hint = ?, wyla_note = ?, version = ?, updated_at = ?,
        ${others.map(([column]) => `${column} = ?`).join(", ")}
      WHERE id = ? AND version = ?`,
    [
      kind,
      front,
      back,
      hint,
      wylaNote,
      version,
      updatedAt,
      ...others.map(([, value]) => value),
      card.id,
      expectedVersion,
    ],
  );
  return changes > 0;
}

/** A deck that exists keeps the time of its creation. */
export async function writeDeck(runner: SqlRunner, deck: Deck): Promise<void> {
  const values = deckValues(deck);
  await runner.run(
    `INSERT INTO decks VALUES ${placeholders([values])}
      ON CONFLICT(id) DO UPDATE SET title = excluded.title, exam_date = excluded.exam_date,
        source = excluded.source, sort_order = excluded.sort_order, updated_at = excluded.updated_at,
        pack_id = excluded.pack_id, pack_revision = excluded.pack_revision,
        pack_complete = excluded.pack_complete, pack_chapters = excluded.pack_chapters,
        chapters = excluded.chapters`,
    values,
  );
}

export async function writeSchedule(runner: SqlRunner, schedule: CardSchedule): Promise<void> {
  const values = scheduleValues(schedule);
  await runner.run(
    `INSERT INTO schedules VALUES ${placeholders([values])}
      ON CONFLICT(card_id) DO UPDATE SET state = excluded.state, due = excluded.due,
        stability = excluded.stability, difficulty = excluded.difficulty, reps = excluded.reps,
        lapses = excluded.lapses, last_review = excluded.last_review`,
    values,
  );
}

/** Leaves the schedules that exist. */
export function addSchedules(runner: SqlRunner, schedules: readonly CardSchedule[]): Promise<void> {
  return insertRows(runner, "schedules", schedules.map(scheduleValues), "ON CONFLICT(card_id) DO NOTHING");
}

/** Sets each card's pronunciations; a card without any loses its row. */
export async function writePackAudio(runner: SqlRunner, list: readonly CardPronunciation[]): Promise<void> {
  const latest = [...new Map(list.map((entry) => [entry.cardId, entry])).values()];
  const silent = latest.filter((entry) => !entry.front && !entry.back).map((entry) => entry.cardId);
  await forIds(silent, (marks, ids) => runner.run(`DELETE FROM pack_audio WHERE card_id IN (${marks})`, ids));
  await insertRows(
    runner,
    "pack_audio",
    latest
      .filter((entry) => entry.front || entry.back)
      .map((entry) => [entry.cardId, audioValue(entry.front), audioValue(entry.back)]),
    "ON CONFLICT(card_id) DO UPDATE SET front = excluded.front, back = excluded.back",
  );
}

/** Runs a statement over a list of ids of any length. */
export async function forIds(
  ids: readonly string[],
  run: (marks: string, ids: string[]) => Promise<unknown>,
): Promise<void> {
  for (const chunk of inChunks(ids, ID_CHUNK)) await run(chunk.map(() => "?").join(", "), chunk);
}
