import { useEffect, useState } from "react";
import { Animated, Easing } from "react-native";
import { useNativeDriver } from "@/platform/view/animation";

/**
 * Slides the tab bar away and back. `isCollapsed` is true once it is wholly gone, so that it
 * takes neither room nor touches.
 */
export function useChromeVisibility(isHidden: boolean, reduceMotion: boolean) {
  const [visibility] = useState(() => new Animated.Value(1));
  const [isGone, setGone] = useState(false);
  // Cleared before the bar comes back, so that the next hiding is animated again.
  if (isGone && !isHidden) setGone(false);

  useEffect(() => {
    const animation = Animated.timing(visibility, {
      toValue: isHidden ? 0 : 1,
      duration: reduceMotion ? 80 : 260,
      easing: Easing.out(Easing.cubic),
      useNativeDriver,
    });
    animation.start(({ finished }) => {
      if (finished && isHidden) setGone(true);
    });
    return () => animation.stop();
  }, [isHidden, reduceMotion, visibility]);

  return { visibility, isCollapsed: isGone };
}
