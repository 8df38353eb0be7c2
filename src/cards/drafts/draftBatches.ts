/*
 * Prepares drafts for the approval page and picks where to go after approval. A flat list of
 * drafts is grouped by `batchId` and ordered, then cut to a limit across batches, so paging relies
 * on the order that grouping gave. The functions are pure apart from sorting the groups they have
 * just built.
 */
import type { CardDraft } from "@/cards/content/types";
import { compareText } from "@/cards/scheduling/planCards";
import { groupBy } from "@/core/groupBy";

/** What one request to the companion gave. */
export interface DraftBatch {
  id: string;
  title: string;
  drafts: readonly CardDraft[];
}

export interface ApprovedCard {
  id: string;
  deckId: string;
  chapterId: string | null;
}

/** The newest batch first. */
export function groupDraftBatches(drafts: readonly CardDraft[]): DraftBatch[] {
  // A batch is as new as its latest draft; ties fall back to the `sortOrder` of the first draft.
  const newest = (batch: DraftBatch) => Math.max(...batch.drafts.map((draft) => draft.createdAt));
  return [...groupBy(drafts, (draft) => draft.batchId)]
    .map(([id, group]) => ({
      id,
      title: group[0]!.batchTitle,
      drafts: group.sort((a, b) => a.sortOrder - b.sortOrder || compareText(a.id, b.id)),
    }))
    .sort((a, b) => newest(b) - newest(a) || a.drafts[0]!.sortOrder - b.drafts[0]!.sortOrder);
}

/** At most `limit` drafts, batch after batch. */
export function pageDraftBatches(batches: readonly DraftBatch[], limit: number) {
  let before = 0;
  const paged = batches.map((batch) => {
    // With a limit of 5 and batches of 3 and 4, the first shows 3 and the second 2; `hidden` is
    // then 7 - 5 = 2.
    const shown = batch.drafts.slice(0, Math.max(0, limit - before));
    before += batch.drafts.length;
    return { ...batch, shown };
  });
  // Batches with nothing to show are dropped, but their drafts still count as hidden. `drafts`
  // stays whole beside `shown`.
  return { batches: paged.filter(({ shown }) => shown.length > 0), hidden: Math.max(0, before - limit) };
}

type Destination =
  | { pathname: "/(tabs)/cards"; params?: undefined }
  | { pathname: "/cards-deck"; params: { id: string; chapter?: string; card?: string } };

/** The narrowest page that shows all of these cards. */
export function draftApprovalDestination(cards: readonly ApprovedCard[]): Destination | null {
  const [first] = cards;
  if (!first) return null;
  if (cards.some((card) => card.deckId !== first.deckId)) return { pathname: "/(tabs)/cards" };
  // A chapter is named when the cards share it; if they differ, or have none, the whole deck is
  // shown.
  const chapter = cards.every((card) => card.chapterId === first.chapterId) ? first.chapterId : null;
  return {
    pathname: "/cards-deck",
    params: { id: first.deckId, ...(chapter && { chapter }), ...(cards.length === 1 && { card: first.id }) },
  };
}
