/*
 * Draws small dots over the zone and moves them by one shared progress value. That value is capped
 * once for the whole group, and each dot derives its own place and opacity from it in an animated
 * style, without a new render.
 */
import { StyleSheet, View } from "react-native";
import Animated, { useAnimatedStyle, useDerivedValue } from "react-native-reanimated";
import { ownLayer } from "@/platform/view/viewStyles";
import { visualFocusColors } from "@/readiness/look/exerciseColors";
import { DRIFT_END, DRIFTING_LIGHTS, driftingLight } from "./lensGeometry";
import type { ZoneProps } from "./TunnelVignette";

/** Lights that travel from the edges to the point, and take the eye along. */
export function DriftingLights({ progress, far }: ZoneProps) {
  // It stands once they have arrived, and they cost nothing from then on.
  const drift = useDerivedValue(() => Math.min(progress.get(), DRIFT_END));
  return (
    <View aria-hidden style={styles.zone}>
      {Array.from({ length: DRIFTING_LIGHTS }, (_, index) => (
        <DriftingLight far={far} index={index} key={index} progress={drift} />
      ))}
    </View>
  );
}

function DriftingLight({ index, progress, far }: ZoneProps & { index: number }) {
  const moved = useAnimatedStyle(() => {
    // The container centres each dot, so x and y are distances from the middle of the zone and not
    // from its corner.
    const { x, y, opacity } = driftingLight(index, progress.get(), far);
    return { opacity, transform: [{ translateX: x }, { translateY: y }] };
  });
  return <Animated.View style={[styles.light, ownLayer, moved]} />;
}

/**
 * The zone clips what lies beyond its border, and takes no touches, so they reach the screen
 * behind it.
 */
const styles = StyleSheet.create({
  zone: {
    alignItems: "center",
    inset: 0,
    justifyContent: "center",
    overflow: "hidden",
    pointerEvents: "none",
    position: "absolute",
  },
  light: {
    backgroundColor: visualFocusColors.sun,
    borderRadius: 2,
    height: 4,
    position: "absolute",
    width: 4,
  },
});
