/*
 * Shows the user's intention over a sprouting film and calls back once when that is over. A few
 * flags that only ever turn from false to true carry the sequence: the film starts or fails, taps
 * begin to count, the interlude finishes, and a short delay later the caller is told. With reduced
 * motion or a failed film, a still takes the film's place and a timer finishes instead. The tap,
 * the film's end and that timer meet in the same flag.
 */
import { Image } from "expo-image";
import { LinearGradient } from "expo-linear-gradient";
import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useBackgroundPlayback } from "@/core/background/useBackgroundPlayback";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { Entrance } from "@/onboarding/look/Entrance";
import { onboardingSceneColors as colors, sceneTextGlow } from "@/onboarding/look/sceneColors";
import { useAfter } from "@/onboarding/scenes/useAfter";
import { balancedLines } from "@/platform/view/viewStyles";
import sproutStill from "@assets/images/onboarding-sprout.jpg";
import { SproutFilm } from "./SproutFilm";

const texts = appStrings.onboarding;

/** The tap that planted the intention may be followed by a second one. */
const TAP_AFTER_MS = 1000;
const STILL_MS = 2600;
/** The still is drawn before the caller begins to fade the interlude out. */
const DONE_AFTER_MS = 80;
/** A longer intention is set smaller, or it would reach down over the sprout. */
const LONG_INTENTION = 48;

interface Props {
  intention: string;
  soundOn: boolean;
  /** Called once. */
  onDone(): void;
}

/** The intention sprouts: a short film that ends by itself or at a tap. */
export function SproutInterlude({ intention, soundOn, onDone }: Props) {
  // The app's activity only pauses or resumes the film; reduced motion replaces it with the still
  // altogether.
  const { reduceMotion, isActive } = useBackgroundPlayback();
  const { top } = useSafeAreaInsets();
  const [failed, setFailed] = useState(false);
  const [started, setStarted] = useState(false);
  const [takesTap, setTakesTap] = useState(false);
  const [finished, setFinished] = useState(false);
  const lacksFilm = reduceMotion || failed;
  // Finishing also removes the film, so its player can be let go while the still covers the last
  // 80 ms.
  const showsStill = lacksFilm || finished;

  // The wait counts from the film's start, not from mounting, so slow loading does not use it up.
  // Where there is no film, it counts from the moment the still takes over.
  useAfter(lacksFilm || started, TAP_AFTER_MS, () => setTakesTap(true));
  // Without a film the caller hears after 2600 + 80 = 2680 ms, counted from the start with reduced
  // motion and from the failure otherwise. A tap that counts can shorten this.
  useAfter(lacksFilm, STILL_MS, () => setFinished(true));
  // The end is reported from here alone. Setting `finished` again changes nothing, so a late tap
  // after the film's end cannot cause a second call.
  useAfter(finished, DONE_AFTER_MS, onDone);

  // The order is the stacking: still, film, veil, the button over the whole area, then the words.
  // The still is mounted at opacity 0 from the beginning, and the button's label carries the
  // intention and the hint for screen readers.
  return (
    <View style={styles.interlude}>
      <View aria-hidden style={styles.pictures}>
        {/* Loaded while the film plays, so that it takes the film's place without a gap. */}
        <View style={[StyleSheet.absoluteFill, !showsStill && styles.unseen]}>
          <Image
            alt=""
            contentFit="cover"
            source={sproutStill}
            style={StyleSheet.absoluteFill}
            transition={0}
          />
        </View>
        {showsStill ? null : (
          <SproutFilm
            onEnd={() => setFinished(true)}
            onFail={() => setFailed(true)}
            onStart={() => setStarted(true)}
            playing={isActive}
            soundOn={soundOn}
          />
        )}
        <LinearGradient colors={colors.storyTop} locations={[0, 0.55, 1]} style={styles.veil} />
      </View>
      <Pressable
        aria-label={`${texts.intention.label}: ${intention}. ${texts.story.hint}`}
        onPress={() => takesTap && setFinished(true)}
        role="button"
        style={StyleSheet.absoluteFill}
      />
      <Entrance delay={250} duration={520} style={[styles.words, { top: top + 112 }]}>
        <AppText style={styles.label}>{texts.intention.label}</AppText>
        <AppText
          style={[styles.intention, intention.length > LONG_INTENTION && styles.long]}
          textBreakStrategy="balanced"
        >
          {intention}
        </AppText>
      </Entrance>
    </View>
  );
}

/**
 * The words lie above the button but let touches through, so a tap on the text counts as well. An
 * intention of 48 characters keeps size 28; from 49 on it is set at 20.
 */
const styles = StyleSheet.create({
  interlude: { backgroundColor: colors.storyBase, flex: 1 },
  pictures: { inset: 0, pointerEvents: "none", position: "absolute" },
  unseen: { opacity: 0 },
  veil: { height: "52%" },
  words: { gap: space.xs, left: space.xl, pointerEvents: "none", position: "absolute", right: space.xl },
  label: {
    color: colors.inkSoft,
    fontFamily: fontFamilies.medium,
    fontSize: 15,
    lineHeight: 22,
    textAlign: "center",
  },
  intention: {
    ...sceneTextGlow(14, 2),
    ...balancedLines,
    color: colors.ink,
    fontFamily: fontFamilies.bold,
    fontSize: 28,
    lineHeight: 44,
    textAlign: "center",
  },
  long: { fontSize: 20, lineHeight: 31 },
});
