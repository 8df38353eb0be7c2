import { getAppActivity } from "@/platform/appState";
import { createActiveSounds, getActiveIds } from "@/sound/library/activeSounds";
import { readinessSoundIds } from "@/sound/library/soundPresets";
import { isRecitationActive } from "@/sound/session/recitationPolicy";
import type { MixChanges, MixerParts } from "./mixChanges";

/** The soft sound beside an exercise. `isMixAwaited`: parts of the stored mix are still to come. */
export function createReadinessSoundscape(
  { state, library, output, keeper }: MixerParts,
  changes: MixChanges,
  isMixAwaited: () => boolean,
) {
  function mayStart(): boolean {
    const { isReady, isMuted, activeSounds } = state.get();
    // What the user chose stands: sounds that are on or still being fetched, and silence.
    const isDownloading = Object.keys(library.state.get().downloadProgress).length > 0;
    const hasOwnMix = getActiveIds(activeSounds).length > 0 || isDownloading || isMixAwaited();
    const isQuiet = !isRecitationActive() && !output.isInFocus() && !output.isHeldSilent();
    const isAble = isReady && keeper.hasRead() && getAppActivity() === "active";
    return isAble && isQuiet && !isMuted && !hasOwnMix;
  }

  /** Not kept, and never taken for the user's own mix: nobody chose it. */
  function activateReadinessSoundscape(): (() => void) | null {
    if (!mayStart()) return null;
    const { activeSounds, activePresetId } = state.get();
    const own = changes.begin(false);
    changes.noteTouched();
    void changes.apply({ activeSounds: createActiveSounds(readinessSoundIds), activePresetId: null }, own);
    return () => {
      if (!changes.isCurrent(own)) return;
      changes.begin(false);
      changes.play({ activeSounds, activePresetId });
    };
  }

  return { activateReadinessSoundscape };
}
