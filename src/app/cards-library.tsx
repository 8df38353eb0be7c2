/*
 * Shows the card library, giving it the answer about the horizon, or null when there is none.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";

const CardLibraryScreen = lazyScreen(() => import("@/study/library/CardLibraryScreen"), "CardLibraryScreen");

export default function CardLibraryRoute() {
  return <CardLibraryScreen horizon={useOnboarding().horizon?.answer ?? null} />;
}
