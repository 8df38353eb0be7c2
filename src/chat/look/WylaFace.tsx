/*
 * Draws the portrait on a tinted disc, inside a ring whose look follows the aura state. `wylaRing`
 * reduces the state to a ring mode, and the mode drives three separate motions: a fade, a swell
 * fed by the input level, and an endless turn. The outer animated view carries fade and swell and
 * the inner one carries the turn, so the two transforms never overwrite each other. The portrait
 * takes the state and the levels directly, not through the ring mode.
 */
import { Animated, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { isAwake, type WylaAura, wylaExpression, wylaEyeLight } from "@/companion/portrait/aura";
import { CompanionPortrait } from "@/companion/portrait/CompanionPortrait";
import { between, useEased } from "@/companion/portrait/motions";
import { clamp } from "@/core/clamp";
import { useReduceMotionSetting } from "@/core/kit/useReduceMotion";
import { motion, radius } from "@/core/look/theme";
import { createEndlessMotion } from "@/platform/view/endlessMotion";
import { evenly } from "@/platform/view/motionCurves";

export type RingMode = "voice" | "turning" | "still" | "none";

/** What the ring adds to the disc's diameter. */
const RING_ROOM = 14;
const SWELL_MS = 120;
/**
 * Made once at module level because the result is a hook; making it inside the component would
 * give a new hook on each render. The turn ends at 360 degrees, which looks the same as 0, so the
 * rounds join without a jump.
 */
const useTurn = createEndlessMotion({ roundMs: 1600, curve: evenly, rotate: [0, 360] });

/**
 * A state that is not named here gets no ring, so a new aura state stays without one until it is
 * added.
 */
export function wylaRing(state: WylaAura): RingMode {
  if (state === "listening" || state === "waiting") return "voice";
  if (state === "preparing" || state === "thinking") return "turning";
  return state === "speaking" ? "still" : "none";
}

interface Props {
  /** Of the disc. */
  size: number;
  state: WylaAura;
  inputLevel?: number;
  outputLevel?: number | null;
  troubled?: boolean;
  glad?: boolean;
}

/** His portrait in a ring that swells while he hears, turns while he thinks and stands while he speaks. */
export function WylaFace({
  size,
  state,
  inputLevel = 0,
  outputLevel,
  troubled = false,
  glad = false,
}: Props) {
  const { primary } = useTheme().colors;
  const mayMove = useReduceMotionSetting(false) === false;
  // Trouble outranks the state: a troubled face that is listening has no ring.
  const mode = troubled ? "none" : wylaRing(state);
  const isTurning = mode === "turning";
  const opacity = useEased(mode === "none" ? 0 : 1, motion.quick);
  // The level is tripled so that quiet speech already shows: 0.2 gives 0.6, and anything from a
  // third upwards gives the full swell of 1.
  const swell = useEased(mode === "voice" && mayMove ? clamp(3 * inputLevel, 0, 1) : 0, SWELL_MS);
  const turn = useTurn(isTurning && mayMove);
  // The opacity is appended as two hex digits, so `primary` must be a six-digit hex colour. While
  // turning, three sides are at about 15 % and the top is solid, since a ring of one even colour
  // would not be seen to turn. Otherwise all sides share 40 %.
  const ring = {
    borderColor: primary + (isTurning ? "26" : "66"),
    borderTopColor: isTurning ? primary : `${primary}66`,
  };
  return (
    <View aria-hidden style={[styles.face, { height: size + RING_ROOM, width: size + RING_ROOM }]}>
      <Animated.View
        style={[StyleSheet.absoluteFill, { opacity, transform: [{ scale: between(swell, 1, 1.12) }] }]}
      >
        <Animated.View style={[styles.ring, ring, turn]} />
      </Animated.View>
      <View style={[styles.disc, { backgroundColor: `${primary}12`, height: size, width: size }]}>
        <View style={{ marginTop: 0.06 * size }}>
          <CompanionPortrait
            active
            attentive={isAwake(state)}
            calm
            expression={wylaExpression(state, { glad, troubled })}
            eyeLight={wylaEyeLight(state, { input: inputLevel, output: outputLevel, glad, troubled })}
            size={1.15 * size}
            speaking={state === "speaking"}
          />
        </View>
      </View>
    </View>
  );
}

/**
 * The portrait is wider than the disc, 115 on a disc of 100, and `overflow` crops it to the
 * circle.
 */
const styles = StyleSheet.create({
  face: { alignItems: "center", justifyContent: "center" },
  ring: { borderRadius: radius.pill, borderWidth: 3, inset: 0, position: "absolute" },
  disc: { alignItems: "center", borderRadius: radius.pill, overflow: "hidden" },
});
