/*
 * Turns the progress values of useLightLife and the shared clock into one animated style per
 * layer. The body style carries position, arrival and departure for the whole light, and the layer
 * styles add their own opacity and scale within it. Periods and distances are worked out while
 * rendering, and the worklets then read the shared values for each frame.
 */
import { interpolate, useAnimatedStyle } from "react-native-reanimated";
import type { LakeSlot } from "@/rooms/geometry/lakeSlot";
import { type LakeClock, lakeWave } from "./lakeClock";
import { type LightLife, useLightLife } from "./useLightLife";

/** Lights move at different speeds, each chosen by its phase. */
function periodOf(periods: readonly number[], phase: number, spread: number): number {
  // With a phase of 0.3 and a spread of 7, floor(2.1) picks entry 2, a breath of 12 seconds. The
  // different spreads let one phase pick different entries for each movement. The phase must not
  // be negative, or the index would be too.
  return periods[Math.floor(phase * spread) % periods.length]!;
}

function breathAt(seconds: number, motion: boolean, period: number, phase: number): number {
  "worklet";
  // Without motion the breath rests at 0.3, so a depth of 0.2 dims the light steadily to 0.94.
  return motion ? lakeWave(seconds, period, phase * 1.7, 0, 1) : 0.3;
}

function litLevel(touch: number, speak: number): number {
  "worklet";
  // A touch peaks at 0.35 of its run and is back to nothing at the end, while speaking holds the
  // level up; the sum stops at 1.
  return Math.min(1, interpolate(touch, [0, 0.35, 1], [0, 1, 0]) + speak);
}

function leaveFade(leave: number): number {
  "worklet";
  // Reaches zero at 0.8 of the departure, so these layers are dark before it ends; 0.4 gives half.
  return Math.max(0, 1 - leave / 0.8);
}

