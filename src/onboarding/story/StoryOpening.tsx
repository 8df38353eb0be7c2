/*
 * Puts the story on the screen and ties it to sound, haptics and the caller. `useStory` holds beat
 * and phase; they go down to `StoryVideo`, whose reports come back through `reports` and move the
 * story on, as taps do. Effects turn changes of that state into sound commands and beat reports.
 * Once the last beat is told, the tap area gives way to a start action, which silences the sound
 * effects before it calls `onDone`.
 */
import { LinearGradient } from "expo-linear-gradient";
import { useEffect, useEffectEvent, useRef } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { lightImpactFeedback, selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { Entrance } from "@/onboarding/look/Entrance";
import { Fade } from "@/onboarding/look/Fade";
import { SceneAction } from "@/onboarding/look/SceneAction";
import { onboardingSceneColors as colors, sceneTextGlow } from "@/onboarding/look/sceneColors";
import { useAfter } from "@/onboarding/scenes/useAfter";
import type { StorySound } from "@/onboarding/speech/useStorySound";
import { useWindowSize } from "@/platform/view/window";
import { RevealWords } from "./RevealWords";
import type { BeatSchedule } from "./storyModel";
import { StoryTopBar } from "./StoryTopBar";
import { StoryVideo } from "./StoryVideo";
import { BEAT_SCHEDULES, useStory } from "./useStory";

const texts = appStrings.onboarding.story;

/** In the second beat's shot the golden light kindles after a second. */
const KINDLE = { beat: 1, atMs: 1000 };

interface Props {
  startAtEnd?: boolean;
  /**
   * Should keep its identity between renders: both sound effects depend on it, and a new object
   * would repeat their calls.
   */
  sound: Pick<StorySound, "play" | "pause" | "duckForShot">;
  /** For every beat that shows, the first one too. */
  onBeat?(beat: number): void;
  onDone(): void;
  muted: boolean;
  onToggleMuted(): void;
  onRestore?(): void;
}

/** A filmed story in three beats, moved on by taps. */
export function StoryOpening({ startAtEnd = false, sound, onBeat, onDone, ...controls }: Props) {
  // `count` is how many words of the current beat show. `isTold` can be true while the last shot
  // still runs, as soon as its words are all out.
  const { beat, phase, count, allShown, isTold, isPlaying, tap, reports } = useStory(startAtEnd);
  const { height } = useWindowSize();
  const { bottom } = useSafeAreaInsets();
  // Needs a schedule for each beat from 0 to `LAST_BEAT`, so the texts must hold at least three
  // lines.
  const { text } = BEAT_SCHEDULES[beat]!;
  /** The story is still drawn while it fades out, and must not call back the sound that fades with it. */
  const isOver = useRef(false);

  // As an effect event it calls the latest `onBeat`, yet a new callback alone doesn't report the
  // beat again. A story opened at its end reports just beat 2.
  const reportBeat = useEffectEvent(() => onBeat?.(beat));
  useEffect(() => void reportBeat(), [beat]);
  useAfter(beat === KINDLE.beat && phase === "shot", KINDLE.atMs, lightImpactFeedback);
  // Runs on mount too, when nothing plays yet, so the first call is a `pause`; `play` follows once
  // a film has drawn or the stills keep the time.
  useEffect(() => {
    if (isOver.current) return;
    if (isPlaying) sound.play();
    else sound.pause();
  }, [sound, isPlaying]);
  // Depends on the phase, not the beat: a tap that leads from shot to shot leaves the ducking as
  // it is.
  useEffect(() => {
    if (!isOver.current) sound.duckForShot(phase === "shot");
  }, [sound, phase]);

  // The feedback comes with either kind of tap, whether it brings out the remaining words or moves
  // on; `tap` decides which.
  function moveOn() {
    selectionFeedback();
    tap();
  }

  function finish() {
    // Set before `onDone`, so that effects caused by the caller's own changes already find it. A
    // ref is enough, since nothing drawn depends on it.
    isOver.current = true;
    onDone();
  }

  // Later siblings lie on top, so the order matters: the veils and words let touches through to
  // the `Pressable`, while the top bar and the start action lie above it and take their own. A
  // beat that isn't current gets `Infinity` words, or those of the beat just left would vanish one
  // by one instead of fading as a whole. The hint's `key` makes it enter anew for each beat, and
  // its slot keeps its height while empty.
  return (
    <View style={styles.story}>
      <StoryVideo {...reports} beat={beat} phase={phase} />
      <LinearGradient colors={colors.storyTop} locations={colors.storyTopStops} style={styles.topVeil} />
      <LinearGradient colors={colors.storyBottom} style={styles.bottomVeil} />
      <Pressable
        aria-label={isTold ? text : `${text} ${texts.hint}`}
        disabled={isTold}
        onPress={moveOn}
        role="button"
        style={StyleSheet.absoluteFill}
      />
      <StoryTopBar {...controls} beat={beat} />
      {BEAT_SCHEDULES.map((schedule, index) => (
        <Fade
          inMs={0}
          key={index}
          outMs={180}
          style={[styles.words, { top: Math.round(0.17 * height) }]}
          visible={index === beat}
        >
          <BeatWords count={index === beat ? count : Infinity} schedule={schedule} />
        </Fade>
      ))}
      <View style={[styles.foot, { bottom: Math.max(bottom, space.md) + space.md }]}>
        {isTold ? (
          <Entrance duration={520}>
            <SceneAction haptic="none" label={texts.start} onPress={finish} />
          </Entrance>
        ) : (
          <View style={styles.hintSlot}>{allShown ? <Hint key={beat} /> : null}</View>
        )}
      </View>
    </View>
  );
}

/**
 * `breaksAfter` counts positions in the timeline's words, so both must split the text alike: [1,
 * 4] starts new rows after the second and the fifth word.
 */
function BeatWords({ schedule, count }: { schedule: BeatSchedule; count: number }) {
  return (
    <RevealWords
      breaksAfter={schedule.breaksAfter}
      count={count}
      gap={8}
      label={schedule.text}
      textStyle={styles.word}
      words={schedule.timeline.words}
    />
  );
}

function Hint() {
  return (
    <Entrance duration={500} style={styles.hintShade}>
      <AppText style={styles.hint}>{texts.hint}</AppText>
    </Entrance>
  );
}

const styles = StyleSheet.create({
  story: { backgroundColor: colors.storyBase, flex: 1 },
  topVeil: { height: "52%", left: 0, pointerEvents: "none", position: "absolute", right: 0, top: 0 },
  bottomVeil: { bottom: 0, height: "28%", left: 0, pointerEvents: "none", position: "absolute", right: 0 },
  words: { left: space.xl, pointerEvents: "none", position: "absolute", right: space.xl },
  word: {
    ...sceneTextGlow(18),
    color: colors.ink,
    fontFamily: fontFamilies.extraBold,
    fontSize: 28,
    lineHeight: 42,
    textAlign: "center",
  },
  foot: { left: space.xl, pointerEvents: "box-none", position: "absolute", right: space.xl },
  hintSlot: { justifyContent: "center", minHeight: 56, pointerEvents: "none" },
  // The lights' reflections run through the place of the words.
  hintShade: {
    alignSelf: "center",
    backgroundColor: "rgba(5,12,22,0.6)",
    borderRadius: radius.pill,
    boxShadow: "0 0 14px 14px rgba(5,12,22,0.6)",
  },
  hint: {
    ...sceneTextGlow(),
    color: colors.inkSoft,
    fontFamily: fontFamilies.medium,
    fontSize: 15,
    lineHeight: 22,
    textAlign: "center",
  },
});
