/*
 * Plays the sprout film under a still that covers it until the first frame is there, and reports
 * start, end and failure to its parent. Load state, first frame and the parent's `playing` combine
 * into one flag that drives the play and pause commands. The timers hang on the same state: one
 * gives up on a missing frame, one gives a haptic pulse, one holds the last picture before the end
 * is told.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { StyleSheet } from "react-native";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { useLasting } from "@/core/state/useLasting";
import { useAfter } from "@/onboarding/scenes/useAfter";
import { VideoView } from "@/platform/video";
import sproutFilm from "@assets/images/onboarding-sprout.mp4";
import { setFilmSound } from "./setFilmSound";
import { Still } from "./Still";
import { STORY_POSTERS } from "./storyPosters";
import { FIRST_FRAME_LIMIT_MS, useFilm, useFilmCommand } from "./useFilm";

/** Some players draw nothing until they play. */
const FIRST_FRAME_WAIT_MS = 2500;
const SOIL_PARTS_AT_MS = 1000;
const LAST_PICTURE_MS = 500;

interface Props {
  playing: boolean;
  soundOn: boolean;
  /**
   * Told each time the film begins to run, so again after a pause; the receiver has to bear
   * repeats.
   */
  onStart(): void;
  onEnd(): void;
  onFail(): void;
}

/** It begins on the story's last picture, which covers it until it has its own. */
export function SproutFilm({ playing, soundOn, onStart, onEnd, onFail }: Props) {
  const film = useFilm(sproutFilm, { muted: !soundOn }, onFail);
  const { player, isLoaded, hasFrame } = film;
  const hasWaited = useLasting(isLoaded, FIRST_FRAME_WAIT_MS);
  const [hasEnded, setEnded] = useState(false);
  const [wasFelt, setFelt] = useState(false);
  // A film that has ended would start again.
  const runs = playing && isLoaded && (hasFrame || hasWaited) && !hasEnded;

  useEffect(() => setFilmSound(player, soundOn), [player, soundOn]);
  useEffect(() => player.on("end", () => setEnded(true)), [player]);
  useFilmCommand(film, runs ? "play" : "pause", onFail);
  // The effect event reads the newest callback, so a parent that passes a new function on each
  // render does not trigger another report.
  const reportStart = useEffectEvent(onStart);
  useEffect(() => {
    if (runs) reportStart();
  }, [runs]);
  useAfter(playing && !hasFrame, FIRST_FRAME_LIMIT_MS, onFail);
  useAfter(hasEnded, LAST_PICTURE_MS, onEnd);
  // `wasFelt` turns the condition off for good, so a pause and a resume after the pulse do not
  // bring a second one.
  useAfter(runs && !wasFelt, SOIL_PARTS_AT_MS, () => {
    setFelt(true);
    successFeedback();
  });

  // The still comes after the video and so lies over it, fading out in 240 ms once a frame exists.
  return (
    <>
      <VideoView fit="cover" player={player} style={StyleSheet.absoluteFill} />
      <Still fadeMs={240} shown={!hasFrame} source={STORY_POSTERS[2]} />
    </>
  );
}
