/*
 * Saves, deletes and merges decks, and moves cards and drafts between chapters. Changes that touch
 * several tables run in one transaction, so a deck never lists chapters without its cards having
 * moved along. Chapter moves and merges share one helper, which groups the moves by their chapter.
 */
import type { ChapterMove, DeckMergePlan } from "@/cards/content/deckMerge";
import type { Deck } from "@/cards/content/types";
import { withCardImageFiles } from "@/cards/images/cardImages";
import type { SqlRunner } from "@/platform/sql";
import { getDatabase } from "./cardsDatabase";
import { forIds, writeDeck } from "./rowWrites";

/**
 * A null `deck` leaves the deck's row as it is and only moves the members.
 */
export interface ChapterChange {
  deck: Deck | null;
  cards: readonly ChapterMove[];
  drafts?: readonly ChapterMove[];
}

export async function saveDeck(deck: Deck): Promise<void> {
  await writeDeck(await getDatabase(), deck);
}

/** Deletes its cards too; drafts that were meant for it stay. */
export function deleteDeck(id: string): Promise<void> {
  // One statement is enough, because the foreign key on cards cascades; the deck id of a draft has
  // no such key.
  return withCardImageFiles(async () => {
    await (await getDatabase()).run("DELETE FROM decks WHERE id = ?", [id]);
  });
}

export async function applyChapterChange(change: ChapterChange): Promise<void> {
  const database = await getDatabase();
  await database.transaction(async (runner) => {
    if (change.deck) await writeDeck(runner, change.deck);
    await moveToChapters(runner, "cards", change.cards);
    await moveToChapters(runner, "drafts", change.drafts ?? []);
  });
}

export async function mergeDeckInto(merge: DeckMergePlan & { sourceId: string }): Promise<void> {
  const { deck, sourceId } = merge;
  const database = await getDatabase();
  await database.transaction(async (runner) => {
    await writeDeck(runner, deck);
    // The plan's fields bear the names of the tables, so `merge[table]` picks the matching moves.
    for (const table of ["cards", "drafts"] as const) {
      await moveToChapters(runner, table, merge[table], deck.id);
      // What reached the old deck since the plan was made must not go down with it.
      await runner.run(`UPDATE ${table} SET deck_id = ?, chapter_id = NULL WHERE deck_id = ?`, [
        deck.id,
        sourceId,
      ]);
    }
    // Has to come last: the cascade would delete every card that still pointed to the old deck.
    await runner.run("DELETE FROM decks WHERE id = ?", [sourceId]);
  });
}

/** One statement for all that go to the same chapter; without a deck they stay in theirs. */
async function moveToChapters(
  runner: SqlRunner,
  table: "cards" | "drafts",
  moves: readonly ChapterMove[],
  deckId: string | null = null,
): Promise<void> {
  // Moves of 1 to A, 2 to B and 3 to A take two rounds: 1 and 3, then 2. Null counts as a chapter
  // of its own and clears the column.
  for (const chapterId of new Set(moves.map((move) => move.chapterId))) {
    await forIds(
      moves.filter((move) => move.chapterId === chapterId).map((move) => move.id),
      (marks, ids) =>
        runner.run(
          `UPDATE ${table} SET deck_id = COALESCE(?, deck_id), chapter_id = ? WHERE id IN (${marks})`,
          [deckId, chapterId, ...ids],
        ),
    );
  }
}
