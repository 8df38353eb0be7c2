import { AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";

export function FocusAtmospheresScreen() {
  return <AbsentScreen title={appStrings.navigation.home} />;
}
