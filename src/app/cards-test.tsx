/*
 * Shows the hub of the self-tests, giving the lazily loaded screen the units from onboarding.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";

const SelfTestHubScreen = lazyScreen(
  () => import("@/study/selftests/SelfTestHubScreen"),
  "SelfTestHubScreen",
);

export default function CardsTestRoute() {
  return <SelfTestHubScreen chosenUnits={useOnboarding().units} />;
}
