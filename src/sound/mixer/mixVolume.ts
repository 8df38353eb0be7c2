import { clampSoundLevel } from "@/sound/library/activeSounds";
import { customSoundPresetId } from "@/sound/library/soundPresets";
import type { MixerParts } from "./mixChanges";

/** At or below it the master volume counts as silent. */
export const SILENT_VOLUME = 0.005;

/** How loud the mix is, as a whole and sound by sound. */
export function createMixVolume({ state, output, keeper }: Omit<MixerParts, "library">) {
  let isMutedByVolume = false;

  function setMuted(isMuted: boolean) {
    isMutedByVolume = false;
    state.change({ isMuted });
    output.play();
    keeper.saveMuted(isMuted);
  }

  return {
    setMuted,

    /** Slid down to nothing, the mix is muted and keeps its volume for the way back. */
    changeVolume(volume: number) {
      if (!Number.isFinite(volume)) return;
      if (volume <= SILENT_VOLUME) {
        if (state.get().isMuted) return;
        setMuted(true);
        isMutedByVolume = true;
        return;
      }
      keeper.noteVolumeChange();
      state.change({ volume: Math.min(1, volume) });
      output.players.applyVolumes();
      if (isMutedByVolume) setMuted(false);
      keeper.saveSoon();
    },

    changeSoundLevel(id: string, level: number) {
      const { activePresetId, customMix, soundLevels: levels } = state.get();
      const soundLevels = { ...levels, [id]: clampSoundLevel(level) };
      const isOwnMix = customMix !== null && activePresetId === customSoundPresetId;
      state.change({ soundLevels, customMix: isOwnMix ? { ...customMix, soundLevels } : customMix });
      output.players.applyVolumes();
      keeper.saveSoon();
    },
  };
}
