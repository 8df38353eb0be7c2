import { discardPlayer, isLoaded } from "@/companion/voice/playExerciseAudio";
import { audio } from "@/platform/audio";
import type { AudioStatus } from "@/platform/playback";
import { bundledAudioPlayerOptions } from "@/sound/session/audioPlayers";

interface Options {
  volume: number;
  /** For loading and playing together. */
  limitMs: number;
  /** Asked again when the sound has loaded. */
  mayStart?(): boolean;
  onOver?(): void;
}

/** A short sound on a player of its own; a failure is silence. Answers the function that cuts it off. */
export function playOnce(source: number, { volume, limitMs, mayStart, onOver }: Options): () => void {
  const limit = setTimeout(stop, limitMs);
  let release = () => {};
  let stage: "loading" | "playing" | "over" = "loading";

  function stop() {
    if (stage === "over") return;
    stage = "over";
    clearTimeout(limit);
    release();
    onOver?.();
  }

  try {
    const player = audio.createPlayer({ ...bundledAudioPlayerOptions, source, volume });
    const follow = (status: AudioStatus) => {
      if (status.justFinished || status.phase === "failed") return stop();
      if (stage !== "loading" || !isLoaded(status)) return;
      if (mayStart?.() === false) return stop();
      stage = "playing";
      player.play();
    };
    const unsubscribe = player.subscribe(follow);
    release = () => {
      unsubscribe();
      discardPlayer(player);
    };
    follow(player.status());
  } catch {
    stop();
  }
  return stop;
}
