import { SelfTestRunScreen } from "@/cards/screens";
import { useOnboarding } from "@/onboarding/entry";

export default function CardsTestRunRoute() {
  return <SelfTestRunScreen chosenUnits={useOnboarding().units} />;
}
