/*
 * Draws the halo from four shared values: the glow, the scale of the plant, the fill of the ring
 * and the flight of the petals. The effects only start or cancel animations, and the animated
 * props turn the values into shapes without rendering again. The glow starts at once, the plant
 * after 120 ms and the ring after 240 ms; the first burst waits until the ring is full. With
 * reduced motion the first three values go straight to their ends and no petals fly.
 */
import { type ReactNode, useEffect, useId } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedProps,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSpring,
  withTiming,
} from "react-native-reanimated";
import Svg, { Circle, Defs, RadialGradient, Stop } from "react-native-svg";
import { BurstPetal } from "./BurstPetal";
import { HALO_CENTER, HALO_SIZE } from "./haloGeometry";

const RING_DELAY_MS = 240;
const RING_FILL_MS = 900;
/** When the ring has come to rest after the halo was shown. */
export const HALO_RING_SETTLED_MS = RING_DELAY_MS + RING_FILL_MS;

const RING_RADIUS = 46;
const RING_WIDTH = 5;
/**
 * The circumference, about 289 for a radius of 46; the dash below is exactly this long.
 */
const RING_LENGTH = 2 * Math.PI * RING_RADIUS;
/**
 * Must have as many entries as `PETAL_COUNT` in `BurstPetal`, which divides the circle by that
 * number; otherwise the dots would leave a gap or overlap.
 */
const PETALS = Array.from({ length: 12 }, (_, index) => index);

const AnimatedCircle = Animated.createAnimatedComponent(Circle);

interface Props {
  /**
   * Shares of the full circle, from 0 to 1. Null leaves just the pale track.
   */
  ring: { from: number; to: number } | null;
  burst: boolean;
  /** 0 for the burst that belongs to the first showing; every later value plays one at once. */
  burstKey?: number;
  reduceMotion: boolean;
  children?: ReactNode;
}

/** The drawing round the plant of the celebration: a glow, a ring that fills, and flying petals. */
export function CelebrationHalo({ ring, burst, burstKey = 0, reduceMotion, children }: Props) {
  const { colors } = useTheme();
  // The id ends up inside `url(#...)`, so characters that aren't word characters are taken out. It
  // differs per instance, which keeps two halos from sharing a gradient.
  const gradient = `halo${useId().replaceAll(/\W/g, "")}`;
  const target = ring?.to ?? 0;
  const glow = useSharedValue(reduceMotion ? 1 : 0);
  const plant = useSharedValue(reduceMotion ? 1 : 0.4);
  // `from` counts for the first showing alone; a later target is approached from wherever the ring
  // stands.
  const fill = useSharedValue(reduceMotion ? target : (ring?.from ?? 0));
  const petals = useSharedValue(0);

  useEffect(() => {
    glow.set(reduceMotion ? 1 : withTiming(1, { duration: 420, easing: Easing.out(Easing.cubic) }));
    plant.set(reduceMotion ? 1 : withDelay(120, withSpring(1, { damping: 9, stiffness: 170 })));
    return () => {
      cancelAnimation(glow);
      cancelAnimation(plant);
    };
  }, [reduceMotion, glow, plant]);

  useEffect(() => {
    const filling = { duration: RING_FILL_MS, easing: Easing.out(Easing.cubic) };
    fill.set(reduceMotion ? target : withDelay(RING_DELAY_MS, withTiming(target, filling)));
    return () => cancelAnimation(fill);
  }, [reduceMotion, target, fill]);

  // Going back to 0 first hides the petals, whose opacity is 0 there, until the delay is over.
  // With key 0 that delay is 1140 ms; a raised key runs the effect again and starts a new flight
  // without waiting.
  useEffect(() => {
    if (reduceMotion || !burst) return;
    const flight = withTiming(1, { duration: 720, easing: Easing.out(Easing.quad) });
    petals.set(0);
    petals.set(withDelay(burstKey === 0 ? HALO_RING_SETTLED_MS : 0, flight));
    return () => cancelAnimation(petals);
  }, [reduceMotion, burst, burstKey, petals]);

  const glowProps = useAnimatedProps(() => ({
    fillOpacity: glow.get(),
    // An animation may begin a frame before its own start, below zero.
    r: HALO_CENTER * (0.6 + 0.4 * Math.max(0, glow.get())),
  }));
  // The offset hides the part not yet filled: at 0.25 it is about 217 of 289, which leaves a
  // quarter of the ring visible. The rotation by -90 degrees makes it begin at the top.
  const ringProps = useAnimatedProps(() => ({ strokeDashoffset: RING_LENGTH * (1 - fill.get()) }));
  // Starts at a scale of 0.4 with an opacity of 0.64 and is opaque from 0.625 on. The spring
  // swings past 1, which the scale may follow but the opacity may not.
  const plantStyle = useAnimatedStyle(() => ({
    opacity: Math.min(1, 1.6 * plant.get()),
    transform: [{ scale: plant.get() }],
  }));

  const circle = { cx: HALO_CENTER, cy: HALO_CENTER, fill: "none", r: RING_RADIUS, strokeWidth: RING_WIDTH };
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.halo}>
      <Svg height={HALO_SIZE} style={StyleSheet.absoluteFill} width={HALO_SIZE}>
        <Defs>
          <RadialGradient cx="50%" cy="50%" id={gradient} r="50%">
            <Stop offset={0} stopColor={colors.primary} stopOpacity={0.2} />
            <Stop offset={0.65} stopColor={colors.primary} stopOpacity={0.07} />
            <Stop offset={1} stopColor={colors.primary} stopOpacity={0} />
          </RadialGradient>
        </Defs>
        <AnimatedCircle
          animatedProps={glowProps}
          cx={HALO_CENTER}
          cy={HALO_CENTER}
          fill={`url(#${gradient})`}
        />
        <Circle {...circle} stroke={colors.primary} strokeOpacity={0.12} />
        {ring ? (
          <AnimatedCircle
            {...circle}
            animatedProps={ringProps}
            stroke={colors.primary}
            strokeDasharray={[RING_LENGTH, RING_LENGTH]}
            strokeLinecap="round"
            transform={`rotate(-90 ${HALO_CENTER} ${HALO_CENTER})`}
          />
        ) : null}
        {burst
          ? PETALS.map((index) => (
              <BurstPetal
                key={index}
                color={index % 2 === 0 ? colors.primary : colors.tertiary}
                index={index}
                progress={petals}
              />
            ))
          : null}
      </Svg>
      <Animated.View style={plantStyle}>{children}</Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  halo: {
    alignItems: "center",
    alignSelf: "center",
    height: HALO_SIZE,
    justifyContent: "center",
    pointerEvents: "none",
    width: HALO_SIZE,
  },
});
