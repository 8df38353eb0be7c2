import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { RecoveryScreen } from "@/core/launch/RecoveryScreen";
import { appStrings } from "@/core/texts/appStrings";
import type { IntentionsState } from "@/intentions/store/intentions";
import { restartApp } from "@/platform/restartApp";

const { openElsewhere, keepsNothing } = appStrings.intentions.storageRecovery;

/**
 * Stands in for the app in a second tab, which would count and record the same round once more, and where
 * the browser keeps nothing of what the user does.
 */
export function ClosedStorage({ reason }: { reason: IntentionsState["closedStorage"] }) {
  useAppLaunchScreenReady(true);
  // No retry helps in a private window.
  if (reason === "unsupported") return <RecoveryScreen {...keepsNothing} />;
  return (
    <RecoveryScreen
      title={appStrings.common.storageRecoveryTitle}
      description={openElsewhere}
      onRetry={() => void restartApp()}
    />
  );
}
