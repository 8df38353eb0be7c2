import {
  type CardsSettingsRecord,
  DEFAULT_CARDS_SETTINGS,
  changeCardsSettings,
  readCardsSettings,
} from "@/cards/settings/cardsSettings";
import { createSignal } from "@/core/state/signal";

export interface CardsSettingsState {
  settings: CardsSettingsRecord;
  /** The stored settings were read; until then the defaults stand in. */
  settingsReady: boolean;
}

export type CardsSettings = ReturnType<typeof createCardsSettings>;

export function createCardsSettings() {
  const state = createSignal<CardsSettingsState>({
    settings: DEFAULT_CARDS_SETTINGS,
    settingsReady: false,
  });

  function show(settings: CardsSettingsRecord): CardsSettingsRecord {
    state.set({ settings, settingsReady: true });
    return settings;
  }

  /** False when it could not be stored; nothing has changed then. */
  function updateSettings(change: Partial<CardsSettingsRecord>): Promise<boolean> {
    // On what is stored, never on the defaults: they would replace what the user had chosen.
    return changeCardsSettings((stored) => ({ ...stored, ...change }))
      .then(show)
      .then(
        () => true,
        () => false,
      );
  }

  return {
    state,
    /** Null when they can't be read. */
    read: (): Promise<CardsSettingsRecord | null> => readCardsSettings().then(show, () => null),
    updateSettings,
    setTabEnabled: (tabEnabled: boolean) => updateSettings({ tabEnabled }),
  };
}
