import { AbsentProvider } from "@/core/kit/absent";

export const CardsProvider = AbsentProvider;

const settings = { settings: { tabEnabled: true }, settingsReady: false };

export function useCardsSettings() {
  return settings;
}
