/*
 * Folds the states of several players into one flag and reports only its changes. Watching a
 * player subscribes to it, and each of its reports leads to a refresh, which asks all watched
 * players anew. A change in what isCounted answers reaches nobody by itself, so the caller must
 * then call refresh.
 */
import type { AudioPlayer } from "@/platform/audio";

interface Options {
  onAudibleChange: (isAudible: boolean) => void;
  /** Whether a sound would be heard now if it plays. */
  isCounted: (id: string) => boolean;
  onPlayerError?: (id: string) => void;
}

/** Tells whether any of several players can be heard. */
export function createAmbientPlaybackObserver({ onAudibleChange, isCounted, onPlayerError }: Options) {
  const watched = new Map<string, { player: AudioPlayer; unsubscribe: () => void }>();
  let isAudible = false;

  function refresh() {
    const next = [...watched].some(
      ([id, { player }]) => player.status().phase === "playing" && isCounted(id),
    );
    if (next === isAudible) return;
    // Set before the callback, so that a refresh made from within it finds the new value and stays
    // quiet.
    isAudible = next;
    onAudibleChange(next);
  }
  function drop(id: string) {
    watched.get(id)?.unsubscribe();
    watched.delete(id);
  }

  return {
    watch(id: string, player: AudioPlayer) {
      if (watched.get(id)?.player === player) return;
      drop(id);
      const unsubscribe = player.subscribe(({ phase }) => {
        if (phase === "failed") onPlayerError?.(id);
        refresh();
      });
      watched.set(id, { player, unsubscribe });
      refresh();
    },
    refresh,
    forget(id: string) {
      drop(id);
      refresh();
    },
    /** Says nothing more. */
    dispose() {
      for (const id of watched.keys()) drop(id);
    },
  };
}
