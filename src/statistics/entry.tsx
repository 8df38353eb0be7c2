/*
 * Fills the achievements screen with an AbsentScreen that carries its title.
 */
import { AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";

export function AchievementsScreen() {
  return <AbsentScreen title={appStrings.common.achievementsTitle} />;
}
