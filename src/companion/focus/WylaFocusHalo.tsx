/*
 * Draws a disc and a ring round a point of the parent's box, and lets the state decide how they
 * move. The state picks a kind; the kind chooses which sound level feeds the scaling, whether the
 * ring turns and how it is coloured. Sizes come from the layer's own measured box, so nothing is
 * drawn until the first layout. The layer stays mounted in states without a kind, which lets its
 * opacity ease out.
 */
import { useState } from "react";
import { Animated, StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import type { WylaAura } from "@/companion/portrait/aura";
import { between, useEased } from "@/companion/portrait/motions";
import { useReduceMotionSetting } from "@/core/kit/useReduceMotion";
import { motion } from "@/core/look/theme";
import { createEndlessMotion } from "@/platform/view/endlessMotion";
import { evenly } from "@/platform/view/motionCurves";

const useTurn = createEndlessMotion({ roundMs: 1800, curve: evenly, rotate: [0, 360] });
const LEVEL_MS = 140;
const HEAD_WIDTHS = 1.75;

const KINDS: Partial<Record<WylaAura, "turn" | "voice" | "output">> = {
  preparing: "turn",
  thinking: "turn",
  listening: "voice",
  waiting: "voice",
  speaking: "output",
};

interface Props {
  /** In fractions of the parent's box. */
  head: { x: number; y: number; halfWidth: number };
  state: WylaAura;
  /** The microphone's level, and that of his voice where it is measured. */
  input: number;
  output?: number | null;
}

/** A ring round his head while he listens, thinks or speaks. */
export function WylaFocusHalo({ head, state, input, output }: Props) {
  const { primary } = useTheme().colors;
  // A setting that is still null counts as no movement; the level then stays at 0 and the ring
  // doesn't turn.
  const mayMove = useReduceMotionSetting(false) === false;
  const [box, setBox] = useState({ width: 0, height: 0 });
  const kind = KINDS[state];
  // Input is tripled, so 0.2 gives 0.6 and anything from a third up is capped at 1 below. A voice
  // that isn't measured holds a steady 0.5.
  const loudness =
    kind === "voice" ? 3 * input : kind === "output" ? (output == null ? 0.5 : 1.5 * output) : 0;
  const level = useEased(mayMove ? Math.min(1, loudness) : 0, LEVEL_MS);
  const opacity = useEased(kind ? 1 : 0, motion.standard);
  const turn = useTurn(kind === "turn" && mayMove);

  // With a box 200 wide and a half width of 0.2 the radius is 200 × 0.2 × 1.75 = 70. Width alone
  // sets it, so the circle stays round in a box that isn't square.
  const radius = box.width * head.halfWidth * HEAD_WIDTHS;
  const circle = {
    borderRadius: radius,
    height: 2 * radius,
    left: box.width * head.x - radius,
    position: "absolute",
    top: box.height * head.y - radius,
    width: 2 * radius,
  } as const;
  const disc = {
    backgroundColor: `${primary}2E`,
    opacity: between(level, 0.75, 1),
    transform: [{ scale: between(level, 1, 1.12) }],
  };
  // While turning, the top edge has the full colour and the rest is faint; a ring of one colour
  // would not show its rotation.
  const ring = {
    borderColor: `${primary}${kind === "turn" ? "33" : "80"}`,
    borderTopColor: kind === "turn" ? primary : `${primary}80`,
    borderRadius: radius,
    borderWidth: 2.5,
  };
  return (
    <Animated.View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      onLayout={({ nativeEvent: { layout } }) => setBox({ width: layout.width, height: layout.height })}
      style={[styles.layer, { opacity }]}
      testID="wyla-halo"
    >
      {radius > 0 ? (
        <>
          <Animated.View style={[circle, disc]} />
          <Animated.View style={[circle, { transform: [{ scale: between(level, 1, 1.16) }] }]}>
            <Animated.View style={[StyleSheet.absoluteFill, ring, turn]} />
          </Animated.View>
        </>
      ) : null}
    </Animated.View>
  );
}

/**
 * Filling the parent makes the measured box equal to the one that the head's fractions refer to.
 * Touches pass through to what lies beneath.
 */
const styles = StyleSheet.create({ layer: { inset: 0, pointerEvents: "none", position: "absolute" } });
