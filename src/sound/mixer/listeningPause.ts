import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import type { ReadonlySignal } from "@/core/state/signal";
import { getActiveIds } from "@/sound/library/activeSounds";
import { isRadioActive, type QuranRadioContext } from "@/sound/radio/quranRadio";
import type { AmbientMixer } from "./ambientMixer";
import type { MixState } from "./mixState";
import { loadPauseShortcutHintSeen, markPauseShortcutHintSeen } from "./mixStorage";

/** Something could be resumed, and nothing can be heard. */
export function isListeningPaused(mix: MixState, radio: QuranRadioContext | null): boolean {
  const hasSounds = getActiveIds(mix.activeSounds).length > 0;
  const phase = radio?.snapshot.phase;
  if (
    radio?.pendingId ||
    (radio && isRadioActive(radio.snapshot) && phase !== "paused" && phase !== "silenced")
  )
    return false;
  return hasSounds ? mix.isMuted || mix.isPausedOutside : phase === "paused";
}

/** One pause for all that plays: the mix and the radio. */
export function createListeningPause(mixer: AmbientMixer, radio: ReadonlySignal<QuranRadioContext | null>) {
  /** Null until it is read. */
  let hasSeenHint: boolean | null = null;
  loadPauseShortcutHintSeen().then(
    (hasSeen) => (hasSeenHint ??= hasSeen),
    () => undefined,
  );

  const hasSounds = () => getActiveIds(mixer.state.get().activeSounds).length > 0;
  const isRadioPaused = () => radio.get()?.snapshot.phase === "paused";
  /** A station plays, or is about to, perhaps in place of a paused one. */
  function isRadioOn(): boolean {
    const now = radio.get();
    return now !== null && (now.pendingId !== null || (isRadioActive(now.snapshot) && !isRadioPaused()));
  }

  function noteHintSeen() {
    if (hasSeenHint) return;
    hasSeenHint = true;
    markPauseShortcutHintSeen().catch(() => undefined);
  }

  function setPaused(isPaused: boolean) {
    if (hasSounds()) mixer.setMuted(isPaused);
    else lightImpactFeedback();
    if (isPaused) radio.get()?.pause();
    else radio.get()?.resume();
  }

  return {
    /** The button of the sheet, which tells of the shorter way once. */
    change(isPaused: boolean) {
      setPaused(isPaused);
      if (!isPaused || hasSeenHint !== false) return;
      noteHintSeen();
      mixer.state.change({ showPauseShortcutHint: true });
    },
    /** False when there is nothing to pause or resume. */
    toggle(): boolean {
      if (!hasSounds() && !isRadioOn() && !isRadioPaused()) return false;
      noteHintSeen();
      const { isMuted, isPausedOutside } = mixer.state.get();
      setPaused((hasSounds() && !isMuted && !isPausedOutside) || isRadioOn());
      return true;
    },
  };
}
