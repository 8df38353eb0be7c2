import { getActiveIds } from "@/sound/library/activeSounds";
import { customSoundPresetId } from "@/sound/library/soundPresets";
import type { MixStateStore } from "./mixState";
import {
  type AmbientAudioSession,
  type CustomAmbientMix,
  loadAmbientAudioMuted,
  loadAmbientAudioSession,
  loadCustomAmbientAudio,
  saveAmbientAudioMuted,
  saveAmbientAudioSession,
  saveCustomAmbientAudio,
} from "./mixStorage";

const SAVE_DELAY_MS = 300;

/**
 * Reads the stored mix and writes the new one. What could not be read is read again before the
 * first write, and is never written over.
 */
export function createMixKeeper(state: MixStateStore) {
  let hasRead = false;
  /** The stored mix, until it plays again or another one takes its place. */
  let restorable: AmbientAudioSession | null = null;
  let isMixChanged = false;
  let isVolumeChosen = false;
  let isMuteChosen = false;
  let savedCustomMix: CustomAmbientMix | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;

  /** What the user has chosen meanwhile stands. */
  async function read(): Promise<void> {
    const [stored, storedCustomMix, storedMuted] = await Promise.all([
      loadAmbientAudioSession(),
      loadCustomAmbientAudio(),
      loadAmbientAudioMuted(),
    ]);
    if (hasRead) return;
    hasRead = true;
    savedCustomMix = storedCustomMix;
    const session = stored ?? toSession(storedCustomMix);
    const isOwnMix =
      session?.activePresetId === customSoundPresetId && getActiveIds(session.activeSounds).length > 0;
    const { customMix, isMuted, volume, soundLevels } = state.get();
    state.change({
      customMix: customMix ?? (isOwnMix ? session : storedCustomMix),
      isMuted: isMuteChosen ? isMuted : (storedMuted ?? session?.isMuted ?? false),
    });
    if (!session || isMixChanged) return;
    restorable = session;
    state.change({
      soundLevels: { ...session.soundLevels, ...soundLevels },
      volume: isVolumeChosen ? volume : session.volume,
    });
  }

  async function save(): Promise<void> {
    clearTimeout(timer);
    try {
      if (!hasRead) await read();
      const { isMuted, volume, soundLevels, customMix } = state.get();
      const { activeSounds, activePresetId } = restorable ?? state.get();
      await saveAmbientAudioSession({ activeSounds, activePresetId, isMuted, soundLevels, volume });
      if (customMix && customMix !== savedCustomMix) {
        await saveCustomAmbientAudio(customMix);
        savedCustomMix = customMix;
      }
    } catch {
      // The next change tries again.
    }
  }

  return {
    /** Never rejects; `hasRead` tells how it went. */
    load: () => read().catch(() => undefined),
    hasRead: () => hasRead,
    getRestorable: () => restorable,
    noteRestored: () => void (restorable = null),
    noteMixChange() {
      isMixChanged = true;
      restorable = null;
    },
    noteVolumeChange: () => void (isVolumeChosen = true),
    save,
    /** For a slider, which reports at every frame. */
    saveSoon() {
      clearTimeout(timer);
      timer = setTimeout(save, SAVE_DELAY_MS);
    },
    saveMuted(isMuted: boolean) {
      isMuteChosen = true;
      saveAmbientAudioMuted(isMuted).catch(() => undefined);
      void save();
    },
  };
}

function toSession(customMix: CustomAmbientMix | null): AmbientAudioSession | null {
  return customMix && { ...customMix, activePresetId: customSoundPresetId, isMuted: false, volume: 0.5 };
}
