import { useEffect, useRef, useState } from "react";
import { randomId } from "@/core/hash";
import { onAppReturn } from "@/core/state/onAppReturn";
import { sendFocusingNowPing, useFocusingNowSharing } from "./focusingNowSharing";
import {
  type FocusingNowInput,
  type FocusingNowTracker,
  OPEN_ROUND_RENEW_MS,
  nextFocusingNowSignal,
} from "./focusingNowSignal";

/** Tells the server that the user is focusing, as far as the user shares it. */
export function useFocusingNowSignal(input: FocusingNowInput): void {
  const { loaded, enabled } = useFocusingNowSharing();
  const { ready, phase, status, isOpenTimer, phaseEndsAt } = input;
  const tracker = useRef<FocusingNowTracker | null>(null);
  const [checks, setChecks] = useState(0);

  // An open focus has no end to tell, so it must be told again and again.
  const needsChecks = enabled && isOpenTimer && phase === "focus" && status === "running";
  useEffect(() => {
    if (!needsChecks) return;
    const check = () => setChecks((count) => count + 1);
    const timer = setInterval(check, OPEN_ROUND_RENEW_MS / 4);
    const unsubscribe = onAppReturn(check);
    return () => {
      clearInterval(timer);
      unsubscribe();
    };
  }, [needsChecks]);

  useEffect(() => {
    if (!loaded) return;
    if (!enabled) {
      tracker.current = null;
      return;
    }
    const timer = { ready, phase, status, isOpenTimer, phaseEndsAt };
    const step = nextFocusingNowSignal(tracker.current, timer, Date.now(), randomId);
    tracker.current = step.tracker;
    if (step.ping) sendFocusingNowPing(step.ping);
  }, [loaded, enabled, ready, phase, status, isOpenTimer, phaseEndsAt, checks]);
}
