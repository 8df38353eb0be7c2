import { useEffect, useState } from "react";
import { AccessibilityInfo } from "react-native";

/**
 * The system's reduce-motion setting, followed as it changes. `untilKnown` stands until the
 * system has answered: true where a film or a long movement must not start by mistake.
 */
export function useReduceMotion(untilKnown = false): boolean {
  const [reduced, setReduced] = useState(untilKnown);
  useEffect(() => {
    let changed = false;
    const subscription = AccessibilityInfo.addEventListener("reduceMotionChanged", (next) => {
      changed = true;
      setReduced(next);
    });
    AccessibilityInfo.isReduceMotionEnabled().then(
      (next) => {
        if (!changed) setReduced(next);
      },
      () => undefined,
    );
    return () => {
      changed = true;
      subscription.remove();
    };
  }, []);
  return reduced;
}
