/*
 * Merges the states of several players into one. Each report updates its player's entry in a map,
 * and `publish` derives the common state from all entries, with one time limit over the whole set.
 */
import { isLoaded } from "@/companion/voice/playExerciseAudio";
import type { AudioPlayer } from "@/platform/audio";
import type { AudioStatus } from "@/platform/playback";

export type AudioPreparationState = "loading" | "ready" | "failed";

/** For the whole set together. */
export const AUDIO_PREPARATION_TIMEOUT_MS = 8000;

/** Tells at once, and after every report, how far a set of players is. With `holdReady`, "ready" is final. */
export function watchAudioPreparation(
  players: readonly AudioPlayer[],
  holdReady: boolean,
  tell: (state: AudioPreparationState) => void,
): () => void {
  const states = new Map<AudioPlayer, AudioPreparationState>();
  const subscriptions: (() => void)[] = [];
  let limit: ReturnType<typeof setTimeout> | undefined;
  let hasTimedOut = false;
  let isOver = false;

  function publish() {
    if (isOver) return;
    const all = [...states.values()];
    // Also true for an empty set, which is ready at once.
    if (all.every((state) => state === "ready")) {
      clearTimeout(limit);
      limit = undefined;
      hasTimedOut = false;
      isOver = holdReady;
      return tell("ready");
    }
    // `??=` keeps the running timer, so later reports do not extend the limit. After a "ready"
    // that is not held, the next lapse starts a new one.
    limit ??= setTimeout(() => {
      hasTimedOut = true;
      publish();
    }, AUDIO_PREPARATION_TIMEOUT_MS);
    // Past the limit, a set that is still loading counts as failed, until all are ready.
    tell(hasTimedOut || all.includes("failed") ? "failed" : "loading");
  }

  for (const player of players) {
    try {
      const unsubscribe = player.subscribe((status) => {
        states.set(player, stateOf(status));
        publish();
      });
      // Stored before the status is read, so the subscription is still ended later if that read
      // throws.
      subscriptions.push(unsubscribe);
      states.set(player, stateOf(player.status()));
    } catch {
      states.set(player, "failed");
    }
  }
  // Comes after the loop, when the map has an entry for each player. With the first one alone, a
  // set could pass for ready too early.
  publish();

  return () => {
    isOver = true;
    clearTimeout(limit);
    for (const unsubscribe of subscriptions) unsubscribe();
  };
}

function stateOf(status: AudioStatus): AudioPreparationState {
  if (status.phase === "failed") return "failed";
  return isLoaded(status) ? "ready" : "loading";
}
