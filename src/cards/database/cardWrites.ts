import type { Card, CardSchedule, Deck } from "@/cards/content/types";
import { collectCardImages, withCardImageFiles } from "@/cards/images/cardImages";
import type { SqlRunner } from "@/platform/sql";
import { getDatabase } from "./cardsDatabase";
import { referencedCardImageIds } from "./readCards";
import { imageValue } from "./rows";
import { addSchedules, insertCards, updateCardTexts, writeDeck, writePackAudio } from "./rowWrites";

export function insertDeckWithCards(deck: Deck | null, cards: readonly Card[]): Promise<void> {
  return withCardImageFiles(async () =>
    (await getDatabase()).transaction(async (runner) => {
      if (deck) await writeDeck(runner, deck);
      await insertCards(runner, cards);
    }),
  );
}

/** False, with nothing written, when the card is gone or no longer at the expected version. */
export function updateCardContent(card: Card, expectedVersion: number): Promise<boolean> {
  return withCardImageFiles(async () => writeCardContent(await getDatabase(), card, expectedVersion));
}

/** The same, as a step of a transaction. */
export function writeCardContent(runner: SqlRunner, card: Card, expectedVersion: number): Promise<boolean> {
  return updateCardTexts(runner, card, expectedVersion, [
    ["front_image", imageValue(card.frontImage)],
    ["back_image", imageValue(card.backImage)],
  ]);
}

export function deleteCard(id: string): Promise<void> {
  return withCardImageFiles(async () => {
    await (await getDatabase()).run("DELETE FROM cards WHERE id = ?", [id]);
  });
}

/** The note is no content: the card's version stays. */
export async function updateWylaNote(
  cardId: string,
  note: string,
  time: number,
  runner?: SqlRunner,
): Promise<void> {
  const database = runner ?? (await getDatabase());
  await database.run("UPDATE cards SET wyla_note = ?, updated_at = ? WHERE id = ?", [note, time, cardId]);
}

/** Adds the records whose ids are new, leaves all others, and counts the added cards. */
export function mergeCardsRecords(records: {
  decks: readonly Deck[];
  cards: readonly Card[];
  schedules: readonly CardSchedule[];
}): Promise<number> {
  return withCardImageFiles(async () =>
    (await getDatabase()).transaction(async (runner) => {
      const knownDecks = await readIds("SELECT id FROM decks");
      for (const deck of withNewIds(records.decks, knownDecks)) await writeDeck(runner, deck);
      const cards = withNewIds(records.cards, await readIds("SELECT id FROM cards"));
      await insertCards(runner, cards);
      await writePackAudio(
        runner,
        cards
          .filter((card) => card.frontAudio || card.backAudio)
          .map(({ id, frontAudio = null, backAudio = null }) => ({
            cardId: id,
            front: frontAudio,
            back: backAudio,
          })),
      );
      await addSchedules(runner, records.schedules);
      return cards.length;

      async function readIds(sql: string): Promise<Set<string>> {
        return new Set((await runner.all<{ id: string }>(sql)).map((row) => row.id));
      }
    }),
  );
}

/** The first record of each id that is not known yet. */
function withNewIds<T extends { id: string }>(records: readonly T[], known: Set<string>): T[] {
  return records.filter(({ id }) => !known.has(id) && known.add(id));
}

/** Deletes the picture files that no card uses any more; never fails. */
export function cleanupCardImages(): Promise<void> {
  return collectCardImages(() => referencedCardImageIds());
}
