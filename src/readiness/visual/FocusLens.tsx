/*
 * Draws the focus exercise as stacked layers: a closing ring with a halo, a flash, the breathing
 * centre and an optional line of text. The shared values in motion drive the drawing through
 * animated styles and props, so it moves without React rendering again. One clock derived from
 * progress is handed to the parts, which keeps ring, reticle, pulses and text in step. Screen
 * readers get a separate element, fed by the plain number passed.
 */
import { StyleSheet, View } from "react-native";
import Animated, {
  type SharedValue,
  useAnimatedProps,
  useAnimatedStyle,
  useDerivedValue,
} from "react-native-reanimated";
import Svg, { Circle } from "react-native-svg";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { nightRoomColors as night, visualFocusColors as colors } from "@/readiness/look/exerciseColors";
import { LENS_CANVAS, lensProgress, ringRadius, snap } from "./lensGeometry";
import { RadialDisc } from "./RadialDisc";
import type { LensMotion } from "./useLensMotion";
import { VISUAL_FOCUS_DURATION_MS, VISUAL_FOCUS_INTENTION_MS } from "./visualFocus";
import { VISUAL_FOCUS_POINT_RADIUS, visualFocusPulse } from "./visualFocusCurves";

const texts = appStrings.mentalExercises.visualFocus;
const AnimatedCircle = Animated.createAnimatedComponent(Circle);

/**
 * Middle of the canvas on both axes; the rings and the halo are placed from it.
 */
const CENTER = LENS_CANVAS / 2;
const HALO_GAP = 22;
const HALO_RADIUS = 150;
const RETICLE_RADIUS = 18;
/**
 * Circumference of the reticle, about 113.1 for a radius of 18. It serves as the dash length and
 * as the full dash offset, so both must come from the same radius.
 */
const RETICLE_LENGTH = 2 * Math.PI * RETICLE_RADIUS;
/**
 * A full breath of 1 enlarges the centre to 1.2 times its size.
 */
const BREATH_SCALE = 0.2;
const INTENTION_AT = VISUAL_FOCUS_INTENTION_MS / VISUAL_FOCUS_DURATION_MS;
const INTENTION_FADE = 0.06;
/**
 * Pairs of offset and opacity. The halo is clear up to 0.7 of its radius, strongest at 0.86 and
 * clear again at the edge, which makes it a soft band and not a disc.
 */
const HALO = [
  [0.7, 0],
  [0.86, 0.14],
  [1, 0],
] as const;
const GLOW = [
  [0, 0.5],
  [1, 0],
] as const;
const FLASH = [
  [0, 0.9],
  [1, 0],
] as const;

interface Props {
  motion: LensMotion;
  reduceMotion: boolean;
  /**
   * Has no effect under reduceMotion, which leaves the pulses out altogether.
   */
  pulseEnabled: boolean;
  /** How much of the minute has passed, from 0 to 1; null while it does not run. */
  passed: number | null;
  /** A screen reader finds it once it is `revealed`. */
  intention: { text: string; revealed: boolean } | null;
}

type Clocked = { motion: LensMotion; clock: SharedValue<number>; reduceMotion: boolean };

