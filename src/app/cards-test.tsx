import { SelfTestHubScreen } from "@/cards/screens";
import { useOnboarding } from "@/onboarding/entry";

export default function CardsTestRoute() {
  return <SelfTestHubScreen chosenUnits={useOnboarding().units} />;
}
