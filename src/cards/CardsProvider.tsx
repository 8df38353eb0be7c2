import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { createSignal, useSignal } from "@/core/state/signal";
import { DEFAULT_CARDS_SETTINGS } from "./settings/cardsSettings";
import type { Cards } from "./store/cards";
import { type CardsStore, createCardsStore } from "./store/cardsStore";
import type { CardsSettingsState } from "./store/createCardsSettings";

const CardsContext = createContext<CardsStore | null>(null);

export function CardsProvider({ children }: PropsWithChildren) {
  const [store] = useState(() => createCardsStore());
  useEffect(() => store.start(), [store]);
  return <CardsContext value={store}>{children}</CardsContext>;
}

export function useCardsStore(): CardsStore {
  const store = use(CardsContext);
  if (!store) throw new Error("useCards must be used inside CardsProvider");
  return store;
}

/** Without a choice the component draws again at every change; choose the value it shows where it shows one. */
export function useCards(): Cards;
export function useCards<T>(choose: (cards: Cards) => T): T;
export function useCards(choose?: (cards: Cards) => unknown) {
  return useSignal(useCardsStore().cards, choose);
}

/** What the backup of the whole app calls; null outside the provider. */
export function useCardsBackup(): Pick<Cards, "createBackup" | "restoreBackup"> | null {
  return use(CardsContext)?.cards.get() ?? null;
}

const defaults = createSignal<CardsSettingsState>({
  settings: DEFAULT_CARDS_SETTINGS,
  settingsReady: false,
});
const refuse = async () => false;

export function useCardsSettings() {
  const settings = use(CardsContext)?.settings;
  return {
    ...useSignal(settings?.state ?? defaults),
    setTabEnabled: settings?.setTabEnabled ?? refuse,
    updateSettings: settings?.updateSettings ?? refuse,
  };
}
