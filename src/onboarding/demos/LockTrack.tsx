/*
 * Draws a slide control whose looks all derive from one progress value, 0 at the right and 1 at
 * the left. The slide passed in owns that value, the drag gesture and the button's props; nothing
 * is decided here. The gesture is attached to the handle alone, while the button's props cover the
 * whole track. As progress grows, the handle moves, the trail lengthens behind it, the words fade
 * and the socket lights up.
 */
import { LinearGradient } from "expo-linear-gradient";
import { useId } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import { Icon } from "react-native-paper";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import Svg, { Circle, Defs, RadialGradient, Stop } from "react-native-svg";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { onboardingSceneColors as colors } from "@/onboarding/look/sceneColors";
import { ramp } from "@/onboarding/scenes/sceneMotion";
import { HANDLE } from "./slideRules";
import type { SlideToLock } from "./useSlideToLock";

/**
 * With INSET above and below, 56 - 2 * 6 = 44 is left for what lies inside the track.
 */
export const TRACK_HEIGHT = 56;
/** Between the handle and the track's edge. */
export const INSET = 6;

/**
 * Gradients run from right to left, so the first colour is where the trail begins and the last is
 * at the handle.
 */
const LEFTWARDS = { start: { x: 1, y: 0 }, end: { x: 0, y: 0 } };

/** A golden handle that leaves a trail of light on its way to the socket at the left. */
export function LockTrack({ slide }: { slide: SlideToLock }) {
  const { progress, travel, pan, button } = slide;
  // The handle is anchored at the right, hence the minus: with a travel of 240, progress 0.5 puts
  // it at -120.
  const handle = useAnimatedStyle(() => ({ transform: [{ translateX: -progress.get() * travel }] }));
  const handleGlow = useAnimatedStyle(() => ({ opacity: 0.6 + 0.4 * progress.get() }));
  // The trail starts at the track's right edge and ends exactly at the handle's left edge, which
  // lies INSET + HANDLE plus the way gone from there. Its width is animated because scaling would
  // distort the round end.
  const trail = useAnimatedStyle(() => ({ width: HANDLE + INSET + progress.get() * travel }));
  // The words are gone by the middle of the way, before the socket starts to glow at 0.6.
  const hint = useAnimatedStyle(() => ({ opacity: ramp(progress.get(), 0.5, 0) }));
  const socketGlow = useAnimatedStyle(() => ({ opacity: ramp(progress.get(), 0.6, 1) }));
  // Later children lie on top: the trail covers the words, and the handle covers the trail and, on
  // arrival, the socket.
  return (
    <Pressable {...button} style={styles.track}>
      <View style={styles.edge} />
      <Animated.View style={[styles.hint, hint]}>
        <View style={styles.rail} />
        <AppText maxFontSizeMultiplier={1.3} numberOfLines={1} style={styles.hintText}>
          {appStrings.onboarding.protection.slide}
        </AppText>
        <Icon color={colors.gold} size={18} source="chevron-double-left" />
        <View style={styles.rail} />
      </Animated.View>
      <View style={[styles.disc, styles.socket]}>
        <Animated.View style={[styles.glow, styles.socketGlow, socketGlow]} />
        <Icon color={colors.socketIcon} size={20} source="shield-outline" />
      </View>
      <Animated.View style={[styles.trail, trail]}>
        <LinearGradient {...LEFTWARDS} colors={colors.trail} style={styles.glow} />
        <LinearGradient {...LEFTWARDS} colors={colors.trailCore} style={styles.trailCore} />
      </Animated.View>
      <GestureDetector gesture={pan}>
        <Animated.View style={[styles.disc, styles.handle, handle]} testID="lock-handle">
          <Animated.View style={[styles.glow, styles.handleGlow, handleGlow]} />
          <HandleFace />
          <View>
            <Icon color={colors.actionInk} size={22} source="shield-lock-outline" />
          </View>
        </Animated.View>
      </GestureDetector>
    </Pressable>
  );
}

function HandleFace() {
  // The id goes into url(#...), so characters such as colons are stripped: ":r1:" becomes "r1". A
  // fixed id could clash with the gradient of another handle on the same page.
  const id = useId().replace(/\W/g, "");
  // The gradient's centre is at 38% of the height, which puts the brightest spot above the middle.
  return (
    <View style={styles.glow}>
      <Svg height={HANDLE} width={HANDLE}>
        <Defs>
          <RadialGradient cx="50%" cy="38%" fx="50%" fy="38%" id={id} r="62%">
            <Stop offset={0} stopColor={colors.handleCore} />
            <Stop offset={0.6} stopColor={colors.handleMid} />
            <Stop offset={1} stopColor={colors.handleEdge} />
          </RadialGradient>
        </Defs>
        <Circle cx={HANDLE / 2} cy={HANDLE / 2} fill={`url(#${id})`} r={HANDLE / 2} />
      </Svg>
    </View>
  );
}

/**
 * hint keeps HANDLE + INSET free at both ends, so the words stay clear of handle and socket.
 * trailCore is 2 high and starts at HANDLE / 2 - 1, which puts it on the handle's centre line, as
 * trail and handle share the same top. The layers that only shine let touches through.
 */
const styles = StyleSheet.create({
  track: { borderRadius: radius.pill, height: TRACK_HEIGHT },
  edge: {
    ...StyleSheet.absoluteFill,
    backgroundColor: colors.track,
    borderColor: colors.trackEdge,
    borderRadius: radius.pill,
    borderWidth: 1,
    boxShadow: colors.trackShadow,
  },
  // The rail runs on both sides of the words: through them it would strike them out.
  hint: {
    ...StyleSheet.absoluteFill,
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: 6,
    paddingHorizontal: HANDLE + INSET,
  },
  rail: { backgroundColor: colors.rail, borderRadius: 1, flex: 1, height: 2, marginHorizontal: 6 },
  hintText: {
    color: colors.inkSoft,
    flexShrink: 1,
    fontFamily: fontFamilies.medium,
    fontSize: 15,
    lineHeight: 22,
  },
  disc: {
    alignItems: "center",
    borderRadius: HANDLE / 2,
    height: HANDLE,
    justifyContent: "center",
    position: "absolute",
    top: INSET,
    width: HANDLE,
  },
  glow: { ...StyleSheet.absoluteFill, borderRadius: radius.pill, pointerEvents: "none" },
  socket: { borderColor: colors.socketEdge, borderWidth: 1, left: INSET },
  socketGlow: { backgroundColor: colors.goldSoft, boxShadow: "0 0 14px rgba(242,193,78,0.6)" },
  trail: {
    borderRadius: radius.pill,
    bottom: INSET,
    boxShadow: colors.trailGlow,
    pointerEvents: "none",
    position: "absolute",
    right: 0,
    top: INSET,
  },
  trailCore: { borderRadius: 1, height: 2, left: 22, position: "absolute", right: 44, top: HANDLE / 2 - 1 },
  handle: { cursor: "pointer", right: INSET },
  handleGlow: { boxShadow: "0 0 26px rgba(242,193,78,0.7)" },
});
