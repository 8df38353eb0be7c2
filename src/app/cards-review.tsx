import { CardsReviewScreen } from "@/cards/screens";
import { useOnboarding } from "@/onboarding/entry";

export default function CardsReviewRoute() {
  const { units, horizon } = useOnboarding();
  return <CardsReviewScreen chosenUnits={units} horizon={horizon} />;
}
