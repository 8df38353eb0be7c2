/*
 * Shows a running self-test, giving the lazily loaded screen the units chosen in onboarding.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";

const SelfTestRunScreen = lazyScreen(
  () => import("@/study/selftests/SelfTestRunScreen"),
  "SelfTestRunScreen",
);

export default function CardsTestRunRoute() {
  return <SelfTestRunScreen chosenUnits={useOnboarding().units} />;
}
