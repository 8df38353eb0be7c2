/*
 * Shows a short-lived bubble that follows the store's hint from "pending" to "shown" and then to
 * dismissal. One hook runs the timers and tells whether the bubble should be seen; the component
 * keeps it mounted beyond that until the fade-out reports its end. With a screen reader the hint
 * is spoken instead, and no bubble is revealed.
 */
import { useEffect, useState } from "react";
import { AccessibilityInfo, Pressable, StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { AppText } from "@/core/look/AppText";
import { lightSurfaceColors } from "@/core/look/colorSets";
import { fontFamilies } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";

/**
 * Counts unbroken audible time: silence, or `canShow` turning false, cancels the wait, and the
 * next one starts from zero.
 */
const REVEAL_DELAY_MS = 1200;
const STAY_MS = 7000;
const SLIDE = 6;
/** From the point under the button to the bubble's near edge. */
const OVERHANG = 26;

interface Props {
  /** The point under the sound button, in the view that surrounds both. */
  anchor: { x: number; y: number; containerWidth: number };
  canShow: boolean;
  reduceMotion: boolean;
  screenReaderEnabled: boolean;
}

/** A bubble under the sound button, for sound that started by itself. */
export function AmbientAutoplayHint({ anchor, canShow, reduceMotion, screenReaderEnabled }: Props) {
  const isShown = useHintCourse(canShow, screenReaderEnabled);
  // The bubble stays until it has faded out.
  const [isMounted, setMounted] = useState(isShown);
  // Setting state while rendering makes React render again at once, so the bubble doesn't arrive a
  // commit late. The check on `isMounted` keeps this from looping.
  if (isShown && !isMounted) setMounted(true);
  if (!isMounted) return null;
  return <Bubble anchor={anchor} isShown={isShown} reduceMotion={reduceMotion} setMounted={setMounted} />;
}

interface BubbleProps extends Pick<Props, "anchor" | "reduceMotion"> {
  isShown: boolean;
  setMounted: (isMounted: boolean) => void;
}

function Bubble({ anchor, isShown, reduceMotion, setMounted }: BubbleProps) {
  const { colors, dark } = useTheme();
  const openPanel = useAmbientAudio((audio) => audio.openPanel);
  const style = useBubbleMotion(isShown, reduceMotion, setMounted);

  const { title, action } = appStrings.ambientAudio.autoplayHint;
  // The bubble is pinned on the side nearer to the anchor and grows towards the middle. In a
  // container 400 wide, an anchor at 40 gives left 14, and one at 360 gives right 14.
  const isLeft = anchor.x <= anchor.containerWidth / 2;
  const edge = isLeft
    ? { left: anchor.x - OVERHANG }
    : { right: anchor.containerWidth - anchor.x - OVERHANG };
  // The arrow takes the same colours as the bubble; with others it would stand out as a separate
  // square.
  const surface = dark
    ? { backgroundColor: colors.elevation.level5, borderColor: colors.outlineVariant }
    : { backgroundColor: lightSurfaceColors.dialog, borderColor: lightSurfaceColors.contentBorder };
  // While fading out, the bubble is still mounted but lets touches through to what lies beneath.
  return (
    <Animated.View
      style={[styles.place, { top: anchor.y + 10, pointerEvents: isShown ? "auto" : "none" }, edge, style]}
    >
      <Pressable
        role="button"
        aria-label={`${title}. ${action}`}
        onPress={openPanel}
        style={[styles.bubble, surface, { shadowColor: colors.shadow }]}
      >
        <Animated.View style={[styles.arrow, surface, isLeft ? styles.arrowLeft : styles.arrowRight]} />
        <AppText style={[styles.title, { color: colors.onSurface }]}>{title}</AppText>
        <AppText style={[styles.action, { color: colors.onSurfaceVariant }]}>{action}</AppText>
      </Pressable>
    </Animated.View>
  );
}

/** Waits until the sound has been heard for a moment, and goes when it falls silent. */
function useHintCourse(canShow: boolean, screenReaderEnabled: boolean): boolean {
  const hint = useAmbientAudio((audio) => audio.autoplayHint);
  const isHeard = useAmbientAudio((audio) => audio.isPlaying && !audio.isMuted);
  const reveal = useAmbientAudio((audio) => audio.revealAutoplayHint);
  const dismiss = useAmbientAudio((audio) => audio.dismissAutoplayHint);
  const isWelcome = canShow && isHeard;

  // Sound heard for 800 ms and then muted leaves the hint pending, because the cleanup drops the
  // timer. `reveal` and `dismiss` are dependencies, so they must keep their identity between
  // renders or the wait would start over.
  useEffect(() => {
    if (hint !== "pending" || !isWelcome) return;
    const timer = setTimeout(() => {
      if (!screenReaderEnabled) return reveal();
      AccessibilityInfo.announceForAccessibility(appStrings.ambientAudio.autoplayHint.accessibility);
      dismiss();
    }, REVEAL_DELAY_MS);
    return () => clearTimeout(timer);
  }, [hint, isWelcome, screenReaderEnabled, reveal, dismiss]);

  // Losing the sound or the permission to show dismisses the hint at once; otherwise it goes after
  // seven seconds.
  useEffect(() => {
    if (hint !== "shown") return;
    if (!isWelcome) return dismiss();
    const timer = setTimeout(dismiss, STAY_MS);
    return () => clearTimeout(timer);
  }, [hint, isWelcome, dismiss]);

  return hint === "shown";
}

function useBubbleMotion(isShown: boolean, reduceMotion: boolean, setMounted: BubbleProps["setMounted"]) {
  const opacity = useSharedValue(0);
  // With reduced motion the slide is dropped and the fade stays.
  const slide = reduceMotion ? 0 : SLIDE;
  useEffect(() => {
    if (isShown) {
      opacity.set(withTiming(1, { duration: 260, easing: Easing.out(Easing.cubic) }));
      return;
    }
    opacity.set(
      withTiming(0, { duration: 180, easing: Easing.in(Easing.cubic) }, (isFinished) => {
        // A fade-out cut short by a new fade-in reports false, so a bubble shown again isn't
        // unmounted. The callback runs on the UI thread, and the state setter has to be scheduled
        // back to the React Native thread.
        if (isFinished) scheduleOnRN(setMounted, false);
      }),
    );
  }, [isShown, opacity, setMounted]);
  // While appearing, the offset follows the opacity: -6 at 0, -3 at 0.5 and 0 at 1, so the bubble
  // sinks into place. While hiding it stays at 0 and just fades.
  return useAnimatedStyle(() => ({
    opacity: opacity.get(),
    transform: [{ translateY: isShown ? (opacity.get() - 1) * slide : 0 }],
  }));
}

/**
 * The arrow is a square turned by 45 degrees. Borders on its left and top alone become the two
 * edges of the tip, and its fill covers the bubble's border beneath.
 */
const styles = StyleSheet.create({
  place: { maxWidth: 260, position: "absolute", zIndex: 30 },
  bubble: {
    borderRadius: 16,
    borderWidth: 1,
    elevation: 6,
    gap: 2,
    paddingHorizontal: 16,
    paddingVertical: 12,
    shadowOffset: { width: 0, height: 4 },
    shadowOpacity: 0.16,
    shadowRadius: 12,
  },
  arrow: {
    borderLeftWidth: 1,
    borderTopWidth: 1,
    height: 12,
    position: "absolute",
    top: -7,
    transform: [{ rotate: "45deg" }],
    width: 12,
  },
  arrowLeft: { left: 20 },
  arrowRight: { right: 20 },
  title: { fontFamily: fontFamilies.bold, fontSize: 14, lineHeight: 22 },
  action: { fontFamily: fontFamilies.medium, fontSize: 13, lineHeight: 20 },
});