/** A ring that closes onto a point, a reticle that fills with the minute, and a centre that breathes. */
export function FocusLens({ motion, reduceMotion, pulseEnabled, passed, intention }: Props) {
  const { progress, flash } = motion;
  const clock = useDerivedValue(() => lensProgress(progress.get()));
  // The flash in the middle reaches at most 0.55, while the flashing ring in Aperture uses the
  // same value in full.
  const flashGlow = useAnimatedStyle(() => ({ opacity: snap(flash.get(), 100) * 0.55 }));
  // Before INTENTION_AT the fraction is negative and after the fade above 1, so it is clamped. At
  // INTENTION_AT plus 0.03 it is 0.5, at plus 0.06 it is 1. This governs only what is seen; what a
  // screen reader finds follows `revealed`.
  const reveal = useAnimatedStyle(() => ({
    opacity: snap(Math.min(1, Math.max(0, (clock.get() - INTENTION_AT) / INTENTION_FADE)), 100),
  }));
  return (
    <View style={styles.lens} testID="focus-lens">
      <SpokenLens passed={passed} />
      <Aperture clock={clock} motion={motion} reduceMotion={reduceMotion} />
      <Animated.View aria-hidden style={[styles.layer, flashGlow]}>
        <RadialDisc color={colors.flash} radius={40} stops={FLASH} />
      </Animated.View>
      <Centre
        clock={clock}
        motion={motion}
        pulses={pulseEnabled && !reduceMotion}
        reduceMotion={reduceMotion}
      />
      {intention ? (
        <Animated.View aria-hidden={!intention.revealed} style={[styles.intention, reveal]}>
          <AppText maxFontSizeMultiplier={1.3} numberOfLines={2} style={styles.intentionText}>
            {intention.text}
          </AppText>
        </Animated.View>
      ) : null}
    </View>
  );
}

/** What a screen reader finds in place of the drawing. */
function SpokenLens({ passed }: { passed: number | null }) {
  // Without a running minute there is no value to tell, so the element is a labelled image instead
  // of a progress bar.
  if (passed === null)
    return <View accessible aria-label={texts.lensLabel} role="img" style={styles.layer} />;
  // The share is rounded down: 0.999 is told as 99, and 100 comes only when the whole time has
  // passed.
  return (
    <View
      accessible
      aria-label={texts.progressLabel}
      aria-valuemax={100}
      aria-valuemin={0}
      aria-valuenow={Math.floor(passed * 100)}
      role="progressbar"
      style={styles.layer}
    />
  );
}

function Aperture({ motion, clock, reduceMotion }: Clocked) {
  const { slack, flash, offsetX, offsetY } = motion;
  // Under reduceMotion the clock is replaced by 0, so the ring does not close with time; slack
  // still acts on it.
  const radius = useDerivedValue(() => snap(ringRadius(reduceMotion ? 0 : clock.get(), slack.get()), 10));
  const shift = useAnimatedStyle(() => {
    // The sideways offset dies away as the clock runs. An offset of 20 is 5 at a clock of 0.75 and
    // 0 at 1, so the ring ends exactly on the point.
    const left = 1 - clock.get();
    return {
      transform: [
        { translateX: snap(offsetX.get() * left, 5) },
        { translateY: snap(offsetY.get() * left, 5) },
      ],
    };
  });
  // The halo is drawn once at radius 150 and only scaled. For a ring of 128 the scale is 1 and the
  // band is strongest at 129; for a ring of 28 the scale is a third and the outer edge lies at 50.
  const halo = useAnimatedStyle(() => ({ transform: [{ scale: (radius.get() + HALO_GAP) / HALO_RADIUS }] }));
  const ring = useAnimatedProps(() => ({ r: radius.get() }));
  // Shares the radius of the ring below it, so the flash lies exactly on that ring and only its
  // opacity sets it apart.
  const flashRing = useAnimatedProps(() => ({ r: radius.get(), strokeOpacity: snap(flash.get(), 100) }));
  return (
    <Animated.View aria-hidden style={[styles.layer, shift]}>
      <Animated.View style={[styles.halo, halo]}>
        <RadialDisc color={night.sage} radius={HALO_RADIUS} stops={HALO} />
      </Animated.View>
      <Svg height={LENS_CANVAS} style={StyleSheet.absoluteFill} width={LENS_CANVAS}>
        <AnimatedCircle
          animatedProps={ring}
          cx={CENTER}
          cy={CENTER}
          fill="none"
          stroke={night.sage}
          strokeWidth={1.5}
        />
        <AnimatedCircle
          animatedProps={flashRing}
          cx={CENTER}
          cy={CENTER}
          fill="none"
          stroke={colors.flash}
          strokeWidth={3}
        />
      </Svg>
    </Animated.View>
  );
}

