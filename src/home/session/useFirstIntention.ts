import { useEffect } from "react";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";
import { requestExerciseFocusStart } from "@/timer/session/focusStartRequest";
import type { Home } from "./useHome";

/** The intention that a newcomer has planted comes into the field, and their first round starts with it. */
export function useFirstIntention({ timer, draft }: Home): void {
  const { savedIntention, takeSavedIntention, takeFirstRound } = useOnboarding();
  const { isReady, isCycleInProgress } = timer;
  useEffect(() => {
    if (!isReady) return;
    if (isCycleInProgress) return void takeSavedIntention();
    if (savedIntention && !draft.state.get().text.trim()) draft.write(savedIntention);
    // Asked for only now: on a slow phone a request from the onboarding would be too old by this time.
    if (takeFirstRound()) requestExerciseFocusStart(null);
    // It stays stored until its round runs or the user changes it.
    return draft.state.subscribe(() => {
      if (draft.state.get().text !== savedIntention) takeSavedIntention();
    });
  }, [isReady, isCycleInProgress, draft, savedIntention, takeSavedIntention, takeFirstRound]);
}
