/*
 * Turns a downward swipe into a fade and a slide, both read from one animated value that goes from
 * 0 at rest to 1 when gone. The card does not follow the finger: once the gesture is claimed, the
 * animation runs by itself.
 */
import { useEffect, useState } from "react";
import { Animated, Easing, PanResponder } from "react-native";
import { isSwipeDown } from "@/core/dialogs/swipeDown";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { motion } from "@/core/look/theme";
import { useNativeDriver } from "@/platform/view/animation";

/**
 * The way down at full fade; halfway, the card is 14 lower and half transparent.
 */
const SLIDE = 28;

/** A short swipe down lets the card fade away and then calls `onDismiss`. */
export function useSwipeToDismiss(enabled: boolean, onDismiss: () => void) {
  const [away] = useState(() => new Animated.Value(0));
  const [isLeaving, setLeaving] = useState(false);

  useEffect(() => {
    // Puts a disabled card back at rest. Stopping a fade midway reports it as unfinished, which
    // clears `isLeaving` instead of dismissing.
    if (enabled) return;
    away.stopAnimation();
    away.setValue(0);
  }, [enabled, away]);

  function leave() {
    setLeaving(true);
    lightImpactFeedback();
    Animated.timing(away, {
      toValue: 1,
      duration: motion.quick,
      easing: Easing.in(Easing.cubic),
      useNativeDriver,
    }).start(({ finished }) => (finished ? onDismiss() : setLeaving(false)));
  }

  const responder = PanResponder.create({
    onMoveShouldSetPanResponder: (_, { numberActiveTouches, dx, dy }) =>
      enabled && !isLeaving && isSwipeDown(numberActiveTouches, dx, dy),
    onPanResponderGrant: leave,
  });
  return {
    panHandlers: responder.panHandlers,
    style: {
      opacity: away.interpolate({ inputRange: [0, 1], outputRange: [1, 0] }),
      transform: [{ translateY: away.interpolate({ inputRange: [0, 1], outputRange: [0, SLIDE] }) }],
    },
  };
}
