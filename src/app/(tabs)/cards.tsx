import { CardsHomeScreen } from "@/cards/screens";
import { useOnboarding } from "@/onboarding/entry";

export default function CardsRoute() {
  const { goals, exams, units, horizon } = useOnboarding();
  return (
    <CardsHomeScreen
      chosenExams={exams}
      chosenUnits={units}
      horizon={horizon}
      sampleTried={goals.includes("cards")}
    />
  );
}
