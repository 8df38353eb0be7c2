import { Image } from "expo-image";
import { useEffect, useEffectEvent, useLayoutEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useLasting } from "@/core/state/useLasting";
import { useAfter } from "@/onboarding/scenes/useAfter";
import { VideoView } from "@/platform/video";
import loop1 from "@assets/images/onboarding-story-loop-1.mp4";
import loop2 from "@assets/images/onboarding-story-loop-2.mp4";
import loop3 from "@assets/images/onboarding-story-loop-3.mp4";
import shot1 from "@assets/images/onboarding-story-shot-1.mp4";
import shot2 from "@assets/images/onboarding-story-shot-2.mp4";
import shot3 from "@assets/images/onboarding-story-shot-3.mp4";
import { LAST_BEAT, type StoryState } from "./storyModel";
import { STORY_POSTERS } from "./storyPosters";
import { FIRST_FRAME_LIMIT_MS, useFilm, useFilmCommand } from "./useFilm";

const STORY_SHOTS = [shot1, shot2, shot3];
const STORY_LOOPS = [loop1, loop2, loop3];

/** The next film has run this long, unseen, when it takes the screen. */
const HAND_OVER_MS = 300;
/** Then the film that left the screen stops, and its player takes the next one. */
const PAUSE_AFTER_MS = 620;
const LOAD_AFTER_MS = 680;

export interface FilmReports {
  /** Both name their beat, since a tap may have overtaken them. */
  onShotTime(seconds: number, beat: number): void;
  onShotEnd(beat: number): void;
  /** The pictures move. */
  onPlaying(isPlaying: boolean): void;
}

interface Props extends StoryState, FilmReports {
  active: boolean;
  /** Whether the player on the screen has something to show. */
  onPicture(hasPicture: boolean): void;
  onFail(): void;
}

/**
 * Two players take turns, one for the shots and one for the loops; the unseen one loads what comes
 * next. Both stay muted: a browser refuses any other film until the page has been touched.
 */
export function StoryFilms({ beat, phase, active, onFail, ...reports }: Props) {
  const [front, setFront] = useState(phase);
  const loadsAhead = useLasting(`${beat} ${phase}`, LOAD_AFTER_MS) && front === phase;
  const [loopBeat, setLoopBeat] = useState(beat);
  if (loopBeat !== beat && (phase === "loop" || loadsAhead)) setLoopBeat(beat);
  const shotBeat = phase === "loop" && loadsAhead ? Math.min(beat + 1, LAST_BEAT) : beat;

  const shot = useFilm(STORY_SHOTS[shotBeat]!, { muted: true, positionInterval: 100 }, onFail);
  const loop = useFilm(STORY_LOOPS[loopBeat]!, { muted: true, loop: true }, onFail);
  const films = { shot, loop };
  const current = films[phase];
  useAfter(current.isLoaded && front !== phase, HAND_OVER_MS, () => setFront(phase));
  useAfter(active && !current.hasFrame, FIRST_FRAME_LIMIT_MS, onFail);

  const isHandedOver = useLasting(current.isLoaded && phase, PAUSE_AFTER_MS);
  // The film that leaves the screen goes on for a moment, if it was running.
  const due = active ? "play" : "pause";
  const leaving = active && !isHandedOver ? "leave" : "pause";
  useFilmCommand(shot, phase === "shot" ? due : leaving, onFail);
  useFilmCommand(loop, phase === "loop" ? due : leaving, onFail);

  const holdsShot = shot.isLoaded && shotBeat === beat;
  const reportTime = useEffectEvent((seconds: number) => holdsShot && reports.onShotTime(seconds, beat));
  const reportEnd = useEffectEvent(() => holdsShot && reports.onShotEnd(beat));
  useEffect(() => shot.player.on("position", (seconds) => reportTime(seconds)), [shot.player]);
  useEffect(() => shot.player.on("end", () => reportEnd()), [shot.player]);

  const hasPicture = films[front].hasFrame;
  const [hasBegun, setBegun] = useState(false);
  if (hasPicture && !hasBegun) setBegun(true);
  const reportPicture = useEffectEvent(reports.onPicture);
  const reportPlaying = useEffectEvent(reports.onPlaying);
  // Before the screen is drawn, so that the still is up when the player lets go of its film.
  useLayoutEffect(() => reportPicture(hasPicture), [hasPicture]);
  useEffect(() => reportPlaying(hasBegun && active), [hasBegun, active]);

  return (
    <>
      {/* A browser stops drawing a film that is covered, and is a frame late when it is uncovered. */}
      <Image
        alt=""
        contentFit="cover"
        source={STORY_POSTERS[loopBeat]}
        style={StyleSheet.absoluteFill}
        transition={0}
      />
      <VideoView fit="cover" player={loop.player} style={StyleSheet.absoluteFill} />
      <View style={[StyleSheet.absoluteFill, front !== "shot" && styles.unseen]} testID="story-shot">
        <VideoView fit="cover" player={shot.player} style={StyleSheet.absoluteFill} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({ unseen: { opacity: 0 } });
