import { lazyScreen } from "@/core/launch/lazyScreen";
import { useOnboarding } from "@/onboarding/entry";

const SelfTestHubScreen = lazyScreen(() => import("@/cards/screens"), "SelfTestHubScreen");

export default function CardsTestRoute() {
  return <SelfTestHubScreen chosenUnits={useOnboarding().units} />;
}
