/*
 * Carries out what the user decides about drafts and suggestions. Each change is written to the
 * database first and shown in the held state afterwards, so a failed write leaves the lists as
 * they were. Logged changes use some of the same functions, for checking content and for taking a
 * change back.
 */
import {
  type CardContent,
  type CardContentInput,
  editCardContent,
  normalizeCardContent,
} from "@/cards/content/cardContent";
import { validChapterId } from "@/cards/content/chapters";
import type { Card, CardDraft, CardSuggestion } from "@/cards/content/types";
import { updateCardContent } from "@/cards/database/cardWrites";
import { applyChapterChange } from "@/cards/database/deckWrites";
import { deleteDrafts, deleteSuggestion, updateDraft } from "@/cards/database/draftWrites";
import type { StoreCore } from "@/cards/store/storeCore";
import { dropDrafts, listedDrafts, requireCard, showCard, showChangedDrafts } from "./shownChanges";

// The user's own decisions on what the companion wrote. They are not logged.

export function requireContent(input: CardContentInput): CardContent {
  const content = normalizeCardContent(input);
  if (!content) throw new Error("invalid_card");
  return content;
}

/**
 * Callers pass whole suggestions and logged states, so the four content fields are picked out. The
 * write is tied to the version of the held card; if it is refused, "stale" is thrown and nothing
 * is shown.
 */
export async function rewriteCard(core: StoreCore, card: Card, { kind, front, back, hint }: CardContent) {
  const edited = editCardContent(card, { kind, front, back, hint }, card.wylaNote, core.now());
  if (!(await updateCardContent(edited, card.version))) throw new Error("stale");
  showCard(core, edited);
}

export async function discard(core: StoreCore, draftIds: readonly string[]): Promise<void> {
  await deleteDrafts(draftIds);
  dropDrafts(core, draftIds);
}

/**
 * Builds on the held draft rather than the one passed in, so a chapter set meanwhile survives. A
 * draft that has left the list is not written again.
 */
export async function editDraft(core: StoreCore, draft: CardDraft, input: CardContentInput): Promise<void> {
  const { kind, front, back, hint } = requireContent(input);
  const [held] = listedDrafts(core, [draft.id]);
  if (!held) return;
  const edited = { ...held, kind, front, back, hint, wylaNote: draft.wylaNote };
  await updateDraft(edited);
  showChangedDrafts(core, [edited]);
}

export async function setDraftsChapter(
  core: StoreCore,
  draftIds: readonly string[],
  chapterId: string | null,
) {
  // A chapter belongs to a deck, so drafts that have no existing deck are left out and stay
  // unchanged.
  const drafts = listedDrafts(core, draftIds).flatMap((draft) => {
    const deck = draft.deckId && core.findDeck(draft.deckId);
    return deck ? { ...draft, chapterId: validChapterId(deck, chapterId) } : [];
  });
  await applyChapterChange({ deck: null, cards: [], drafts });
  showChangedDrafts(core, drafts);
}

/**
 * The card's present version is used, not the suggestion's `baseVersion`, so accepting it also
 * replaces later edits. The suggestion goes last: after "stale" it is still there.
 */
export async function applySuggestion(core: StoreCore, suggestion: CardSuggestion): Promise<void> {
  await rewriteCard(core, requireCard(core, suggestion.cardId), suggestion);
  await dismissSuggestion(core, suggestion.id);
}

export async function dismissSuggestion(core: StoreCore, suggestionId: string): Promise<void> {
  await deleteSuggestion(suggestionId);
  core.patch({ suggestions: core.state.get().suggestions.filter(({ id }) => id !== suggestionId) });
}
