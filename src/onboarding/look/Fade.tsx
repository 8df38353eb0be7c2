import { useEffect } from "react";
import { StyleSheet, type ViewProps } from "react-native";
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { usePresence } from "@/core/kit/usePresence";
import { easeOut } from "./easeOut";

interface Props extends ViewProps {
  visible: boolean;
  /** With 0 it is there at once. */
  inMs: number;
  outMs: number;
}

/** Mounts its content while `visible`, and keeps it, out of reach, for as long as it fades away. */
export function Fade(props: Props) {
  return usePresence(props.visible, props.outMs) ? <Present {...props} /> : null;
}

function Present({ visible, inMs, outMs, style, ...rest }: Props) {
  const opacity = useSharedValue(inMs === 0 ? 1 : 0);
  useEffect(() => {
    opacity.set(withTiming(visible ? 1 : 0, easeOut(visible ? inMs : outMs)));
  }, [opacity, visible, inMs, outMs]);
  const fade = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  return <Animated.View {...rest} aria-hidden={!visible} style={[style, fade, !visible && styles.leaving]} />;
}

const styles = StyleSheet.create({ leaving: { pointerEvents: "none" } });
