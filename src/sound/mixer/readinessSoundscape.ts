import { getAppActivity } from "@/platform/appState";
import { createActiveSounds, getActiveIds } from "@/sound/library/activeSounds";
import { readinessSoundIds } from "@/sound/library/soundPresets";
import { isRecitationActive } from "@/sound/session/recitationPolicy";
import type { MixChanges, MixerParts } from "./mixChanges";

/** The soft sound beside an exercise. */
export function createReadinessSoundscape({ state, output, keeper }: MixerParts, changes: MixChanges) {
  function mayStart(): boolean {
    const { isReady, isMuted, activeSounds } = state.get();
    // A muted mix is the user's own silence, and sounds that are on are the user's choice.
    const isFree = isReady && keeper.hasRead() && !isMuted && getActiveIds(activeSounds).length === 0;
    const isQuiet = !isRecitationActive() && !output.isInFocus() && !output.isHeldSilent();
    return isFree && isQuiet && getAppActivity() === "active";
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
