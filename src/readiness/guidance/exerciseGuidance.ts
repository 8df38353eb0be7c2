import { canSound } from "@/companion/voice/canSound";
import type { ClipSource } from "@/companion/voice/clip";
import { createClipPlayer } from "@/companion/voice/createClipPlayer";
import {
  createExerciseAudioRecovery,
  type RecoveryBudget,
} from "@/companion/voice/createExerciseAudioRecovery";
import { discardPlayer } from "@/companion/voice/playExerciseAudio";
import { acquireReadinessAudio, READINESS_AUDIO_PRIORITY } from "@/companion/voice/readinessAudioLock";
import type { Duck } from "@/companion/voice/runClip";
import { changeFields, createSignal } from "@/core/state/signal";
import type { AudioPlayer } from "@/platform/audio";
import { GUIDANCE_VOLUME } from "./completionBowl";
import { type AudioPreparationState, watchAudioPreparation } from "./watchAudioPreparation";

export interface GuidanceCues {
  sources: readonly ClipSource[];
  /** The share of the exercise at which each begins, ascending. */
  thresholds: readonly number[];
}

export interface GuidanceMoment {
  /** The last cue that the exercise has reached. */
  index: number;
  running: boolean;
  complete: boolean;
  /** It stands at its beginning. */
  reset: boolean;
  /** Its screen and the app are in front, and the mute switch is known. */
  present: boolean;
  muted: boolean;
}

interface Slot {
  source: ClipSource;
  player: AudioPlayer;
  budget: RecoveryBudget;
}

export function guidanceCueIndex(progress: number, thresholds: readonly number[]): number {
  return thresholds.findLastIndex((threshold) => progress >= threshold);
}

/** Equal for equal sources, whichever objects hold them. */
export const keyOfSources = (sources: readonly ClipSource[]) => JSON.stringify(sources);

/** The voice of a timed exercise: only the latest cue reached is heard, and each only once. */
export function createExerciseGuidance(duck: Duck) {
  const recovery = createExerciseAudioRecovery();
  const state = createSignal({
    /** Whose `preparation` it is. */
    sourcesKey: "",
    preparation: "loading" as AudioPreparationState,
    speaking: false,
    playbackFailed: false,
  });
  let slots: Slot[] = [];
  let moment: GuidanceMoment | null = null;
  let lastStarted = -1;
  /** The cue that a resume goes on with. */
  let resumable: number | null = null;
  let isDucked = false;
  let releaseLock = () => {};
  let stopWatching = () => {};

  function setDucked(ducked: boolean) {
    if (ducked === isDucked) return;
    isDucked = ducked;
    duck(ducked, !ducked);
  }

  function silence() {
    recovery.stop();
    releaseLock();
    changeFields(state, { speaking: false });
  }

  function stop() {
    silence();
    setDucked(false);
  }

  function pass(index: number) {
    lastStarted = index;
    resumable = null;
    stop();
  }

  function play({ source, player, budget }: Slot, { index, running }: GuidanceMoment, resume: boolean) {
    recovery.play(player, source, {
      shouldPlay: () => moment?.present === true,
      budget,
      resume,
      volume: GUIDANCE_VOLUME,
      onStarted() {
        lastStarted = resumable = index;
        changeFields(state, { speaking: true, playbackFailed: false });
        setDucked(running);
      },
      onRecover() {
        changeFields(state, { speaking: false });
        setDucked(false);
      },
      onEnded() {
        resumable = null;
        changeFields(state, { speaking: false });
      },
      onSkipped: () => pass(index),
      onFailed() {
        changeFields(state, { playbackFailed: true });
        pass(index);
      },
    });
  }

  function step() {
    if (!moment) return;
    const { index, running, complete, reset, present, muted } = moment;
    // The ambient sound stays low from one cue to the next, or it would pump.
    silence();
    if (reset) {
      for (const slot of slots) slot.budget.retried = false;
      changeFields(state, { playbackFailed: false });
      return pass(-1);
    }
    const slot = slots[index];
    if (!present || !slot) return stop();
    if (muted || !canSound(slot)) return pass(index);
    if (state.get().preparation !== "ready" || !(running || complete)) return stop();
    const lock = acquireReadinessAudio(READINESS_AUDIO_PRIORITY.exercise, stop);
    if (!lock) return stop();
    releaseLock = lock;
    setDucked(running);
    if (index > lastStarted) play(slot, moment, false);
    else if (running && index === resumable) play(slot, moment, true);
    else if (!running) stop();
  }

  return {
    state,
    stop,
    /** A cue that keeps its source and place keeps its player. */
    load(sources: readonly ClipSource[]): void {
      stopWatching();
      stop();
      const earlier = slots;
      slots = sources.map((source, index) => {
        const kept = earlier[index];
        if (kept && keyOfSources([kept.source]) === keyOfSources([source])) return kept;
        return {
          source,
          player: createClipPlayer(source, { volume: GUIDANCE_VOLUME }),
          budget: { retried: false },
        };
      });
      for (const slot of earlier) if (!slots.includes(slot)) discardPlayer(slot.player);
      changeFields(state, { sourcesKey: keyOfSources(sources), preparation: "loading" });
      const players = slots.map((slot) => slot.player);
      stopWatching = watchAudioPreparation(players, true, (preparation) => {
        if (preparation === state.get().preparation) return;
        changeFields(state, { preparation });
        step();
      });
    },
    /** To be told only of a change: each first silences the cue that sounds. */
    follow(next: GuidanceMoment): void {
      moment = next;
      step();
    },
    dispose(): void {
      moment = null;
      stopWatching();
      stop();
      recovery.dispose();
      for (const { player } of slots) discardPlayer(player);
      slots = [];
    },
  };
}
