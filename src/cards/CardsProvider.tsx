/*
 * Hands one cards store to the views below through context, with hooks that each read a part of
 * it. The provider creates the store on its first render and starts it in an effect. Without a
 * provider the hooks part ways: the strict one throws, and the others give null or settings that
 * can't be changed.
 */
import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { createSignal, useSignal } from "@/core/state/signal";
import { createSignalHook } from "@/core/state/storeContext";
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

export const useCards = createSignalHook(() => useCardsStore().cards);

/** For a view that may stand outside the provider: null then. */
export const useOptionalCards = createSignalHook<Cards | null>(() => use(CardsContext)?.cards ?? absent);

const absent = createSignal(null);

/** What the backup of the whole app calls; null outside the provider. */
export function useCardsBackup(): Pick<Cards, "createBackup" | "restoreBackup"> | null {
  // Takes the value of the moment with get, not through a signal hook.
  return use(CardsContext)?.cards.get() ?? null;
}

const defaults = createSignal<CardsSettingsState>({
  settings: DEFAULT_CARDS_SETTINGS,
  settingsReady: false,
});
const refuse = async () => false;

/**
 * A missing provider changes which signal is read, not whether useSignal is called, so the order
 * of hooks stays the same. Both setters then answer false and change nothing.
 */
export function useCardsSettings() {
  const settings = use(CardsContext)?.settings;
  return {
    ...useSignal(settings?.state ?? defaults),
    setTabEnabled: settings?.setTabEnabled ?? refuse,
    updateSettings: settings?.updateSettings ?? refuse,
  };
}
