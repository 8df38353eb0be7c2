import { useEffect, useState } from "react";
import { useCardsStore } from "@/cards/CardsProvider";
import { useSignal } from "@/core/state/signal";
import { createDueCardsOffer } from "./dueCardsOffer";

/** `panel` is falsy while the chat is closed, and another value for each of its views. */
export function useWylaCardsShelf(panel: unknown, allowed: boolean) {
  const { cards } = useCardsStore();
  const [offer] = useState(() => createDueCardsOffer(cards));
  useEffect(() => offer.allow(allowed), [offer, allowed]);
  useEffect(() => (panel ? offer.open() : undefined), [offer, panel]);
  return { due: useSignal(offer.due), markShown: offer.markShown };
}
