/*
 * Takes one line from the volume check through loading, an optional lead-in and playback to its
 * outcome, lowering the other sound meanwhile. Playback goes through the recovery, which may
 * change players midway. Outcomes go to `onOver`, and the owner must answer with `stop`, since
 * that is where timers, listeners and players are let go. Whatever needs undoing is pushed to
 * `undo` as it is created.
 */
import { getAppActivity } from "@/platform/appState";
import type { AudioPlayer } from "@/platform/audio";
import type { AudioStatus } from "@/platform/playback";
import type { ClipSource } from "./clip";
import { createClipPlayer } from "./createClipPlayer";
import { createExerciseAudioRecovery, EXERCISE_RECOVERY_LOAD_MS } from "./createExerciseAudioRecovery";
import { discardPlayer, isLoaded, quietly } from "./playExerciseAudio";
import { waitForSpeechVolume } from "./speechVolume";

const VOLUME = 0.65;

export type Duck = (ducked: boolean, immediate?: boolean, level?: number) => void;

interface ClipRun {
  source: ClipSource;
  duration: number;
  leadInMs?: number;
  duckLevel: number;
  duck: Duck;
  isValid(): boolean;
  show(state: { pending?: boolean; speaking?: boolean; waitsForVolume?: boolean }): void;
  onStarted(): void;
  onAudible(): void;
  /** The owner answers with `stop`. */
  onOver(outcome: "ended" | "skipped" | "failed"): void;
}

/** One accepted line, from the wait for the volume to its end. */
export function runClip(run: ClipRun) {
  const { source, duration, leadInMs, duckLevel, duck, show, onOver } = run;
  const recovery = createExerciseAudioRecovery();
  const undo: (() => void)[] = [];
  let isStopped = false;
  let isDucked = false;
  let stopFollowing = () => {};
  const isValid = () => !isStopped && run.isValid();

  function later(ms: number, action: () => void) {
    const timer = setTimeout(action, ms);
    undo.push(() => clearTimeout(timer));
  }

  // Passes on changes only, so a run that never lowered the sound does not raise it either.
  function setDucked(ducked: boolean) {
    if (ducked === isDucked) return;
    isDucked = ducked;
    // A fade would stand still with the timers of an app in the background.
    if (ducked) duck(true, false, duckLevel);
    else duck(false, getAppActivity() !== "active");
  }

  function prepare() {
    show({ waitsForVolume: false });
    let player: AudioPlayer;
    try {
      player = createClipPlayer(source, { volume: VOLUME });
    } catch {
      return onOver("failed");
    }
    undo.push(() => discardPlayer(player));
    const seconds = Math.max(duration, player.status().duration ?? 0);
    later(Math.max(20_000, seconds * 1000 + 10_000), () => onOver("failed"));

    let hasBegun = false;
    // Reached by a settled status or by the load limit, whichever is first. A failed or unloaded
    // player goes on too, because the recovery then replaces it.
    function begin() {
      if (hasBegun || !isValid()) return;
      hasBegun = true;
      if (!leadInMs) return play(player);
      setDucked(true);
      later(leadInMs, () => play(player));
    }
    function beginOnceSettled(status: AudioStatus) {
      if (isLoaded(status) || status.phase === "failed") begin();
    }
    undo.push(player.subscribe(beginOnceSettled));
    later(EXERCISE_RECOVERY_LOAD_MS, begin);
    beginOnceSettled(player.status());
  }

  // A started player may still be buffering, so only the phase `playing` counts as heard. This can
  // repeat within one line.
  function follow({ phase }: AudioStatus) {
    if (!isValid()) return;
    show({ pending: false, speaking: phase === "playing" });
    if (phase === "playing") run.onAudible();
  }

  function play(prepared: AudioPlayer) {
    recovery.play(prepared, source, {
      shouldPlay: isValid,
      volume: VOLUME,
      fallbackDuration: duration,
      onStarted(player) {
        run.onStarted();
        setDucked(true);
        stopFollowing = player.subscribe(follow);
        follow(player.status());
      },
      onRecover() {
        stopFollowing();
        // After a lead-in the sound stays lowered during the swap, as the lead-in is not repeated.
        if (!leadInMs) setDucked(false);
        show({ speaking: false, pending: true });
      },
      onEnded: () => onOver("ended"),
      onSkipped: () => onOver("skipped"),
      onFailed: () => onOver("failed"),
    });
  }

  return {
    // The owner stores the run before calling this, so that its `stop` can reach it from any
    // outcome.
    start() {
      const cancel = waitForSpeechVolume({
        valid: isValid,
        onWaiting: () => show({ waitsForVolume: true }),
        onReady: prepare,
        onExpired: () => onOver("skipped"),
      });
      undo.push(cancel);
    },
    stop() {
      isStopped = true;
      // Newest first, with listeners gone before the player they follow. Emptying the list makes a
      // second stop harmless, and a step that throws does not hold up the rest.
      for (const step of [stopFollowing, recovery.dispose, ...undo.splice(0).reverse()]) quietly(step);
      setDucked(false);
    },
  };
}
