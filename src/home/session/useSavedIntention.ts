import { useEffect } from "react";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";
import type { Home } from "./useHome";

/** The intention that a newcomer has planted waits in the field. */
export function useSavedIntention({ timer, draft }: Home): void {
  const { takeSavedIntention } = useOnboarding();
  const isIdle = timer.isReady && !timer.isCycleInProgress;
  useEffect(() => {
    const saved = isIdle ? takeSavedIntention() : null;
    if (saved && !draft.state.get().text.trim()) draft.write(saved);
  }, [isIdle, draft, takeSavedIntention]);
}
