import { useIsFocused } from "expo-router";
import { useEffect, useLayoutEffect, useState } from "react";
import { useCardsStore } from "@/cards/CardsProvider";
import { nextStudyChange } from "@/cards/progress/studyDay";
import type { Cards } from "@/cards/store/cards";
import { onAppReturn } from "@/core/state/onAppReturn";

/** Stands still while the page is covered: under a review it would be worked out anew at every answer. */
export function useShownCards(): Cards {
  const { cards } = useCardsStore();
  const isFocused = useIsFocused();
  const [shown, setShown] = useState(cards.get);
  useLayoutEffect(() => {
    if (!isFocused) return;
    const follow = () => setShown(cards.get());
    follow();
    return cards.subscribe(follow);
  }, [cards, isFocused]);
  return shown;
}

/** Past the due time, so that the card counts as due. */
const WAKE_MARGIN_MS = 20;

/**
 * The cards with the time at which they are looked at. It moves on when they change, and whenever today's
 * queue can change by itself: at midnight, when a card in learning comes due, on the return to the app.
 */
export function useHeldStudyView(): { cards: Cards; now: number } {
  const store = useCardsStore().cards;
  const isFocused = useIsFocused();
  const [view, setView] = useState(() => ({ cards: store.get(), now: Date.now() }));
  useLayoutEffect(() => {
    if (!isFocused) return;
    const follow = () => setView({ cards: store.get(), now: Date.now() });
    // A return to the tab goes through all cards again only if something can have changed.
    const catchUp = (cards: Cards, now: number) =>
      setView((held) => {
        const holds =
          held.cards === cards && now >= held.now && now < nextStudyChange(cards.schedules, held.now);
        return holds ? held : { cards, now };
      });
    catchUp(store.get(), Date.now());
    const stops = [store.subscribe(follow), onAppReturn(follow)];
    return () => stops.forEach((stop) => stop());
  }, [store, isFocused]);

  useEffect(() => {
    if (!isFocused) return;
    const wait = nextStudyChange(view.cards.schedules, view.now) - Date.now() + WAKE_MARGIN_MS;
    const timer = setTimeout(() => setView({ cards: store.get(), now: Date.now() }), Math.max(1, wait));
    return () => clearTimeout(timer);
  }, [store, isFocused, view]);
  return view;
}
