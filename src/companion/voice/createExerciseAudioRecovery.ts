/*
 * Carries a clip through loading, start and end, and swaps in a new player when the current one
 * fails. A play runs as a series of attempts: a failure drops the attempt, spends the budget and
 * begins another on a fresh player, while a second failure ends the play. Replacements are
 * remembered under the caller's prepared player, so later plays of it use the working one. They
 * belong to this object until `dispose`.
 */
import type { AudioPlayer } from "@/platform/audio";
import type { ClipSource } from "./clip";
import { createClipPlayer } from "./createClipPlayer";
import { discardPlayer, isLoaded, playExerciseAudio, quietly } from "./playExerciseAudio";

export const EXERCISE_RECOVERY_LOAD_MS = 2500;

/** Shared by all plays of one clip, so that it gets one new player in all. */
export interface RecoveryBudget {
  /**
   * Set by the first recovery and not reset here; a new object gives the clip another chance.
   */
  retried: boolean;
}

/** At most one of `onEnded`, `onSkipped` and `onFailed` is called, and none after a cancel. */
export interface RecoveryOptions {
  /** While it fails nothing starts, and the play ends silently. */
  shouldPlay(): boolean;
  budget?: RecoveryBudget;
  /** Of a new player. */
  volume?: number;
  canStart?(): boolean;
  shouldRecover?(): boolean;
  /**
   * Holds for the first attempt only; a new player starts from the beginning.
   */
  resume?: boolean;
  /** In seconds; a player that never reports its end counts as ended a second after it. */
  fallbackDuration?: number;
  /**
   * Comes again after a recovery, with the new player, so listeners belong on the player passed
   * here.
   */
  onStarted?(player: AudioPlayer): void;
  onRecover?(): void;
  onEnded?(): void;
  onSkipped?(): void;
  onFailed?(): void;
}

/** Plays prepared players, and puts a new one in the place of one that fails. */
export function createExerciseAudioRecovery() {
  const replacements = new Map<AudioPlayer, AudioPlayer>();
  const plays = new Set<{ finish(): void; skipRecovery(): void }>();
  const getPlayer = (player: AudioPlayer) => replacements.get(player) ?? player;

  function play(prepared: AudioPlayer, source: ClipSource, options: RecoveryOptions): () => void {
    const { shouldPlay, canStart = () => true, shouldRecover = () => true, fallbackDuration } = options;
    const budget = options.budget ?? { retried: false };
    let player = getPlayer(prepared);
    let isFinished = false;
    let isRecovering = false;
    let attempts = 0;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let undoAttempt: (() => void)[] = [];

    // Raising `attempts` first makes `isCurrent` false for the old attempt, so late news from its
    // player or timers is ignored.
    function dropAttempt() {
      attempts += 1;
      clearTimeout(timer);
      undoAttempt.forEach(quietly);
      undoAttempt = [];
      quietly(() => player.pause());
    }

    // The play is closed and out of `plays` before `tell` runs, so the callback may start another
    // one.
    function finish(tell?: () => void) {
      if (isFinished) return;
      isFinished = true;
      dropAttempt();
      plays.delete(own);
      tell?.();
    }

    // Ends the play itself when the answer is no: silently if it is no longer wanted, as skipped
    // if a start or recovery is refused.
    function mayRecover(): boolean {
      if (isFinished || !shouldPlay()) finish();
      else if (!canStart() || !shouldRecover()) finish(options.onSkipped);
      return !isFinished;
    }

    function recover() {
      if (!mayRecover()) return;
      if (budget.retried) return finish(options.onFailed);
      budget.retried = true;
      isRecovering = true;
      dropAttempt();
      // On the next turn, so that the screen can show the wait first.
      timer = setTimeout(replacePlayer);
      options.onRecover?.();
    }

    function replacePlayer() {
      if (!mayRecover()) return;
      // A play with a fresh budget can replace a replacement. That one is released here, the
      // prepared player never, and the entry goes first so that a failed creation leaves no
      // released player to be found.
      const earlier = replacements.get(prepared);
      if (earlier) discardPlayer(earlier);
      replacements.delete(prepared);
      try {
        player = createClipPlayer(source, { volume: options.volume });
      } catch {
        return finish(options.onFailed);
      }
      replacements.set(prepared, player);
      attempt(true, false);
    }

    function attempt(isRecovery: boolean, resume: boolean) {
      const number = ++attempts;
      const isCurrent = () => number === attempts && !isFinished && shouldPlay();
      // A finish counts only while playing, so one reported during the rewind does not end the
      // clip.
      let stage: "loading" | "starting" | "playing" = "loading";
      isRecovering = isRecovery;

      function start() {
        stage = "starting";
        if (!canStart()) return finish(options.onSkipped);
        if (isRecovery && !mayRecover()) return;
        // Ends the load limit, which would otherwise replace a player that has just loaded.
        clearTimeout(timer);
        const cancel = playExerciseAudio(player, {
          shouldPlay: () => isCurrent() && canStart(),
          resume,
          onStarted: begin,
          onFailed: recover,
        });
        undoAttempt.push(cancel);
      }

      function begin() {
        stage = "playing";
        isRecovering = false;
        if (fallbackDuration !== undefined) {
          // With a reported 3 seconds and a fallback of 2.5, the play counts as ended after 4.
          const seconds = Math.max(player.status().duration ?? 0, fallbackDuration) + 1;
          timer = setTimeout(() => isCurrent() && finish(options.onEnded), seconds * 1000);
        }
        options.onStarted?.(player);
      }

      try {
        const unsubscribe = player.subscribe((status) => {
          if (!isCurrent()) return;
          if (status.phase === "failed" || (stage === "playing" && !isLoaded(status))) recover();
          else if (stage === "playing" && status.justFinished) finish(options.onEnded);
          else if (stage === "loading" && isLoaded(status)) start();
        });
        undoAttempt.push(unsubscribe);
        const status = player.status();
        if (isLoaded(status)) start();
        else if (isRecovery && status.phase !== "failed")
          timer = setTimeout(recover, EXERCISE_RECOVERY_LOAD_MS);
        else recover();
      } catch {
        recover();
      }
    }

    const own = {
      finish: () => finish(),
      skipRecovery() {
        if (isRecovering) finish(shouldPlay() ? options.onSkipped : undefined);
      },
    };
    // Added before the first attempt, which may finish synchronously and must find its entry to
    // delete.
    plays.add(own);
    // A replacement still loading from an earlier play counts as a recovery, and so keeps its time
    // to load.
    if (shouldPlay()) attempt(player !== prepared && !isLoaded(player.status()), options.resume ?? false);
    else finish();
    return own.finish;
  }

  function stop() {
    for (const running of [...plays]) running.finish();
  }

  return {
    play,
    getPlayer,
    stop,
    cancelRecoveries() {
      // Goes over a copy, because `onSkipped` may start a play that this loop must not reach.
      for (const running of [...plays]) running.skipRecovery();
    },
    /** The caller's own players stay its own to release. */
    dispose() {
      stop();
      replacements.forEach(discardPlayer);
      replacements.clear();
    },
  };
}