/** How each layer of a light looks in a frame. */
export function useLightStyles(
  life: LightLife,
  home: LakeSlot,
  clock: LakeClock,
  phase: number,
  glowStrength: number,
) {
  const { from, landing, arrival, ripple, pulse, bloom, touched, leave, speak, ...profile } =
    useLightLife(life);
  const { brightness, core, glowScale, breathDepth, sway, drift } = profile;
  const { motion } = life;
  const { size, depth } = home;
  const bobPeriod = periodOf([6, 8, 10, 12], phase, 4);
  const breathPeriod = periodOf([8, 10, 12, 15], phase, 7);
  const swayPeriod = periodOf([8, 10, 12], phase, 5);
  const driftPeriod = periodOf([20, 24, 30], phase, 11);
  const bobHeight = 0.5 + 1.3 * depth;
  const bounce = Math.max(1.5, 0.08 * size);
  // Without an arrival of its own a light starts above its home: a size of 40 gives a dy of -60.
  const start = from ?? { dx: 0, dy: -Math.max(12, 1.5 * size), scale: 0.55 };
  // With one it is opaque once arrival reaches 0.3, otherwise only at the end.
  const fadeInShare = from ? 0.3 : 1;

  const body = useAnimatedStyle(() => {
    const now = clock.get();
    const arrived = arrival.get();
    const aside = motion
      ? sway.get() * lakeWave(now, swayPeriod, phase * 2.9, -1, 1) +
        drift.get() * lakeWave(now, driftPeriod, phase * 1.3, -1, 1)
      : 0;
    const bob = motion ? lakeWave(now, bobPeriod, phase, -bobHeight, bobHeight) : 0;
    // With a landing of 0.74 and a size of 40, it goes from -60 to 3.2 below the rest position, up
    // to -0.96 at about 0.857, then to 0.
    const fall = interpolate(
      arrived,
      [0, landing, landing + 0.45 * (1 - landing), 1],
      [start.dy, bounce, -0.3 * bounce, 0],
    );
    const rise = 10 * leave.get() + speak.get() * Math.max(2, 0.12 * size);
    const swell = interpolate(pulse.get(), [0, 0.25, 0.6, 1], [1, 0.9, 1.08, 1]);
    // Once arrival and pulse are 1 and leave is 0, the scale is exactly 1 and only sway, drift,
    // bob and speech still move the body.
    return {
      opacity: Math.min(1, arrived / fadeInShare),
      transform: [
        { translateX: aside + start.dx * (1 - arrived) },
        { translateY: bob + fall - rise },
        { scale: (start.scale + (1 - start.scale) * arrived) * swell * (1 - 0.15 * leave.get()) },
      ],
    };
  });

  const glow = useAnimatedStyle(() => {
    const breathing = 1 - breathDepth.get() * breathAt(clock.get(), motion, breathPeriod, phase);
    const lit = litLevel(touched.get(), speak.get());
    // Peaks at a tenth of the ripple, so the glow flares as the ring sets out, and is over by
    // 0.45.
    const flash = interpolate(ripple.get(), [0, 0.1, 0.45, 1], [0, 1, 0, 0]);
    const strength = brightness.get() * glowStrength * breathing * (1 + 0.35 * lit + 0.5 * flash);
    return {
      opacity: Math.min(1, strength * leaveFade(leave.get())),
      transform: [{ scale: glowScale.get() * (1 + 0.06 * lit) }],
    };
  });

  const flame = useAnimatedStyle(() => {
    const breathing = 1 - breathDepth.get() * breathAt(clock.get(), motion, breathPeriod, phase);
    // The core takes only 0.4 of the breathing: when that falls to 0.5, an untouched light keeps
    // 0.8.
    const liveliness = 0.6 + 0.4 * (breathing + 0.3 * litLevel(touched.get(), speak.get()));
    return {
      opacity: Math.min(1, (0.3 + 0.7 * Math.min(1, core.get())) * liveliness * leaveFade(leave.get())),
    };
  });

  const reflection = useAnimatedStyle(() => {
    const now = clock.get();
    // Two waves of 3 and 4 seconds add up to a value between -1 and 1, a pattern that repeats
    // after 12 seconds.
    const shimmer = motion
      ? lakeWave(now, 3, phase * 2.3, -0.5, 0.5) + lakeWave(now, 4, phase * 3.1, -0.5, 0.5)
      : 0;
    // The reflection fades more slowly than the glow and core, reaching zero only when leave is 1.
    const presence = (0.2 + 0.8 * arrival.get()) * interpolate(leave.get(), [0, 0.3, 1], [1, 0.9, 0]);
    return {
      opacity: brightness.get() * (0.68 + 0.14 * shimmer) * presence,
      transform: [{ scaleX: 1 + 0.12 * shimmer }, { scaleY: 0.96 + 0.05 * shimmer }],
    };
  });

  // Bloom, ripple and echo are invisible at both 0 and 1, so a finished value of 1 hides them. The
  // echo waits until the ripple has reached 0.22.
  return {
    body,
    glow,
    flame,
    reflection,
    /** Of the layers that never move. */
    still: useAnimatedStyle(() => ({ opacity: Math.min(1, brightness.get()) * leaveFade(leave.get()) })),
    bloom: useAnimatedStyle(() => ({
      opacity: interpolate(bloom.get(), [0, 0.3, 1], [0, 0.5, 0]),
      transform: [{ scale: 1 + 0.9 * bloom.get() }],
    })),
    ripple: useAnimatedStyle(() => ({
      opacity: interpolate(ripple.get(), [0, 0.1, 1], [0, 0.7, 0]),
      transform: [{ scale: 0.3 + 1.5 * ripple.get() }],
    })),
    echo: useAnimatedStyle(() => ({
      opacity: interpolate(ripple.get(), [0, 0.22, 0.34, 1], [0, 0, 0.4, 0]),
      transform: [{ scale: interpolate(ripple.get(), [0, 0.22, 1], [0.3, 0.3, 1.3]) }],
    })),
  };
}
