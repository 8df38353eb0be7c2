import { router, useNavigationContainerRef } from "expo-router";
import { useEffect } from "react";
import { returnToTab } from "@/core/kit/pageNavigation";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";

/** Carries out where the onboarding has sent the user: there was no stack of screens when it ended. */
export function useOnboardingHandOff(): void {
  const { takeHandOff } = useOnboarding();
  const container = useNavigationContainerRef();
  useEffect(() => {
    const handOff = takeHandOff();
    if (!handOff) return;

    /** The router must have noted each place before it is left, or a browser's Back would not lead to it. */
    function from(route: string | null, move: () => void) {
      const stop = container.addListener("state", () => {
        const current = container.getCurrentRoute() as { name: string } | undefined;
        if (!current || (route !== null && current.name !== route)) return;
        stop();
        setTimeout(move);
      });
    }
    // After a first visit through a link it is that page that comes first, not home.
    if (handOff.to === "account") return from(null, () => router.navigate("/account"));
    const { target } = handOff;
    from("index", () => returnToTab("/cards"));
    if (target) from("cards", () => router.push(target));
  }, [container, takeHandOff]);
}
