import { useEffect, useState } from "react";
import { type AppActivity, getAppActivity, onAppActivityChange } from "@/platform/appState";

/** A timer that fires later than this was held up by a sleeping process. */
export const SUSPENSION_LATENESS_MS = 2000;

/**
 * True for good once the app has spent `durationMs` in front. Time in the background or in a
 * suspended process does not count.
 */
export function useForegroundDeadline(durationMs: number, enabled = true): boolean {
  const [reached, setReached] = useState(false);

  useEffect(() => {
    if (!enabled || reached) return;
    let remaining = durationMs;
    let armedAt = 0;
    let timer: ReturnType<typeof setTimeout> | null = null;

    function arm() {
      armedAt = Date.now();
      timer = setTimeout(fire, remaining);
    }

    function fire() {
      timer = null;
      if (Date.now() - armedAt <= remaining + SUSPENSION_LATENESS_MS) setReached(true);
      else arm();
    }

    function follow(activity: AppActivity) {
      if (activity !== "background") {
        if (timer === null) arm();
      } else if (timer !== null) {
        clearTimeout(timer);
        timer = null;
        remaining = Math.max(0, remaining - (Date.now() - armedAt));
      }
    }

    follow(getAppActivity());
    const unsubscribe = onAppActivityChange(follow);
    return () => {
      unsubscribe();
      if (timer !== null) clearTimeout(timer);
    };
  }, [durationMs, enabled, reached]);

  return reached;
}
