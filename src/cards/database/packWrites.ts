/*
 * Applies a worked-out set of pack changes to one deck in a single transaction: the deck, then new
 * cards, then updates, then pronunciations. Updates are guarded by the version each card had when
 * the changes were computed.
 */
import type { Card, Deck } from "@/cards/content/types";
import { withCardImageFiles } from "@/cards/images/cardImages";
import { getDatabase } from "./cardsDatabase";
import { imageValue } from "./rows";
import { type CardPronunciation, insertCards, writeDeck, writePackAudio } from "./rowWrites";

interface PackChanges {
  deck: Deck;
  inserts: readonly Card[];
  /**
   * `expectedVersion` is what the row must still hold; `card.version` is what it gets.
   */
  updates: readonly { card: Card; expectedVersion: number }[];
  audio?: readonly CardPronunciation[];
}

/** A card that was edited since the changes were worked out stays as it is. */
export function applyPackSync(changes: PackChanges): Promise<void> {
  return withCardImageFiles(async () =>
    (await getDatabase()).transaction(async (runner) => {
      await writeDeck(runner, changes.deck);
      await insertCards(runner, changes.inserts);
      for (const { card, expectedVersion } of changes.updates) {
        // A skipped update is not reported. Deck, note, source and own chapter of the card are not
        // touched, while a card without `pack` gets NULL in all four pack columns listed here.
        await runner.run(
          `UPDATE cards SET kind = ?, front = ?, back = ?, hint = ?, version = ?, updated_at = ?,
              pack_chapter_id = ?, pack_free = ?, pack_retired = ?, pack_synced_version = ?,
              front_image = ?, back_image = ?
            WHERE id = ? AND version = ?`,
          [
            card.kind,
            card.front,
            card.back,
            card.hint,
            card.version,
            card.updatedAt,
            card.pack?.chapterId ?? null,
            card.pack ? Number(card.pack.free) : null,
            card.pack ? Number(card.pack.retired) : null,
            card.pack?.syncedVersion ?? null,
            imageValue(card.frontImage),
            imageValue(card.backImage),
            card.id,
            expectedVersion,
          ],
        );
      }
      // Pronunciations are set even for cards whose update was skipped above; without a list
      // nothing changes.
      await writePackAudio(runner, changes.audio ?? []);
    }),
  );
}
