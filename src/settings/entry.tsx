import { AbsentPart, AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";

// The settings screens are not built yet: this module gives the shell what it asks of them.

export const AppUpdatesProvider = AbsentProvider;
export const RequiredUpdateGate = AbsentPart;

function SettingsScreen() {
  return <AbsentScreen title={appStrings.common.settingsTitle} />;
}

export const SettingsHomeScreen = SettingsScreen;
export const SettingsSectionScreen = SettingsScreen;
export const CustomTimerSettingsScreen = SettingsScreen;

export function FriendsScreen() {
  return <AbsentScreen title={appStrings.common.friendsTitle} />;
}

/** A good moment to ask for a review in the store, if it is time for one. */
export function noteReviewOpportunity(): void {}
