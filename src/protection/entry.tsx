import { AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";

// Blocking of apps is not built yet: this module gives the shell what it asks of it.

export const FocusProtectionProvider = AbsentProvider;

const protection = { isReady: true };

export function useFocusProtection() {
  return protection;
}

export function FocusProtectionScreen(_props: { onStartFocus?: () => void }) {
  return <AbsentScreen title={appStrings.common.protectionTitle} />;
}

export function FocusProtectionAppsScreen() {
  return <AbsentScreen title={appStrings.common.protectionTitle} />;
}

export function FocusProtectionScheduleScreen() {
  return <AbsentScreen title={appStrings.common.protectionTitle} />;
}
