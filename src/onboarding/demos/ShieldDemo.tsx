/*
 * A compact slide-to-lock panel in which a frame closes around the intention while three
 * distracting icons are pushed aside. The track reports its width after layout, that becomes the
 * travel, and the slide hook works with it to supply the shared progress and `isLocked`. Progress
 * drives the tint, frame, hint, handle and bubbles continuously; `isLocked` switches what cannot
 * be blended, namely the icons and the badge. Each bubble adds a wobble of its own, which fades
 * out as the progress grows.
 */
import { useEffect, useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import { Icon, useTheme } from "react-native-paper";
import Animated, {
  cancelAnimation,
  interpolateColor,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { motion, radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { IntentionTicket } from "@/onboarding/scenes/IntentionTicket";
import { ramp } from "@/onboarding/scenes/sceneMotion";
import { HANDLE } from "./slideRules";
import { type LockProps, useSlideToLock } from "./useSlideToLock";

const texts = appStrings.onboarding.protection;
const INSET = 4;
/**
 * The handle with the inset above and below it; the badge takes the same height to cover the
 * track.
 */
const TRACK_HEIGHT = HANDLE + 2 * INSET;

/** `away` is where the lock pushes it: right and down are positive. */
const DISTRACTIONS = [
  { icon: "bell-ring-outline", place: { right: 8, top: 0 }, away: { x: 1, y: -1 } },
  { icon: "play-box-multiple-outline", place: { left: 8, top: 0 }, away: { x: -1, y: -1 } },
  { icon: "message-processing-outline", place: { bottom: 0, right: 8 }, away: { x: 1, y: 1 } },
] as const;

/** The shield in small, in the app's own theme: the lock frames the intention and stills what distracts. */
export function ShieldDemo({ intention, ...lock }: LockProps & { intention: string }) {
  const { colors, dark } = useTheme();
  const { inset, insetBorder } = canvasSurfaceColors[dark ? "dark" : "light"];
  // Zero until the track has been laid out, and with it the handle's shift is zero too, whatever
  // the progress.
  const [travel, setTravel] = useState(0);
  // `pan` is attached to the handle only, while `button` goes on the whole track as its Pressable
  // props.
  const { progress, isLocked, reduced, pan, button } = useSlideToLock(lock, travel);

  // A layer of its own: mixed with the dark theme's translucent white, the colour would pass through grey.
  const tint = useAnimatedStyle(() => ({ opacity: ramp(progress.get(), 0, 1) }));
  // The frame starts 8% too large and tightens to its real size: halfway through the scale is
  // 1.04.
  const frame = useAnimatedStyle(() => ({
    opacity: ramp(progress.get(), 0, 1),
    transform: [{ scale: 1.08 - 0.08 * progress.get() }],
  }));
  // Bound to the first 0.6 of the progress, so the hint is gone before the slide is complete.
  const hint = useAnimatedStyle(() => ({ opacity: ramp(progress.get(), 0.6, 0) }));
  // Negative because the handle rests at the right and moves left: with a travel of 200, a
  // progress of 0.5 shifts it by -100.
  const handle = useAnimatedStyle(() => ({ transform: [{ translateX: -progress.get() * travel }] }));

  // The bubbles are keyed by their original icon, not the one shown, so changing to the lock icon
  // updates a bubble instead of mounting it again. A new layout of the track measures the travel
  // afresh, and a track too narrow for the handle gives 0.
  return (
    <View style={[styles.panel, { backgroundColor: inset, borderColor: insetBorder }]}>
      <Animated.View style={[styles.tint, { backgroundColor: colors.primaryContainer }, tint]} />
      <View style={styles.scene}>
        {DISTRACTIONS.map((each, index) => (
          <Distraction
            {...each}
            icon={isLocked ? "lock-outline" : each.icon}
            index={index}
            key={each.icon}
            progress={progress}
            still={reduced || isLocked}
          />
        ))}
        <View style={styles.framed}>
          <Animated.View style={[styles.frame, { borderColor: colors.primary }, frame]} />
          <IntentionTicket intention={intention} />
        </View>
      </View>
      <Pressable
        {...button}
        onLayout={({ nativeEvent }) => setTravel(Math.max(0, nativeEvent.layout.width - HANDLE - 2 * INSET))}
        style={[styles.track, { backgroundColor: colors.surfaceVariant }]}
      >
        <Animated.View style={[styles.row, styles.hint, hint]}>
          <AppText numberOfLines={1} style={{ color: colors.onSurfaceVariant }} variant="labelLarge">
            {texts.slide}
          </AppText>
          <Icon color={colors.onSurfaceVariant} size={18} source="chevron-double-left" />
        </Animated.View>
        <GestureDetector gesture={pan}>
          <Animated.View
            style={[styles.handle, { backgroundColor: colors.primary }, handle]}
            testID="lock-handle"
          >
            <Icon color={colors.onPrimary} size={22} source="shield-lock-outline" />
          </Animated.View>
        </GestureDetector>
      </Pressable>
      {/* On the track, which the lock has emptied: a row of its own would not fit a low window. */}
      <View aria-live="polite" style={styles.badge}>
        {isLocked ? (
          <View style={styles.row}>
            <Icon color={colors.primary} size={18} source="shield-check" />
            <AppText style={{ color: colors.primary }} variant="labelLarge">
              {texts.locked}
            </AppText>
          </View>
        ) : null}
      </View>
    </View>
  );
}

/**
 * `icon` is widened to a string, since the parent also passes the lock icon, which is not in the
 * list.
 */
interface DistractionProps extends Omit<(typeof DISTRACTIONS)[number], "icon"> {
  index: number;
  icon: string;
  progress: SharedValue<number>;
  still: boolean;
}

function Distraction({ index, icon, place, away, progress, still }: DistractionProps) {
  const { tertiary, tertiaryContainer, surface, outlineVariant, onSurfaceVariant } = useTheme().colors;
  const drift = useSharedValue(0);
  // The bubbles start 0, 260 and 520 ms apart so that they do not sway together. Once `still` is
  // set, the drift eases back to 0. The wobble repeats without end, so the cleanup has to cancel
  // it when an input changes or the bubble goes away.
  useEffect(() => {
    const wobble = withSequence(withTiming(3, { duration: 700 }), withTiming(-3, { duration: 700 }));
    drift.set(
      still ? withTiming(0, { duration: motion.quick }) : withDelay(index * 260, withRepeat(wobble, -1)),
    );
    return () => cancelAnimation(drift);
  }, [drift, index, still]);
  // The push gains weight as the wobble loses it, so at full push the drift no longer counts. For
  // the left bubble with `pushed` at 0.5 and a drift of 3, x is -7 + 1.5 = -5.5, y is -4, the
  // opacity 0.59 and the scale 0.875.
  const look = useAnimatedStyle(() => {
    const pushed = ramp(progress.get(), 0, 1);
    return {
      opacity: 1 - 0.82 * pushed,
      backgroundColor: interpolateColor(pushed, [0, 1], [tertiaryContainer, surface]),
      borderColor: interpolateColor(pushed, [0, 1], [tertiary, outlineVariant]),
      transform: [
        { translateX: away.x * 14 * pushed + drift.get() * (1 - pushed) },
        { translateY: away.y * 8 * pushed },
        { scale: 1 - 0.25 * pushed },
      ],
    };
  });
  return (
    <Animated.View aria-hidden style={[styles.bubble, place, look]}>
      <Icon color={still ? onSurfaceVariant : tertiary} size={18} source={icon} />
    </Animated.View>
  );
}

/**
 * The badge's bottom offset equals the panel's padding, which puts it right over the track; it
 * lets touches through, and its left offset moves the text away from where the locked handle
 * rests. The tint's radius is 1 smaller to fit inside the border. The frame fills the padding of 6
 * around the ticket and adds the same 6 to its radius.
 */
const styles = StyleSheet.create({
  panel: { borderRadius: radius.card, borderWidth: 1, gap: 6, padding: space.xs },
  tint: { ...StyleSheet.absoluteFill, borderRadius: radius.card - 1 },
  scene: { alignItems: "center", justifyContent: "center", minHeight: 78 },
  framed: { maxWidth: "66%", padding: 6 },
  frame: { ...StyleSheet.absoluteFill, borderRadius: radius.row + 6, borderWidth: 2 },
  row: { alignItems: "center", flexDirection: "row-reverse", gap: space.xxs, justifyContent: "center" },
  badge: {
    bottom: space.xs,
    height: TRACK_HEIGHT,
    justifyContent: "center",
    left: HANDLE,
    pointerEvents: "none",
    position: "absolute",
    right: 0,
  },
  track: { borderRadius: radius.pill, height: TRACK_HEIGHT, justifyContent: "center" },
  hint: { paddingRight: 52 },
  handle: {
    alignItems: "center",
    borderRadius: HANDLE / 2,
    height: HANDLE,
    justifyContent: "center",
    position: "absolute",
    right: INSET,
    width: HANDLE,
  },
  bubble: {
    alignItems: "center",
    borderRadius: 18,
    borderWidth: 1,
    height: 36,
    justifyContent: "center",
    pointerEvents: "none",
    position: "absolute",
    width: 36,
  },
});
