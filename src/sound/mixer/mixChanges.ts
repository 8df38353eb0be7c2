import { successFeedback } from "@/core/kit/hapticFeedback";
import { type ActiveSounds, createInactiveSounds, getActiveIds } from "@/sound/library/activeSounds";
import type { EnsureOutcome, SoundLibrary } from "@/sound/library/soundLibrary";
import { canMixWithRecitation } from "@/sound/session/recitationPolicy";
import type { MixKeeper } from "./mixKeeper";
import type { MixOutput } from "./mixOutput";
import type { AmbientMix, MixState, MixStateStore } from "./mixState";

export interface MixerParts {
  state: MixStateStore;
  library: SoundLibrary;
  output: MixOutput;
  keeper: MixKeeper;
}

export type MixChanges = ReturnType<typeof createMixChanges>;

/** How one mix takes the place of another, whoever asks for it. */
export function createMixChanges({ state, library, output, keeper }: MixerParts) {
  let isRunning = false;
  /** Raised by every change of the mix: whoever waited meanwhile gives up, so that the last action wins. */
  let revision = 0;
  let isTouched = false;

  function isCurrent(own: number): boolean {
    return isRunning && own === revision;
  }

  function listIds(): string[] {
    return library.state.get().sounds.map(({ id }) => id);
  }

  /** Puts a mix whose sounds are all on the device in place; should one not start, `instead` plays. */
  function play(
    mix: Partial<AmbientMix>,
    instead: Partial<AmbientMix> = { activeSounds: createInactiveSounds(listIds()), activePresetId: null },
  ): boolean {
    const { soundLevels } = state.get();
    state.change(mix);
    if (output.play()) return true;
    state.change({ soundLevels, ...instead, notice: "unavailable" });
    output.play();
    return false;
  }

  async function ensureAvailable(id: string): Promise<boolean> {
    const outcome = await library.ensureAvailable(id);
    if (!isRunning) return false;
    if (outcome === "downloaded") successFeedback();
    else if (outcome !== "available") state.change({ notice: outcome });
    return isAvailable(outcome);
  }

  function refuse(refused: MixState["refused"]): false {
    state.change({ notice: "quranIncompatible", refused });
    return false;
  }

  return {
    isRunning: () => isRunning,
    setRunning: (isOn: boolean) => void (isRunning = isOn),
    /** Answers what `isCurrent` asks for. */
    begin(isChosen = true): number {
      revision += 1;
      keeper.noteMixChange(isChosen);
      return revision;
    },
    getRevision: () => revision,
    isCurrent,
    /** A mix was chosen in this run, or the stored one plays. */
    isTouched: () => isTouched,
    noteTouched: () => void (isTouched = true),
    listIds,
    play,
    /** Fetches what the mix needs first; until then the one before it plays on. */
    async apply(mix: Partial<AmbientMix> & { activeSounds: ActiveSounds }, own: number): Promise<boolean> {
      const ids = getActiveIds(mix.activeSounds);
      const available = await Promise.all(ids.map(ensureAvailable));
      if (!isCurrent(own) || !available.every(Boolean)) return false;
      if (!ids.every((id) => canMixWithRecitation(id))) return refuse(null);
      return play(mix);
    },
    ensureAvailable,
    refuse,
  };
}

export function isAvailable(outcome: EnsureOutcome): boolean {
  return outcome === "available" || outcome === "downloaded";
}
