import { useEffect } from "react";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";
import { requestExerciseFocusStart } from "@/timer/session/focusStartRequest";
import type { Home } from "./useHome";

/** The intention that a newcomer has planted comes into the field, and their first round starts with it. */
export function useFirstIntention({ timer, draft }: Home): void {
  const { takeSavedIntention, takeFirstRound } = useOnboarding();
  const isIdle = timer.isReady && !timer.isCycleInProgress;
  useEffect(() => {
    if (!isIdle) return;
    const saved = takeSavedIntention();
    if (saved && !draft.state.get().text.trim()) draft.write(saved);
    // Asked for only now: on a slow phone a request from the onboarding would be too old by this time.
    if (takeFirstRound()) requestExerciseFocusStart(null);
  }, [isIdle, draft, takeSavedIntention, takeFirstRound]);
}
