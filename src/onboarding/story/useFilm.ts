import { useEffect, useEffectEvent, useState } from "react";
import { useVideoPlayer } from "@/platform/useVideoPlayer";
import type { VideoPlayer, VideoPlayerOptions, VideoSource } from "@/platform/video";

/** A film that has drawn nothing for this long, though it could, has failed. */
export const FIRST_FRAME_LIMIT_MS = 8000;

export interface Film {
  player: VideoPlayer;
  /** Both are about the source that is asked for now, never about an earlier one. */
  isLoaded: boolean;
  hasFrame: boolean;
}

/** A player that holds `source`, paused. The options are read once. */
export function useFilm(source: VideoSource, options: VideoPlayerOptions, onFail: () => void): Film {
  const player = useVideoPlayer({ mixing: "mix", keepsAwake: false, casts: false, ...options });
  const [loaded, setLoaded] = useState<VideoSource | null>(null);
  const [drawn, setDrawn] = useState<VideoSource | null>(null);
  const fail = useEffectEvent(onFail);

  useEffect(() => {
    let isWanted = true;
    const subscriptions = [
      player.on("firstFrame", () => setDrawn(source)),
      player.on("status", (status) => status === "error" && fail()),
      player.on("refused", () => fail()),
    ];
    player.setSource(source).then(
      () => isWanted && setLoaded(source),
      () => isWanted && fail(),
    );
    return () => {
      isWanted = false;
      for (const unsubscribe of subscriptions) unsubscribe();
    };
  }, [player, source]);

  return { player, isLoaded: loaded === source, hasFrame: drawn === source };
}

/** Tells a film, once it is loaded, to play or to pause, or leaves it as it is. */
export function useFilmCommand(
  { player, isLoaded }: Film,
  command: "play" | "pause" | "leave",
  onFail: () => void,
): void {
  const fail = useEffectEvent(onFail);
  useEffect(() => {
    if (!isLoaded || command === "leave") return;
    try {
      player[command]();
    } catch {
      fail();
    }
  }, [player, isLoaded, command]);
}
