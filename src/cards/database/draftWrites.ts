/*
 * Writes approved, edited and discarded drafts, and suggestions, to the database. An approval is
 * one transaction: decks, new cards, deletions and rewrites go in that order, and the drafts leave
 * last. Rows that moved past the version the caller saw are left alone, and their ids travel back
 * in `kept`. Most helpers take an optional runner, which joins them to the caller's transaction.
 */
import { sourceColumns } from "@/cards/content/cardSource";
import type { Card, CardDraft, CardSuggestion, Deck } from "@/cards/content/types";
import { withCardImageFiles } from "@/cards/images/cardImages";
import type { SqlRunner } from "@/platform/sql";
import { getDatabase } from "./cardsDatabase";
import { DRAFT_COLUMNS, DRAFT_PLACEHOLDERS, draftValues } from "./rows";
import { forIds, insertCards, placeholders, updateCardTexts, writeDeck } from "./rowWrites";

export interface DraftApproval {
  decks: readonly Deck[];
  cards: readonly Card[];
  /** Cards to delete, unless the user edited them meanwhile. */
  replaced: readonly { id: string; version: number }[];
  /** Cards to rewrite, or to leave and add the fallback beside them when the user edited them. */
  rewritten?: readonly { card: Card; expectedVersion: number; fallback: Card; fallbackDeck?: Deck }[];
  /**
   * These go in any case, also when the card that a draft was to replace is kept.
   */
  draftIds: readonly string[];
}

/** Gives the ids of the cards that were kept because they had been edited. */
export function approveDrafts(approval: DraftApproval): Promise<{ kept: string[] }> {
  return withCardImageFiles(async () =>
    (await getDatabase()).transaction(async (runner) => {
      const kept: string[] = [];
      // Decks come before cards, so that a card for a new deck finds its `deck_id` there.
      for (const deck of approval.decks) await writeDeck(runner, deck);
      await insertCards(runner, approval.cards);
      for (const { id, version } of approval.replaced) {
        // The version is checked within the delete itself, so no edit can slip in between. A card
        // already gone changes no row either, and its id lands in `kept` too.
        const { changes } = await runner.run("DELETE FROM cards WHERE id = ? AND version = ?", [id, version]);
        if (changes === 0) kept.push(id);
      }
      for (const { card, expectedVersion, fallback, fallbackDeck } of approval.rewritten ?? []) {
        const [kind, reference, position] = sourceColumns(card.source);
        // The source is rewritten along with the texts; the card's deck, chapter and images stay
        // as stored. With expected version 3 and a row at 4 nothing matches, and the fallback
        // below is added.
        const isWritten = await updateCardTexts(runner, card, expectedVersion, [
          ["source_kind", kind],
          ["source_ref", reference],
          ["source_position", position],
        ]);
        if (isWritten) continue;
        if (fallbackDeck) await writeDeck(runner, fallbackDeck);
        // The fallback needs an id of its own: the edited card still holds `card.id`, and a second
        // insert of it would fail.
        await insertCards(runner, [fallback]);
        kept.push(card.id);
      }
      // Without the runner this would open a second transaction and wait for the one that is
      // waiting for it.
      await deleteDrafts(approval.draftIds, runner);
      return { kept };
    }),
  );
}

/** Inside a transaction it needs that one's runner: the database itself would wait for its end. */
export async function insertDrafts(drafts: readonly CardDraft[], runner?: SqlRunner): Promise<void> {
  if (!runner) return (await getDatabase()).transaction((own) => insertDrafts(drafts, own));
  for (const draft of drafts) {
    // A draft that is already stored keeps its row, with whatever `updateDraft` changed in it, so
    // the same list can be inserted twice.
    await runner.run(
      `INSERT INTO drafts ${DRAFT_COLUMNS} VALUES ${DRAFT_PLACEHOLDERS} ON CONFLICT(id) DO NOTHING`,
      draftValues(draft),
    );
  }
}

/**
 * Only the texts and the kind are written; batch, deck, source and the replaced card stay. An id
 * that is gone matches no row and raises nothing.
 */
export async function updateDraft(draft: CardDraft): Promise<void> {
  const { kind, front, back, hint, wylaNote, id } = draft;
  const database = await getDatabase();
  await database.run(
    "UPDATE drafts SET kind = ?, front = ?, back = ?, hint = ?, wyla_note = ? WHERE id = ?",
    [kind, front, back, hint, wylaNote, id],
  );
}

/** They no longer replace a card. */
export async function detachDrafts(drafts: readonly CardDraft[], runner: SqlRunner): Promise<void> {
  // Both columns are cleared together, since a base version means nothing without its card. 1,200
  // drafts run as statements of 500, 500 and 200 ids.
  await forIds(
    drafts.map(({ id }) => id),
    (marks, ids) =>
      runner.run(
        `UPDATE drafts SET replaces_card_id = NULL, base_version = NULL WHERE id IN (${marks})`,
        ids,
      ),
  );
}

export async function deleteDrafts(draftIds: readonly string[], runner?: SqlRunner): Promise<void> {
  if (!runner) return (await getDatabase()).transaction((own) => deleteDrafts(draftIds, own));
  await forIds(draftIds, (marks, ids) => runner.run(`DELETE FROM drafts WHERE id IN (${marks})`, ids));
}

export async function insertSuggestion(suggestion: CardSuggestion, runner?: SqlRunner): Promise<void> {
  const { id, cardId, baseVersion, kind, front, back, hint, operationId, createdAt } = suggestion;
  const values = [id, cardId, baseVersion, kind, front, back, hint, operationId, createdAt];
  const database = runner ?? (await getDatabase());
  // The statement names no columns, so `values` must keep the order of the table's columns.
  await database.run(
    `INSERT INTO suggestions VALUES ${placeholders([values])} ON CONFLICT(id) DO NOTHING`,
    values,
  );
}

export async function deleteSuggestion(id: string): Promise<void> {
  const database = await getDatabase();
  await database.run("DELETE FROM suggestions WHERE id = ?", [id]);
}
