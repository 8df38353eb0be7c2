/*
 * Gives components the held record of mistakes, whole or for one card, and starts its loading when
 * they mount.
 */
import { useEffect } from "react";
import { ownEntry } from "@/cards/content/ownEntry";
import {
  EMPTY_MISTAKES,
  heldMistakes,
  type MistakeExtras,
  type MistakesRecord,
  preloadMistakes,
} from "@/cards/mistakes/mistakesRecord";
import { useSignal } from "@/core/state/signal";

export function useMistakesRecord(): MistakesRecord {
  useEffect(preloadMistakes, []);
  // Until the record is there, readers get the shared empty one and need no null check.
  return useSignal(heldMistakes) ?? EMPTY_MISTAKES;
}

export function useMistakeExtras(cardId: string | null | undefined): MistakeExtras | null {
  useEffect(preloadMistakes, []);
  // A record not yet loaded, a missing card id and a card without an entry all come out as null.
  return useSignal(heldMistakes, (record) => (record && cardId && ownEntry(record.cards, cardId)) || null);
}
