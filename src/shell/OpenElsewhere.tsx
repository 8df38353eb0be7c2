import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { RecoveryScreen } from "@/core/launch/RecoveryScreen";
import { appStrings } from "@/core/texts/appStrings";
import { restartApp } from "@/platform/restartApp";

/** Stands in for the app in a second tab, which would count and record the same round once more. */
export function OpenElsewhere() {
  useAppLaunchScreenReady(true);
  return (
    <RecoveryScreen
      title={appStrings.common.storageRecoveryTitle}
      description={appStrings.intentions.storageRecovery.openElsewhere}
      isWaiting={false}
      onRetry={() => void restartApp()}
    />
  );
}
