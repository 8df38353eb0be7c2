/*
 * Keeps a status mounted for as long as its fade out lasts, although the owner has already set it
 * to null.
 */
import type { ReactNode } from "react";
import { Animated, type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { Frozen } from "@/companion/figure/Frozen";
import { rising, useFade } from "@/companion/speech/useFade";
import { usePresence } from "@/core/kit/usePresence";

const EXIT_MS = 160;

interface Props {
  status: { style: StyleProp<ViewStyle>; content: ReactNode } | null;
  still: boolean;
}

/** Fades a status in, and the last one out. */
export function StatusPresence({ status, still }: Props) {
  const fade = useFade(status !== null, { inMs: 200, outMs: EXIT_MS, still });
  // Must last as long as the fade above, or the view would vanish halfway; with reduced motion it
  // goes at once.
  const isPresent = usePresence(status !== null, still ? 0 : EXIT_MS);
  if (!isPresent) return null;
  // `status` is already null on the way out, so the content comes from what `Frozen` held.
  return (
    <Frozen isFrozen={status === null} value={status}>
      {(shown) => (
        <Animated.View style={[styles.status, shown?.style, rising(fade, 4)]}>{shown?.content}</Animated.View>
      )}
    </Frozen>
  );
}

const styles = StyleSheet.create({ status: { pointerEvents: "none", position: "absolute" } });
