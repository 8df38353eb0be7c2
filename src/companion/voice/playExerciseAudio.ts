import type { AudioPlayer } from "@/platform/audio";
import type { AudioStatus } from "@/platform/playback";

export const EXERCISE_SEEK_TIMEOUT_MS = 1200;

const started = new WeakSet<AudioPlayer>();
const rewinding = new WeakSet<AudioPlayer>();

export function isLoaded({ phase }: AudioStatus): boolean {
  return phase !== "idle" && phase !== "loading" && phase !== "failed";
}

/** A player on its way out may throw, and nothing could be done about it. */
export function quietly(action: () => void): void {
  try {
    action();
  } catch {
    // See above.
  }
}

export function discardPlayer(player: AudioPlayer): void {
  quietly(() => player.pause());
  quietly(() => player.release());
}

interface StartOptions {
  shouldPlay(): boolean;
  /** Starts where the player stands. */
  resume?: boolean;
  onStarted?(): void;
  onFailed?(): void;
}

/** Starts a prepared player from its beginning. Answers the function that cancels the start. */
export function playExerciseAudio(
  player: AudioPlayer,
  { shouldPlay, resume = false, onStarted, onFailed }: StartOptions,
): () => void {
  let isOver = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  /** Whether the caller still wants to hear of it. */
  function end(): boolean {
    const isWanted = !isOver && shouldPlay();
    isOver = true;
    clearTimeout(timer);
    return isWanted;
  }

  function fail() {
    if (end()) onFailed?.();
  }

  function start() {
    if (isOver || !shouldPlay()) return void end();
    if (!isLoaded(player.status())) return fail();
    try {
      player.play();
    } catch {
      return fail();
    }
    started.add(player);
    if (end()) onStarted?.();
  }

  async function rewind() {
    rewinding.add(player);
    timer = setTimeout(fail, EXERCISE_SEEK_TIMEOUT_MS);
    try {
      player.pause();
      await player.seek(0);
    } catch {
      rewinding.delete(player);
      return fail();
    }
    rewinding.delete(player);
    start();
  }

  if (!shouldPlay()) return () => {};
  if (!isLoaded(player.status()) || rewinding.has(player)) fail();
  else if (resume || (!started.has(player) && player.status().position === 0)) start();
  else void rewind();
  return () => {
    isOver = true;
    clearTimeout(timer);
  };
}
