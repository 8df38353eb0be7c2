/*
 * Joins the mixer, the radio and the listening pause into one object, and keeps a signal with the
 * view that the rest of the app reads. Changes in the mixer's state or the radio run through
 * `getView` into that signal, while commands go directly to the mixer, its output or the pause.
 * Nothing is followed until `start` is called, and the function it returns ends all of it.
 */
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { getActiveIds } from "@/sound/library/activeSounds";
import type { QuranRadioContext } from "@/sound/radio/quranRadio";
import type { AmbientAudioContext, AmbientAudioView } from "./ambientAudioContext";
import { createAmbientMixer } from "./ambientMixer";
import { followOnLockScreen } from "./followOnLockScreen";
import { createListeningPause, isListeningPaused } from "./listeningPause";
import { createSoundCommands } from "./soundCommands";

export type AmbientAudio = ReturnType<typeof createAmbientAudio>;

/** The mixer with all that belongs to it, and what the rest of the app sees of it. */
export function createAmbientAudio(radio: ReadonlySignal<QuranRadioContext | null>) {
  const mixer = createAmbientMixer();
  const { state, output } = mixer;
  const listeningPause = createListeningPause(mixer, radio);

  function getView(): AmbientAudioView {
    const mix = state.get();
    // The radio's signal may hold null, which counts as not playing.
    const isRadioPlaying = radio.get()?.snapshot.phase === "playing";
    return {
      isReady: mix.isReady,
      activeSounds: mix.activeSounds,
      activeCount: getActiveIds(mix.activeSounds).length,
      isMuted: mix.isMuted,
      isPlaying: mix.isAudible || isRadioPlaying,
      isRadioPlaying,
      isListeningPaused: isListeningPaused(mix, radio.get()),
      isPanelVisible: mix.isPanelVisible,
      autoplayHint: mix.autoplayHint,
    };
  }

  // The operations are put in once and stay the same functions; later updates replace only the
  // fields of the view.
  const context = createSignal<AmbientAudioContext>({
    ...getView(),
    ...createSoundCommands(mixer),
    openPanel: mixer.openPanel,
    // Moves on from "pending" only, so a hint that was dismissed, and is null, doesn't come back.
    revealAutoplayHint() {
      if (state.get().autoplayHint === "pending") state.change({ autoplayHint: "shown" });
    },
    dismissAutoplayHint: () => state.change({ autoplayHint: null }),
    changeVolume: mixer.changeVolume,
    setMuted: mixer.setMuted,
    toggleListeningPause: listeningPause.toggle,
    activateBreakSoundscape: mixer.activateBreakSoundscape,
    activateReadinessSoundscape: mixer.activateReadinessSoundscape,
    setAmbientDucked: output.setDucked,
    setFocusSessionActive: output.setFocusSession,
  });

  /** A slider moves the mixer's state at every frame; what the app sees of it stays the same. */
  const follow = () => changeFields(context, getView());

  return {
    context: context as ReadonlySignal<AmbientAudioContext>,
    mixer,
    radio,
    changeListeningPause: listeningPause.change,
    setFocusOnly: output.setFocusOnly,
    /** Answers the function that ends it for good. */
    start(): () => void {
      // The context's subscriptions and the lock screen are in place before the mixer starts, so
      // what the start changes reaches them.
      const endings = [
        state.subscribe(follow),
        radio.subscribe(follow),
        followOnLockScreen(mixer),
        mixer.start(),
      ];
      // The view was first taken when the context was created; this picks up what the mixer or
      // radio changed before the subscriptions.
      follow();
      return () => endings.forEach((end) => end());
    },
  };
}
