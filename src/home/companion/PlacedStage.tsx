import type { PropsWithChildren } from "react";
import { Animated, StyleSheet } from "react-native";
import { useEased } from "@/companion/portrait/motions";
import { motion } from "@/core/look/theme";
import type { PotStand } from "./potStand";

type Props = PropsWithChildren<PotStand["drawn"] & { still: boolean }>;

/** He makes room by a transform, so that no clip is laid out anew in the middle of a gesture. */
export function PlacedStage({ box, fit, origin, still, children }: Props) {
  const scale = useEased(fit, still ? 0 : motion.standard);
  return (
    <Animated.View style={[styles.placed, box, { transform: [{ scale }], transformOrigin: origin }]}>
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({ placed: { pointerEvents: "none", position: "absolute" } });
