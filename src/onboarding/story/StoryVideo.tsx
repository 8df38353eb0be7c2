import { useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useBackgroundPlayback } from "@/core/background/useBackgroundPlayback";
import { onboardingSceneColors as colors } from "@/onboarding/look/sceneColors";
import { Still } from "./Still";
import { type FilmReports, StoryFilms } from "./StoryFilms";
import type { StoryState } from "./storyModel";
import { STORY_POSTERS } from "./storyPosters";

const COVER_FADE_MS = 360;
const CROSSFADE_MS = 420;

interface Props extends StoryState, FilmReports {
  /** Stills stand in for the films, and the story has to keep its own time. */
  onStills(showsStills: boolean): void;
}

/** The story's moving ground. A still covers it whenever no film has a picture. */
export function StoryVideo({ onStills, ...props }: Props) {
  const { beat, phase } = props;
  const { reduceMotion, isActive } = useBackgroundPlayback();
  const [failed, setFailed] = useState(false);
  const [hasPicture, setPicture] = useState(false);
  const showsStills = reduceMotion || failed;
  /** The beat at which the stills took over: that one is cut to, since nothing lies beneath it. */
  const [firstStill, setFirstStill] = useState(beat);
  if (!showsStills && firstStill !== beat) setFirstStill(beat);

  const reportStills = useEffectEvent(onStills);
  useEffect(() => reportStills(showsStills), [showsStills]);

  const cover = phase === "shot" ? Math.max(0, beat - 1) : beat;
  return (
    <View aria-hidden style={styles.ground}>
      {showsStills ? null : (
        <StoryFilms {...props} active={isActive} onFail={() => setFailed(true)} onPicture={setPicture} />
      )}
      {STORY_POSTERS.slice(0, beat + 2).map((source, index) => {
        // An earlier still stays under the one that fades in, or the picture would dip to the ground.
        const shown = showsStills ? index <= beat : !hasPicture && index <= cover;
        const fadeIn = showsStills && index > firstStill ? CROSSFADE_MS : 0;
        const fadeOut = index === cover ? COVER_FADE_MS : 0;
        return <Still fadeMs={shown ? fadeIn : fadeOut} key={index} shown={shown} source={source} />;
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  ground: { backgroundColor: colors.storyBase, inset: 0, pointerEvents: "none", position: "absolute" },
});
