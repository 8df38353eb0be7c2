import { account } from "./app/account";
import { ambientAudio } from "./app/ambientAudio";
import { app } from "./app/app";
import { appLaunch } from "./app/appLaunch";
import { breathing } from "./app/breathing";
import { campaigns } from "./app/campaigns";
import { common } from "./app/common";
import { focusAtmospheres } from "./app/focusAtmospheres";
import { focusGoal } from "./app/focusGoal";
import { focusProtection } from "./app/focusProtection";
import { friends } from "./app/friends";
import { guidedContent } from "./app/guidedContent";
import { habits } from "./app/habits";
import { imageBanners } from "./app/imageBanners";
import { intentions } from "./app/intentions";
import { learning } from "./app/learning";
import { library } from "./app/library";
import { meditations } from "./app/meditations";
import { mentalExercises } from "./app/mentalExercises";
import { navigation } from "./app/navigation";
import { onboarding } from "./app/onboarding";
import { planning } from "./app/planning";
import { prayerReminders } from "./app/prayerReminders";
import { preferences } from "./app/preferences";
import { quranRadio } from "./app/quranRadio";
import { smartWyla } from "./app/smartWyla";
import { unreadable } from "./app/unreadable";
import { vererazu } from "./app/vererazu";
import { whatsNew } from "./app/whatsNew";
import { wylaAllowance } from "./app/wylaAllowance";
import { wylaCredit } from "./app/wylaCredit";
import { wylaGuest } from "./app/wylaGuest";
import { wylaHelp } from "./app/wylaHelp";
import { wylaUsageBudget } from "./app/wylaUsageBudget";

/** Every text of the app outside the tables of its own modules, one group for each feature. */
export const appStrings = {
  account,
  ambientAudio,
  app,
  appLaunch,
  breathing,
  campaigns,
  common,
  focusAtmospheres,
  focusGoal,
  focusProtection,
  friends,
  guidedContent,
  habits,
  imageBanners,
  intentions,
  learning,
  library,
  meditations,
  mentalExercises,
  navigation,
  onboarding,
  planning,
  prayerReminders,
  preferences,
  quranRadio,
  smartWyla,
  unreadable,
  vererazu,
  whatsNew,
  wylaAllowance,
  wylaCredit,
  wylaGuest,
  wylaHelp,
  wylaUsageBudget,
};
