import { useEffect, useState } from "react";
import { useCardsStore } from "@/cards/CardsProvider";
import { useSignal } from "@/core/state/signal";
import { createDueCardsOffer } from "./dueCardsOffer";

/** One opening of the chat lasts for as long as the caller is mounted. */
export function useWylaCardsShelf(allowed: boolean) {
  const { cards } = useCardsStore();
  const [offer] = useState(() => createDueCardsOffer(cards));
  useEffect(() => offer.allow(allowed), [offer, allowed]);
  useEffect(() => offer.open(), [offer]);
  return { due: useSignal(offer.due), markShown: offer.markShown };
}
