import { useEffect, useState } from "react";
import { video, type VideoPlayer, type VideoPlayerOptions } from "./video";

/** A player without a source that lives as long as its component. The options are read once. */
export function useVideoPlayer(options?: VideoPlayerOptions): VideoPlayer {
  const [player] = useState(() => video.createPlayer(options));
  useEffect(() => () => player.release(), [player]);
  return player;
}
