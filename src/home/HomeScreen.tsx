import { AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";

export function HomeScreen() {
  return <AbsentScreen title={appStrings.navigation.home} isTab />;
}
