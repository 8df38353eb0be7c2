import { router } from "expo-router";
import { useEffect } from "react";
import { returnToTab } from "@/core/kit/pageNavigation";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";

/** Carries out where the onboarding has sent the user: there was no stack of screens when it ended. */
export function useOnboardingHandOff(): void {
  const { takeHandOff } = useOnboarding();
  useEffect(() => {
    const handOff = takeHandOff();
    if (handOff?.to === "account") router.push("/account");
    if (handOff?.to !== "cards") return;
    // The tab lies beneath the page, so that going back leads to it.
    returnToTab("/cards");
    if (handOff.target) router.push(handOff.target);
  }, [takeHandOff]);
}
