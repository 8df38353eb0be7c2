import { CardLibraryScreen } from "@/cards/screens";
import { useOnboarding } from "@/onboarding/entry";

export default function CardLibraryRoute() {
  return <CardLibraryScreen horizon={useOnboarding().horizon?.answer ?? null} />;
}
