import { createQueue } from "@/core/async/queue";
import { createSignal } from "@/core/state/signal";
import {
  type CardsSettingsRecord,
  DEFAULT_CARDS_SETTINGS,
  readCardsSettings,
  writeCardsSettings,
} from "../settings/cardsSettings";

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
  const queue = createQueue();

  async function readOnce(): Promise<CardsSettingsRecord> {
    if (!state.get().settingsReady) {
      state.set({ settings: await readCardsSettings(), settingsReady: true });
    }
    return state.get().settings;
  }

  /** False when it could not be stored; nothing has changed then. */
  function updateSettings(change: Partial<CardsSettingsRecord>): Promise<boolean> {
    return queue(async () => {
      // Never from the defaults: they would replace what the user had chosen.
      const settings = { ...(await readOnce()), ...change };
      await writeCardsSettings(settings);
      state.set({ settings, settingsReady: true });
      return true;
    }).catch(() => false);
  }

  return {
    state,
    /** Null when they can't be read. */
    read: (): Promise<CardsSettingsRecord | null> => queue(readOnce).catch(() => null),
    updateSettings,
    setTabEnabled: (tabEnabled: boolean) => updateSettings({ tabEnabled }),
  };
}
