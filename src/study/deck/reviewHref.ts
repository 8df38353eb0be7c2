/*
 * Builds the address of the review page for a deck or chapter; extra params come last and so win
 * over equal keys.
 */
import type { Href } from "expo-router";
import { pageHref } from "@/study/kit/cardsNavigation";
import type { DeckPage } from "./deckPage";

export function reviewHref({ deck, chapter }: DeckPage, params: Record<string, string> = {}): Href {
  return pageHref("/cards-review", { deck: deck.id, chapter: chapter?.id, ...params });
}
