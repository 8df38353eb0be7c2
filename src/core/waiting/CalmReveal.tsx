/*
 * Holds content back behind a wait indicator and fades it in once ready. `ready` first goes
 * through a latch that never falls back, and the latched value drives the rest: the wait, the
 * content's opacity, its touches and its accessibility. The children are mounted throughout, so
 * their own loading can be what turns `ready` true.
 */
import { type ReactNode, useEffect, useState } from "react";
import { Animated, Easing, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useReduceMotionSetting } from "@/core/kit/useReduceMotion";
import { motion } from "@/core/look/theme";
import { useNativeDriver } from "@/platform/view/animation";
import { CalmWaitMark } from "./CalmWait";
import { useCalmWaitStage } from "./useCalmWaitStage";

interface Props {
  ready: boolean;
  children?: ReactNode;
  message?: string;
  color?: string;
  style?: StyleProp<ViewStyle>;
}

/** Keeps a screen's content unseen, but mounted and loading, until it is ready; then lets it appear. */
export function CalmReveal({ ready, children, message, color, style }: Props) {
  const isPresented = useCalmRevealPresented(ready);
  const stage = useCalmWaitStage(!isPresented);
  const opacity = useRevealOpacity(isPresented);
  return (
    <View style={[styles.fill, style]}>
      <Animated.View
        aria-hidden={!isPresented}
        accessibilityElementsHidden={!isPresented}
        importantForAccessibility={isPresented ? "auto" : "no-hide-descendants"}
        style={[styles.fill, { opacity, pointerEvents: isPresented ? "auto" : "none" }]}
      >
        {children}
      </Animated.View>
      {stage === "quiet" ? null : (
        <View style={[StyleSheet.absoluteFill, styles.wait]}>
          <CalmWaitMark stage={stage} message={message} color={color} />
        </View>
      )}
    </View>
  );
}

/** Once ready, a screen stays shown, also when it loads again. */
export function useCalmRevealPresented(ready: boolean): boolean {
  const [wasReady, setWasReady] = useState(ready);
  // Setting state during render makes React render again at once; the `!wasReady` check keeps this
  // from looping.
  if (ready && !wasReady) setWasReady(true);
  return ready || wasReady;
}

function useRevealOpacity(isPresented: boolean) {
  const [opacity] = useState(() => new Animated.Value(isPresented ? 1 : 0));
  const reduceMotion = useReduceMotionSetting(false);
  // Keeps the value of the first render: content that was ready on mounting starts at opacity 1
  // and needs no fade.
  const [startedPresented] = useState(isPresented);
  useEffect(() => {
    // While the setting is null the content stays at opacity 0, though presented; the effect runs
    // again when the setting changes.
    if (!isPresented || startedPresented || reduceMotion === null) return;
    if (reduceMotion) return opacity.setValue(1);
    Animated.timing(opacity, {
      toValue: 1,
      duration: motion.standard,
      easing: Easing.out(Easing.cubic),
      useNativeDriver,
    }).start();
    // A fade cut short, as when the motion setting changes midway, ends fully visible instead of
    // half faded.
    return () => {
      opacity.stopAnimation();
      opacity.setValue(1);
    };
  }, [isPresented, opacity, reduceMotion, startedPresented]);
  return opacity;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  wait: { alignItems: "center", justifyContent: "center", pointerEvents: "none" },
});
