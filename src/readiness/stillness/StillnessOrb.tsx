/*
 * Draws the orb as layers: water rings at the back, a breathing light, an amber glow, and the thin
 * ring that fills during the hold. The mode is translated by useOrbMotion into four shared values
 * between 0 and 1, and the animated styles mix their looks from these without rendering React
 * again. Since every change of mode is a change of targets, a movement that is cut short goes on
 * from where it stands. Neither the rings nor the glow know the mode itself.
 */
import { useEffect } from "react";
import { Animated, StyleSheet, View } from "react-native";
import Reanimated, {
  cancelAnimation,
  Easing,
  interpolateColor,
  ReduceMotion,
  type SharedValue,
  useAnimatedProps,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from "react-native-reanimated";
import Svg, { Circle, Defs, Path, RadialGradient, Stop } from "react-native-svg";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { createEndlessMotion } from "@/platform/view/endlessMotion";
import { nightRoomColors } from "@/readiness/look/exerciseColors";
import { DISCONNECT_HOLD_MS } from "./disconnectState";

export type StillnessOrbMode = "idle" | "holding" | "waiting" | "still" | "rippled" | "complete";

/**
 * Time for one ring to travel from the innermost to the outermost place while the water is
 * disturbed.
 */
export const RIPPLE_MS = 1300;
/** Each water ring's place in the cycle of a ripple. */
const RING_OFFSETS = [0, 1 / 3, 2 / 3];

/** At rest, both are in the middle of a breath. */
const breath = { roundMs: 8000, curve: (share: number) => Math.sin(2 * Math.PI * share) };
/**
 * The light shrinks by up to 7% and the water grows by up to 4%, on the same eight-second round,
 * so the two never scale as one stiff picture.
 */
const useLightBreath = createEndlessMotion({ ...breath, scale: [0.93, 1] });
const useWaterBreath = createEndlessMotion({ ...breath, scale: [1, 1.04] });

const { sage, amber, mist, calmRing, rippleRing } = nightRoomColors;
/**
 * Wrapped so that animatedProps can drive the stroke of the path directly on the UI thread.
 */
const AnimatedPath = Reanimated.createAnimatedComponent(Path);

/**
 * Linear and without a clamp, so share has to stay within 0 and 1: mix(1, 0.85, 0.5) gives 0.925.
 * The worklet directive is needed because the animated styles call this on the UI thread, where an
 * ordinary function of the JS thread cannot be run.
 */
function mix(from: number, to: number, share: number): number {
  "worklet";
  return from + (to - from) * share;
}

/** What reduced motion leaves out is chosen below; the library would also skip the hold, which is a clock. */
function timing(to: number, duration: number, easing = Easing.inOut(Easing.quad)) {
  return withTiming(to, { duration, easing, reduceMotion: ReduceMotion.Never });
}

interface Props {
  mode: StillnessOrbMode;
  size: number;
  /** Out of sight, the endless movements rest. */
  visible?: boolean;
}

/** A breathing light, with water round it while the user is still. */
export function StillnessOrb({ mode, size, visible = true }: Props) {
  const { lightBreath, waterBreath, water, disturbed, ripple, hold } = useOrbMotion(mode, visible);
  const glow = useAnimatedStyle(() => ({ opacity: mix(1, 0.85, water.get()) }));
  // A product, so the amber glow needs both water and a disturbance, and goes out as soon as
  // either has faded. At its strongest it reaches 0.7.
  const rippleGlow = useAnimatedStyle(() => ({ opacity: 0.7 * disturbed.get() * water.get() }));

  const c = size / 2;
  const r = 0.4 * c;
  const round = 2 * Math.PI * r;
  // The dash is as long as the whole circle, and the offset pushes the undrawn part out of it.
  // With size 300 the radius is 60 and the length about 377: at hold 0.25 the offset is about 283,
  // so a quarter is drawn, clockwise from the top. The opacity starts at 0, which hides the dot
  // that a round cap could leave at zero length, and is full from hold 0.25 on.
  const holdRing = useAnimatedProps(() => ({
    strokeDashoffset: round * (1 - hold.get()),
    strokeOpacity: Math.min(1, 4 * hold.get()),
  }));

  return (
    <View aria-hidden style={{ height: size, pointerEvents: "none", width: size }}>
      <Animated.View style={[StyleSheet.absoluteFill, waterBreath]}>
        {RING_OFFSETS.map((offset, index) => (
          <WaterRing {...{ water, disturbed, ripple, index, offset, size }} key={index} />
        ))}
      </Animated.View>
      <Animated.View style={[StyleSheet.absoluteFill, lightBreath]}>
        <Reanimated.View style={glow}>
          <Svg height={size} width={size}>
            <Defs>
              <RadialGradient id="stillness-glow">
                <Stop offset={0} stopColor={sage} stopOpacity={0.95} />
                <Stop offset={0.34} stopColor={sage} stopOpacity={0.55} />
                <Stop offset={0.6} stopColor={sage} stopOpacity={0.16} />
                <Stop offset={1} stopColor={sage} stopOpacity={0} />
              </RadialGradient>
            </Defs>
            <Circle cx={c} cy={c} fill="url(#stillness-glow)" r={c} />
            <Circle cx={c} cy={c} fill="url(#stillness-glow)" fillOpacity={0.45} r={0.56 * c} />
          </Svg>
        </Reanimated.View>
      </Animated.View>
      <Reanimated.View style={[StyleSheet.absoluteFill, rippleGlow]}>
        <Svg height={size} width={size}>
          <Defs>
            <RadialGradient id="stillness-ripple">
              <Stop offset={0} stopColor={amber} stopOpacity={0.55} />
              <Stop offset={0.5} stopColor={amber} stopOpacity={0.18} />
              <Stop offset={1} stopColor={amber} stopOpacity={0} />
            </RadialGradient>
          </Defs>
          <Circle cx={c} cy={c} fill="url(#stillness-ripple)" r={0.7 * c} />
        </Svg>
      </Reanimated.View>
      <Svg height={size} style={StyleSheet.absoluteFill} width={size}>
        <AnimatedPath
          animatedProps={holdRing}
          d={`M ${c} ${c - r} a ${r} ${r} 0 1 1 0 ${2 * r} a ${r} ${r} 0 1 1 0 ${-2 * r}`}
          fill="none"
          stroke={mist}
          strokeDasharray={[round, round]}
          strokeLinecap="round"
          strokeWidth={2}
        />
      </Svg>
    </View>
  );
}

function useOrbMotion(mode: StillnessOrbMode, visible: boolean) {
  const isReduced = useReduceMotion();
  // Endless movement needs both sight and consent. The changes of colour and the hold ring do not
  // depend on this, so reduced motion still shows what state the orb is in.
  const moves = visible && !isReduced;
  const water = useSharedValue(0);
  const disturbed = useSharedValue(0);
  const ripple = useSharedValue(0);
  const hold = useSharedValue(0);

  const isRippled = mode === "rippled";
  // A ripple keeps the water in place, so going between still and rippled leaves this value
  // unchanged and does not start the water again.
  const hasWater = isRippled || mode === "still" || mode === "waiting";
  useEffect(() => water.set(timing(Number(hasWater), isReduced ? 0 : 1200)), [hasWater, isReduced, water]);

  // The disturbance comes quickly, in 280 ms, and settles slowly, in 900 ms. The ripple is put
  // back to 0 before it repeats, because a repeat without reverse starts each round from the value
  // it first found. When motion is reduced it stays at 0, and the rings take the disturbed look at
  // their fixed offsets. The cleanup ends the endless repeat on unmount and before each new
  // choice.
  useEffect(() => {
    disturbed.set(isRippled ? timing(1, 280) : timing(0, 900));
    ripple.set(0);
    if (isRippled && moves) ripple.set(withRepeat(timing(1, RIPPLE_MS, Easing.out(Easing.quad)), -1));
    return () => cancelAnimation(ripple);
  }, [disturbed, isRippled, moves, ripple]);

  // Filling is linear since the ring shows elapsed time: half a ring means half of
  // DISCONNECT_HOLD_MS. When the mode leaves holding, whether by letting go or by success, the
  // ring runs back within 260 ms.
  const isHeld = mode === "holding";
  useEffect(
    () => hold.set(isHeld ? timing(1, DISCONNECT_HOLD_MS, Easing.linear) : timing(0, 260)),
    [hold, isHeld],
  );

  return {
    lightBreath: useLightBreath(moves),
    waterBreath: useWaterBreath(moves),
    water,
    disturbed,
    ripple,
    hold,
  };
}

interface RingProps extends Record<"water" | "disturbed" | "ripple", SharedValue<number>> {
  index: number;
  offset: number;
  size: number;
}

function WaterRing({ water, disturbed, ripple, index, offset, size }: RingProps) {
  // Each ring blends two looks by the disturbance. Calm, the three stand at scales 0.59, 0.76 and
  // 0.93 with opacities 1, 0.8 and 0.6. Disturbed, a ring grows from 0.48 to 1.04 while it fades
  // from 1 to 0.15. The remainder wraps the offset into one round: ripple 0.5 with offset 2/3
  // gives a spread of about 0.17, so the rings follow each other evenly.
  const look = useAnimatedStyle(() => {
    const spread = (ripple.get() + offset) % 1;
    const share = disturbed.get();
    return {
      borderColor: interpolateColor(share, [0, 1], [calmRing, rippleRing]),
      borderWidth: mix(1.2, 2, share),
      opacity: water.get() * mix(1 - 0.2 * index, 1 - 0.85 * spread, share),
      transform: [{ scale: mix(0.59 + 0.17 * index, 0.48 + 0.56 * spread, share) }],
    };
  });
  return <Reanimated.View style={[StyleSheet.absoluteFill, { borderRadius: size / 2 }, look]} />;
}
