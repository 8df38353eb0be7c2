/*
 * Cuts a day's list of cards into sittings and shuffles or sorts the reviews within them.
 * firstBatch and presentInBatches both take their length from batchSize, so for the same list the
 * first sitting ends where the reordering ended.
 */
import { cardCollection } from "@/cards/content/cardCollection";
import type { Card } from "@/cards/content/types";
import { fnv1a32 } from "@/core/hash";
import { compareText, preferencesFor } from "./planCards";
import type { StudyView } from "./studyState";

export const MAX_BATCH = 7;

/** Spreads the cards evenly over the fewest sittings. */
export function batchSize(count: number): number {
  // 8 cards give two sittings of 4 instead of 7 and 1; 16 give 6, 6 and 4. An empty list gives 0.
  return count <= MAX_BATCH ? count : Math.ceil(count / Math.ceil(count / MAX_BATCH));
}

export function firstBatch(ids: readonly string[]): string[] {
  return ids.slice(0, batchSize(ids.length));
}

/** Reorders the reviews inside each sitting; new cards keep their places. */
export function presentInBatches(
  view: StudyView,
  ids: readonly string[],
  dueIds: ReadonlySet<string>,
  seed: string,
): string[] {
  const size = batchSize(ids.length);
  const presented: string[] = [];
  for (let at = 0; at < ids.length; at += size) {
    presented.push(...reorder(view, ids.slice(at, at + size), dueIds, seed));
  }
  return presented;
}

/** Everything as one sitting of reviews, in another order for each seed. */
export function presentFreePractice(view: StudyView, ids: readonly string[], seed: string): string[] {
  return reorder(view, ids, new Set(ids), seed);
}

function reorder(
  view: StudyView,
  ids: readonly string[],
  dueIds: ReadonlySet<string>,
  seed: string,
): string[] {
  const { byId } = cardCollection(view.cards);
  const reviews = ids.map((id) => (dueIds.has(id) ? byId.get(id) : undefined));
  const reviewOrder = (card: Card | undefined) => card && preferencesFor(view, card.deckId).review;
  const presented = [...ids];

  // Cards of one order trade only the places they hold already, across decks. With new cards at 0
  // and 2 and mixed reviews at 1 and 3, only 1 and 3 can swap. It reads from ids and writes to
  // presented, so the second call is not disturbed by the first.
  function place(order: "mixed" | "sequence", rank: (card: Card) => number) {
    const places = reviews.flatMap((card, place) => (reviewOrder(card) === order ? [place] : []));
    const sorted = places
      .map((at) => ({ id: ids[at]!, rank: rank(reviews[at]!) }))
      .sort((a, b) => a.rank - b.rank || compareText(a.id, b.id));
    places.forEach((at, index) => {
      presented[at] = sorted[index]!.id;
    });
  }
  // The same seed gives the same order again, so a list built twice with one seed does not jump.
  place("mixed", (card) => fnv1a32(`${seed}:${card.id}`));
  place("sequence", (card) => card.createdAt);
  return presented;
}