function Centre({ motion, clock, reduceMotion, pulses }: Clocked & { pulses: boolean }) {
  const { breath } = motion;
  // Only the size stands still under reduceMotion; the glow below goes on following the breath.
  const swell = useAnimatedStyle(() => ({
    transform: [{ scale: reduceMotion ? 1 : 1 + snap(breath.get() * BREATH_SCALE, 500) }],
  }));
  const glow = useAnimatedStyle(() => ({ opacity: snap(breath.get() * 0.7, 100) }));
  // Moves one dash as long as the circle. At a clock of 0 the offset is about 113.1 and nothing of
  // the arc shows, at 0.5 it is about 56.5 and half shows, at 1 it is 0 and the circle is full.
  const arc = useAnimatedProps(() => ({
    strokeDashoffset: snap(RETICLE_LENGTH * (1 - clock.get()), 10),
    // A round cap would leave a dot of the empty arc.
    strokeOpacity: clock.get() > 0 ? 1 : 0,
  }));
  // Shared by the faint full circle and the arc over it, so they cover each other. Radius 18 and
  // half the stroke make 19, which fits into the 40 wide drawing around 20.
  const reticle = { cx: 20, cy: 20, r: RETICLE_RADIUS, fill: "none", stroke: colors.sun, strokeWidth: 2 };
  return (
    <Animated.View aria-hidden style={[styles.layer, swell]}>
      <Animated.View style={[styles.layer, glow]}>
        <RadialDisc color={colors.sun} radius={28} stops={GLOW} />
      </Animated.View>
      <View style={styles.layer}>
        <RadialDisc color={colors.sun} radius={14} stops={GLOW} />
      </View>
      <View style={styles.fromTop}>
        <Svg height={40} width={40}>
          <Circle {...reticle} strokeOpacity={0.18} />
          <AnimatedCircle
            {...reticle}
            animatedProps={arc}
            strokeDasharray={[RETICLE_LENGTH, RETICLE_LENGTH]}
            strokeLinecap="round"
          />
          <Circle cx={20} cy={20} fill={colors.sun} r={VISUAL_FOCUS_POINT_RADIUS} />
        </Svg>
      </View>
      {pulses ? [-1, 1].map((side) => <Pulse clock={clock} key={side} side={side} />) : null}
    </Animated.View>
  );
}

/**
 * The two pulses compute the same offset and opacity; side, -1 or 1, mirrors them left and right
 * of the point.
 */
function Pulse({ clock, side }: { clock: SharedValue<number>; side: number }) {
  const moved = useAnimatedStyle(() => {
    // The clock is a share, while visualFocusPulse is given milliseconds, hence the multiplication
    // by the duration.
    const { offset, opacity } = visualFocusPulse(clock.get() * VISUAL_FOCUS_DURATION_MS);
    return { opacity: snap(opacity, 100), transform: [{ translateX: side * snap(offset, 10) }] };
  });
  return <Animated.View style={[styles.pulse, moved]} />;
}

/**
 * The quarter turn in fromTop is needed because an SVG circle begins at the right; with it the arc
 * fills from the top. The pulse is round because its corner radius is half its width.
 */
const styles = StyleSheet.create({
  lens: { height: LENS_CANVAS, pointerEvents: "none", width: LENS_CANVAS },
  layer: { alignItems: "center", inset: 0, justifyContent: "center", position: "absolute" },
  halo: { left: CENTER - HALO_RADIUS, position: "absolute", top: CENTER - HALO_RADIUS },
  fromTop: { transform: [{ rotate: "-90deg" }] },
  pulse: {
    borderColor: colors.sun,
    borderRadius: 3.6,
    borderWidth: 1.2,
    height: 7.2,
    position: "absolute",
    width: 7.2,
  },
  intention: { height: 52, justifyContent: "center", left: 70, position: "absolute", top: 170, width: 140 },
  intentionText: {
    color: night.mist,
    fontFamily: fontFamilies.medium,
    fontSize: 14,
    lineHeight: 20,
    textAlign: "center",
  },
});
