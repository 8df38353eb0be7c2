/*
 * Draws a breathing ball inside a fixed ring and lays the children over it. The session state
 * drives the picture one way: on each running step an effect sends one shared scale value towards
 * that step's target, and an animated style applies it to the ball. The ring and the children lie
 * outside the scaled view.
 */
import { type PropsWithChildren, useEffect, useId } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import Animated, {
  cancelAnimation,
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import Svg, { Circle, Defs, RadialGradient, Stop } from "react-native-svg";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { ownLayer } from "@/platform/view/viewStyles";
import { type BreathingExercise, breathingStep, COLLAPSED_BREATH_SCALE } from "./breathingExercises";
import type { BreathingSessionState } from "./breathingSession";

const LIGHT = { core: "#FFFDF4", body: "#D9EEE2", rim: "#9CCBB6", glow: "#FFFFFF", track: "#2C5E4F" };
const DARK = { core: "#3F7563", body: "#285244", rim: "#5BA388", glow: "#7AB8A0", track: "#A3C9B8" };

/** A sip is taken in one go, out of a breath that has not come to rest. */
function easingOf(exercise: BreathingExercise, stepIndex: number) {
  const { cue, voice } = breathingStep(exercise, stepIndex);
  if (cue === "hold") return Easing.linear;
  if (voice === "sip") return Easing.out(Easing.quad);
  // The curve before a sip ends with a slope of (1 - 0.8) / (1 - 0.6) = 0.5, so the circle is
  // still moving when the sip begins. The sine curve would bring it to a stop. The last step has
  // no next one and takes the sine.
  return exercise.steps[stepIndex + 1]?.voice === "sip"
    ? Easing.bezier(0.42, 0, 0.6, 0.8)
    : Easing.inOut(Easing.sin);
}

type Props = PropsWithChildren<{ exercise: BreathingExercise; session: BreathingSessionState; size: number }>;

/** The circle that fills and empties with the breath. What stands in it keeps its size. */
export function BreathFigure({ exercise, session, size, children }: Props) {
  const { status, cycle, stepIndex, phaseRemainingMs } = session;
  const colors = useTheme().dark ? DARK : LIGHT;
  // Characters that could break a url(#...) reference are removed from the id. The rest keeps the
  // gradients of two figures apart.
  const id = useId().replace(/\W/g, "");
  const reduceMotion = useReduceMotion();
  const scale = useSharedValue(COLLAPSED_BREATH_SCALE);
  // The cycle is a dependency although the effect does not read it: a new cycle can bring the same
  // step and duration, and the movement must still start again.
  useEffect(() => {
    // On a pause the cleanup of the previous run has already stopped the animation, so the circle
    // stays where it was. Resuming goes on from there.
    if (status !== "running") return;
    const { targetScale } = breathingStep(exercise, stepIndex);
    // The duration is what the step has left, not its full length: with 2400 ms remaining, the
    // rest of the way takes 2400 ms. ReduceMotion.Never keeps the library from deciding by itself,
    // since the next statement already jumps to the target when motion is reduced.
    const timing = {
      duration: phaseRemainingMs,
      easing: easingOf(exercise, stepIndex),
      reduceMotion: ReduceMotion.Never,
    };
    scale.set(reduceMotion ? targetScale : withTiming(targetScale, timing));
    return () => cancelAnimation(scale);
  }, [cycle, exercise, phaseRemainingMs, reduceMotion, scale, status, stepIndex]);
  const breathing = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));

  // The drawing is 200 units wide around its centre. At a size of 300 a unit is 1.5 points, so the
  // ring and the ball at scale 1 both have a radius of 129, and the content may be 162 wide.
  return (
    <View style={[styles.figure, { height: size, width: size }]}>
      <Svg aria-hidden height={size} style={StyleSheet.absoluteFill} viewBox="-100 -100 200 200" width={size}>
        <Circle fill="none" r={86} stroke={colors.track} strokeOpacity={0.22} strokeWidth={0.6} />
      </Svg>
      <Animated.View aria-hidden style={[StyleSheet.absoluteFill, ownLayer, breathing]}>
        <Svg height={size} viewBox="-100 -100 200 200" width={size}>
          <Defs>
            <RadialGradient id={`${id}glow`}>
              <Stop offset={0.8} stopColor={colors.glow} stopOpacity={0.5} />
              <Stop offset={0.92} stopColor={colors.glow} stopOpacity={0.12} />
              <Stop offset={1} stopColor={colors.glow} stopOpacity={0} />
            </RadialGradient>
            <RadialGradient fx="42%" fy="32%" id={`${id}body`}>
              <Stop offset={0} stopColor={colors.core} />
              <Stop offset={0.72} stopColor={colors.body} />
              <Stop offset={1} stopColor={colors.rim} />
            </RadialGradient>
          </Defs>
          <Circle fill={`url(#${id}glow)`} r={100} />
          <Circle fill={`url(#${id}body)`} r={86} />
        </Svg>
      </Animated.View>
      <View style={[styles.inside, { maxWidth: size * 0.54 }]}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  figure: { alignItems: "center", justifyContent: "center" },
  inside: { alignItems: "center" },
});
