import { StyleSheet, View } from "react-native";
import Animated, { type SharedValue, useAnimatedStyle } from "react-native-reanimated";
import { TUNNEL_CLEAR_SHARE, TUNNEL_CLOSED_RADIUS, tunnelRadius } from "./lensGeometry";
import { RadialDisc } from "./RadialDisc";

/** The room's dark, a little lit. */
const LIT = "#172C24";
const STOPS = [
  [TUNNEL_CLEAR_SHARE, 1],
  [1, 0],
] as const;

export interface ZoneProps {
  progress: SharedValue<number>;
  /** From the point to the farthest corner that the figure must reach. */
  far: number;
}

/**
 * The dark that closes round the point. Dark over dark would show nothing, so this is the lit room
 * that is left, shrinking; a disc that is only scaled costs no drawing, and has no edge on any window.
 */
export function TunnelVignette({ progress, far }: ZoneProps) {
  const closing = useAnimatedStyle(() => ({
    transform: [{ scale: tunnelRadius(progress.get(), far) / TUNNEL_CLOSED_RADIUS }],
  }));
  return (
    <View aria-hidden style={styles.zone}>
      <Animated.View style={closing}>
        <RadialDisc color={LIT} radius={TUNNEL_CLOSED_RADIUS} stops={STOPS} />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  zone: {
    alignItems: "center",
    inset: 0,
    justifyContent: "center",
    pointerEvents: "none",
    position: "absolute",
  },
});
