import { useEffect, useState } from "react";
import { AccessibilityInfo } from "react-native";
import { onReduceMotionChange } from "@/platform/view/reduceMotion";

/**
 * The system's reduce-motion setting, followed as it changes. `untilKnown` stands until the
 * system has answered: true where a film or a long movement must not start by mistake.
 */
export function useReduceMotion(untilKnown = false): boolean {
  return useReduceMotionSetting(untilKnown) ?? untilKnown;
}

/** `useReduceMotion`, but null until the system has answered; `whenUnreadable` stands if it can't. */
export function useReduceMotionSetting(whenUnreadable: boolean): boolean | null {
  const [reduced, setReduced] = useState<boolean | null>(null);
  useEffect(() => {
    let changed = false;
    const unfollow = onReduceMotionChange((next) => {
      changed = true;
      setReduced(next);
    });
    function take(next: boolean) {
      if (!changed) setReduced(next);
    }
    AccessibilityInfo.isReduceMotionEnabled().then(take, () => take(whenUnreadable));
    return () => {
      changed = true;
      unfollow();
    };
  }, [whenUnreadable]);
  return reduced;
}
