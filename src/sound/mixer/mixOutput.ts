/*
 * Decides which sounds of the mix are heard and how loud. Changes in recitation, recording, lesson
 * video or focus lead to `followSurroundings`, which works out the permitted ids and hands them to
 * the players; `play` does the same after a choice, but starts every sound again. Volumes are not
 * stored: the players ask `volumeOf`, and both fades make them ask again. Nothing outside is
 * listened to until `start` is called, and the function it returns ends it all.
 */
import { onAppReturn } from "@/core/state/onAppReturn";
import { defaultAmbientSoundLevel, getActiveIds } from "@/sound/library/activeSounds";
import type { SoundLibraryState } from "@/sound/library/soundLibrary";
import { isAudioCaptureActive, subscribeAudioCapture } from "@/sound/session/audioSession";
import { isLessonVideoHoldingAudio, subscribeLessonVideoAudio } from "@/sound/session/lessonVideoAudio";
import { canMixWithRecitation, subscribeRecitationPolicy } from "@/sound/session/recitationPolicy";
import { createSoundTimer } from "@/sound/session/soundTimer";
import {
  getTimerAlarmAudio,
  isTimerAlarmHoldingAudio,
  subscribeTimerAlarmAudio,
} from "@/sound/session/timerAlarmAudio";
import { createAlarmFade } from "./alarmFade";
import { createDuckFade } from "./duckFade";
import { isOutsideFocusOnlyWindow, shouldPauseAmbientAudioForFocusOnly } from "./focusOnlyRules";
import { createMixPlayers } from "./mixPlayers";
import type { MixStateStore } from "./mixState";

interface Options {
  state: MixStateStore;
  getLibrary: () => SoundLibraryState;
  onError: (id: string) => void;
}

export type MixOutput = ReturnType<typeof createMixOutput>;

/** What of the mix is heard, and how loud: it gives way to speech, recitation, recordings and the alarm. */
export function createMixOutput({ state, getLibrary, onError }: Options) {
  let isFocusOnly = false;
  let focus = { isFocusSessionRunning: false, focusSessionEndsAt: null as number | null };
  const focusTimer = createSoundTimer();

  // `volumeOf` reads `duck` and `alarm`, which are declared below because they need the players.
  // It must therefore not be called while the players are being created, or it would throw.
  const players = createMixPlayers({
    fileOf: (id) => getLibrary().downloads[id]?.uri ?? null,
    volumeOf,
    onAudibleChange: (isAudible) => state.change({ isAudible }),
    onError,
  });
  const duck = createDuckFade(players.applyVolumes);
  const alarm = createAlarmFade({ isInterrupted: players.isInterrupted, onChange: players.applyVolumes });

  // A product, so one zero silences the sound. Volume 0.5, level 0.8, multiplier 1, duck factor
  // 0.5 and alarm factor 1 give 0.2. A sound the library does not list counts with multiplier 1.
  function volumeOf(id: string): number {
    const { volume, soundLevels } = state.get();
    const { outputMultiplier = 1 } = getLibrary().sounds.find((sound) => sound.id === id) ?? {};
    const level = soundLevels[id] ?? defaultAmbientSoundLevel;
    return volume * level * outputMultiplier * duck.getFactor() * alarm.getFactor();
  }

  function getFocusInputs() {
    const isChoosingSounds = state.get().isPanelVisible;
    return { ...focus, isPreferenceEnabled: isFocusOnly, isChoosingSounds, now: Date.now() };
  }

  function isHeldSilent(): boolean {
    const isOutOfFocus = shouldPauseAmbientAudioForFocusOnly(getFocusInputs());
    return isOutOfFocus || isAudioCaptureActive() || isLessonVideoHoldingAudio();
  }

  // The mix itself stays untouched: a muted or held sound remains in `activeSounds` and is found
  // again when the obstacle goes.
  function getSoundingIds(): string[] {
    const { activeSounds, isMuted } = state.get();
    return isMuted || isHeldSilent()
      ? []
      : getActiveIds(activeSounds).filter((id) => canMixWithRecitation(id));
  }

  /** Something round the mix has changed: sounds that had to give way return, others go. */
  function followSurroundings() {
    const { isPanelVisible, isPausedOutside } = state.get();
    const ids = getSoundingIds();
    // After a pause from outside, only sounds already started stay in the list, and `follow`
    // leaves those alone. So a change in the surroundings can stop a sound but not undo that
    // pause.
    players.follow(isPausedOutside ? ids.filter(players.isStarted) : ids);
    state.change({ isFocusOnlyAudition: isPanelVisible && isOutsideFocusOnlyWindow(getFocusInputs()) });
  }

  function followAlarm() {
    alarm.setTarget(getTimerAlarmAudio().nextEndAt);
    if (!isTimerAlarmHoldingAudio() && !state.get().isPausedOutside) players.restartAfterAlarm();
  }

  return {
    players,
    isHeldSilent,
    isFocusOnly: () => isFocusOnly,
    isInFocus: () => focus.isFocusSessionRunning,
    followSurroundings,
    /** After a choice of the user's: every sound of the mix starts, also one that another app has paused. */
    play(): boolean {
      state.change({ isPausedOutside: false });
      // Takes the active ids, not the sounding ones, so that a downloaded sound that is merely
      // muted or held keeps its player.
      players.releaseAllBut(getActiveIds(state.get().activeSounds));
      // With no id to start the answer is true, so choosing a mix while muted does not count as a
      // failure.
      return players.follow(getSoundingIds(), true);
    },
    setDucked: duck.setDucked,
    setFocusOnly(isEnabled: boolean) {
      isFocusOnly = isEnabled;
      followSurroundings();
    },
    setFocusSession(isRunning: boolean, endsAt: number | null) {
      focus = { isFocusSessionRunning: isRunning, focusSessionEndsAt: endsAt };
      focusTimer.clear();
      const rest = isRunning && endsAt !== null ? endsAt - Date.now() : 0;
      // Runs 1 ms past the end, so that the clock is beyond `endsAt` and not equal to it: with
      // 6000 ms left the timer gets 6001. Without an end, or with one already past, no timer runs.
      if (rest > 0) focusTimer.start(rest + 1, followSurroundings);
      followSurroundings();
    },
    start(): () => void {
      players.prepare();
      followAlarm();
      const subscriptions = [
        subscribeRecitationPolicy(followSurroundings),
        subscribeAudioCapture(followSurroundings),
        subscribeLessonVideoAudio(followSurroundings),
        subscribeTimerAlarmAudio(followAlarm),
        // Timers stand still while the app is away.
        onAppReturn(followSurroundings),
      ];
      return () => {
        // Subscriptions end first, so that no late event reaches players that have been released.
        for (const unsubscribe of subscriptions) unsubscribe();
        focusTimer.clear();
        duck.dispose();
        alarm.dispose();
        players.dispose();
      };
    },
  };
}
