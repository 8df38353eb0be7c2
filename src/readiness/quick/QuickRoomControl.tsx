/*
 * Draws the round button that pauses or resumes the minute, inside a ring that fills as time
 * passes. The elapsed time becomes a share of the minute, the share becomes a dash offset, and the
 * offset reaches the upper circle as an animated prop. The button keeps no clock of its own: a
 * press goes out through onPress, and icon, label and ring follow the props that come back.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { ActivityIndicator, Icon } from "react-native-paper";
import Animated, { useAnimatedProps, useDerivedValue, withTiming } from "react-native-reanimated";
import Svg, { Circle } from "react-native-svg";
import { appStrings } from "@/core/texts/appStrings";
import { nightRoomColors as night } from "@/readiness/look/exerciseColors";
import { snap } from "@/readiness/visual/lensGeometry";
import { TICK_TIMING } from "./QuickBreathRing";
import { QUICK_READINESS_DURATION_MS } from "./quickMoodPlans";

/**
 * Wrapped once, outside the component: a wrapper made during render would be a new component type
 * each time, and the circle would remount.
 */
const AnimatedCircle = Animated.createAnimatedComponent(Circle);

const texts = appStrings.mentalExercises.quick;
const SIZE = 64;
/**
 * The radius leaves room for the stroke: 30 plus half of 2 is 31, within the 32 from centre to
 * edge.
 */
const RING = { cx: 32, cy: 32, r: 30, fill: "none", stroke: night.mist, strokeWidth: 2 };
const LENGTH = 2 * Math.PI * RING.r;

interface Props {
  running: boolean;
  elapsedMs: number;
  /**
   * While set, presses are disabled and a spinner replaces the icon.
   */
  busy: boolean;
  onPress(): void;
}

/** Pauses and resumes; its ring fills with the minute. */
export function QuickRoomControl({ running, elapsedMs, busy, onPress }: Props) {
  const share = useDerivedValue(() => withTiming(elapsedMs / QUICK_READINESS_DURATION_MS, TICK_TIMING));
  // It moves three points a second, so most frames have nothing to draw.
  const offset = useDerivedValue(() => snap(LENGTH * (1 - share.get()), 4));
  // The one dash is as long as the ring, so an offset of LENGTH (about 188.5) hides it and 0 shows
  // it whole. At 15 s the offset is about 141, which leaves a quarter drawn.
  const arc = useAnimatedProps(() => ({ strokeDashoffset: offset.get() }));
  const seconds = Math.floor(elapsedMs / 1000);
  return (
    <Pressable
      aria-busy={busy}
      aria-label={running ? texts.pause : texts.resume}
      aria-valuemax={QUICK_READINESS_DURATION_MS / 1000}
      aria-valuemin={0}
      aria-valuenow={seconds}
      aria-valuetext={texts.progress(seconds)}
      disabled={busy}
      hitSlop={8}
      onPress={onPress}
      role="button"
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <View style={styles.ring}>
        <Svg height={SIZE} width={SIZE}>
          <Circle {...RING} strokeOpacity={0.18} />
          <AnimatedCircle
            {...RING}
            animatedProps={arc}
            strokeDasharray={[LENGTH, LENGTH]}
            strokeLinecap="round"
            strokeOpacity={0.9}
          />
        </Svg>
      </View>
      {busy ? (
        <ActivityIndicator color={night.text} size={18} />
      ) : (
        <View style={!running && styles.play}>
          <Icon color={night.text} size={26} source={running ? "pause" : "play"} />
        </View>
      )}
    </Pressable>
  );
}

/**
 * The ring is out of the layout, so the icon alone is centred; it is turned because an SVG
 * circle's stroke begins at three o'clock, not at the top.
 */
const styles = StyleSheet.create({
  button: {
    alignItems: "center",
    backgroundColor: night.sheet,
    borderColor: night.border,
    borderRadius: SIZE / 2,
    borderWidth: StyleSheet.hairlineWidth,
    height: SIZE,
    justifyContent: "center",
    width: SIZE,
  },
  pressed: { opacity: 0.8 },
  ring: { position: "absolute", transform: [{ rotate: "-90deg" }] },
  // A triangle looks centred only a little to the right.
  play: { marginLeft: 3 },
});
