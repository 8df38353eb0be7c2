/*
 * Picks the card mistakes that go into a backup and later adds those of a backup to the device's
 * record. Both ways keep only entries of cards they are told of, and neither changes the record
 * passed in.
 */
import { keepMembers } from "@/cards/content/members";
import type { Card } from "@/cards/content/types";
import type { MistakesRecord } from "@/cards/mistakes/mistakesRecord";

export const MISTAKES_BACKUP_CHARS = 2_000_000;

/** The newest mistakes of these cards, as many as the budget holds. */
export function createMistakesPart(record: MistakesRecord, cards: readonly Card[]): MistakesRecord | null {
  const cardIds = new Set(cards.map((card) => card.id));
  let budget = MISTAKES_BACKUP_CHARS;
  // The budget keeps shrinking after the first entry that doesn't fit, so it stays negative and
  // all older entries go too. With 100 left, entries of 60, 50 and 10 keep just the first.
  const kept = Object.entries(record.cards)
    .filter(([cardId]) => cardIds.has(cardId))
    .sort(([, a], [, b]) => b.at - a.at)
    .filter(
      ([cardId, extras]) =>
        (budget -= JSON.stringify(cardId).length + JSON.stringify(extras).length + 2) >= 0,
    );
  return kept.length > 0 ? { version: 1, cards: Object.fromEntries(kept) } : null;
}

export function mergeMistakesRecord(
  local: MistakesRecord,
  backup: MistakesRecord,
  cardIds: ReadonlySet<string>,
): MistakesRecord {
  // A card with mistakes on the device keeps them as they are; two entries are not combined.
  const added = keepMembers(
    backup.cards,
    (cardId) => cardIds.has(cardId) && !Object.hasOwn(local.cards, cardId),
  );
  return Object.keys(added).length > 0 ? { version: 1, cards: { ...local.cards, ...added } } : local;
}
