import { useAppLaunchBootstrapReady, useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { RecoveryScreen } from "@/core/launch/RecoveryScreen";
import { appStrings } from "@/core/texts/appStrings";

interface Props {
  retrying: boolean;
  onRetry: () => void;
}

/** Stands in for the app while its stored data can't be read. */
export function StorageRecoveryScreen({ retrying, onRetry }: Props) {
  // It must not wait for what it stands in for under the launch's cover.
  useAppLaunchBootstrapReady(true);
  useAppLaunchScreenReady(true);
  const { storageRecoveryTitle, storageLoadingDescription, storageRecoveryDescription } = appStrings.common;
  return (
    <RecoveryScreen
      title={storageRecoveryTitle}
      description={retrying ? storageLoadingDescription : storageRecoveryDescription}
      isWaiting={retrying}
      onRetry={onRetry}
    />
  );
}
