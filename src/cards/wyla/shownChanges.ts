/*
 * Finds cards and drafts in the held state and changes them there, without touching the database.
 * Callers write first and come here once that has worked. Changed lists are built as new arrays,
 * and the old ones stay as they were.
 */
import type { Card, CardDraft } from "@/cards/content/types";
import { compareText } from "@/cards/scheduling/planCards";
import type { StoreCore } from "@/cards/store/storeCore";

// What was written is shown by changing the held state: reading all cards again would take too long.

export function requireCard(core: StoreCore, id: string | null): Card {
  const card = id === null ? null : core.findCard(id);
  if (!card) throw new Error("missing_card");
  return card;
}

/**
 * A card that is no longer held is not added.
 */
export function showCard(core: StoreCore, card: Card): void {
  core.showCards(core.allCards().map((held) => (held.id === card.id ? card : held)));
}

/** In the order in which the database gives them. */
export function showNewDrafts(core: StoreCore, added: readonly CardDraft[]): void {
  const { drafts } = core.state.get();
  // Drafts already in the list are skipped, so none is shown twice.
  const known = new Set(drafts.map(({ id }) => id));
  core.patch({
    drafts: [...drafts, ...added.filter(({ id }) => !known.has(id))].sort(
      (a, b) => a.createdAt - b.createdAt || a.sortOrder - b.sortOrder || compareText(a.id, b.id),
    ),
  });
}

/**
 * Replaces by id and adds nothing, so a draft dropped during the write doesn't come back.
 */
export function showChangedDrafts(core: StoreCore, changed: readonly CardDraft[]): void {
  const byId = new Map(changed.map((draft) => [draft.id, draft]));
  core.patch({ drafts: core.state.get().drafts.map((draft) => byId.get(draft.id) ?? draft) });
}

export function dropDrafts(core: StoreCore, ids: readonly string[]): void {
  const dropped = new Set(ids);
  core.patch({ drafts: core.state.get().drafts.filter(({ id }) => !dropped.has(id)) });
}

/**
 * Follows the order of the held list, not of `ids`, and leaves out those that are gone.
 */
export function listedDrafts(core: StoreCore, ids: readonly string[]): CardDraft[] {
  const listed = new Set(ids);
  return core.state.get().drafts.filter(({ id }) => listed.has(id));
}
