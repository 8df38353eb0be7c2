import { type ActiveSounds, createActiveSounds, getActiveIds } from "@/sound/library/activeSounds";
import { customSoundPresetId } from "@/sound/library/soundPresets";
import type { AmbientMix, MixStateStore } from "./mixState";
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

export type MixKeeper = ReturnType<typeof createMixKeeper>;

type StoredMix = Pick<AmbientMix, "activeSounds" | "activePresetId">;
const NO_MIX: StoredMix = { activeSounds: {}, activePresetId: null };

/**
 * Reads the stored mix and writes the new one. What could not be read is read again before the
 * first write, and is never written over. `onRead` lets the players follow what came to light.
 * `getAwaitedIds`: sounds of the mix that are still to be downloaded, and are kept with the others.
 */
export function createMixKeeper(
  state: MixStateStore,
  onRead: () => void,
  getAwaitedIds: () => readonly string[],
) {
  let hasRead = false;
  /** What stays stored while something else plays: until the stored mix returns, or a new one is chosen. */
  let standing: StoredMix | null = null;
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
    if (session) {
      if (!isMixChanged) standing = session;
      state.change({
        soundLevels: { ...session.soundLevels, ...soundLevels },
        volume: isVolumeChosen ? volume : session.volume,
      });
    }
    onRead();
  }

  async function save(): Promise<void> {
    clearTimeout(timer);
    try {
      if (!hasRead) await read();
      const { isMuted, volume, soundLevels, customMix } = state.get();
      const { activeSounds, activePresetId } = standing ?? withAwaited(state.get());
      await saveAmbientAudioSession({ activeSounds, activePresetId, isMuted, soundLevels, volume });
      if (customMix && customMix !== savedCustomMix) {
        await saveCustomAmbientAudio(customMix);
        savedCustomMix = customMix;
      }
    } catch {
      // The next change tries again.
    }
  }

  function withAwaited({ activeSounds, activePresetId }: StoredMix): StoredMix {
    return { activeSounds: { ...activeSounds, ...createActiveSounds(getAwaitedIds()) }, activePresetId };
  }

  return {
    /** Never rejects; `hasRead` tells how it went. */
    load: () => read().catch(() => undefined),
    hasRead: () => hasRead,
    getRestorable: () => standing,
    noteRestored: () => void (standing = null),
    /** One press brings these sounds back. The user's last own mix stays stored until the next change by hand. */
    offerForRecall(activeSounds: ActiveSounds) {
      savedCustomMix = { activeSounds, soundLevels: state.get().soundLevels };
      state.change({ customMix: savedCustomMix });
    },
    /** A mix that nobody chose is not kept. */
    noteMixChange(isChosen: boolean) {
      isMixChanged = true;
      standing = isChosen ? null : (standing ?? NO_MIX);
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
