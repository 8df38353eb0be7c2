import { changeFields, createSignal, type Signal } from "@/core/state/signal";
import { type ActiveSounds, createInactiveSounds, type SoundLevels } from "@/sound/library/activeSounds";
import type { CustomAmbientMix } from "./mixStorage";

/** What the sheet tells the user, one at a time. */
export type AmbientNotice =
  | "unavailable"
  | "downloadFailed"
  | "storageFull"
  | "maximumReached"
  | "presetReplaced"
  | "quranIncompatible";

export interface AmbientMix {
  activeSounds: ActiveSounds;
  soundLevels: SoundLevels;
  /** Where the mix comes from: "custom" after any change by hand. */
  activePresetId: string | null;
}

export interface MixState extends AmbientMix {
  isMuted: boolean;
  /** 0 to 1. */
  volume: number;
  /** The user's last own mix, which one press brings back. */
  customMix: CustomAmbientMix | null;
  /** Presets that wait for a download. */
  loadingPresetIds: readonly string[];
  notice: AmbientNotice | null;
  /** What the recitation did not allow, to be tried again once it has ended. */
  refused: { kind: "sound" | "preset"; id: string } | null;
  isPanelVisible: boolean;
  /** Sound is wanted in focus only, and is heard just because the sheet is open. */
  isFocusOnlyAudition: boolean;
  showPauseShortcutHint: boolean;
  autoplayHint: "pending" | "shown" | null;
  /** The stored mix is read and its first start is over. */
  isReady: boolean;
  /** At least one sound can be heard. */
  isAudible: boolean;
  /** By the lock screen or the headphones, while the app was away. */
  isPausedOutside: boolean;
}

export interface MixStateStore extends Signal<MixState> {
  /** Listeners hear of it only when a field is another one. */
  change(change: Partial<MixState>): void;
}

export function createMixState(): MixStateStore {
  const signal = createSignal<MixState>({
    activeSounds: createInactiveSounds(),
    soundLevels: {},
    activePresetId: null,
    isMuted: false,
    volume: 0.5,
    customMix: null,
    loadingPresetIds: [],
    notice: null,
    refused: null,
    isPanelVisible: false,
    isFocusOnlyAudition: false,
    showPauseShortcutHint: false,
    autoplayHint: null,
    isReady: false,
    isAudible: false,
    isPausedOutside: false,
  });
  return {
    ...signal,
    change: (change) => changeFields(signal, change),
  };
}
