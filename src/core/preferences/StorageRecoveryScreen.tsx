import { Platform } from "react-native";
import { useAppLaunchBootstrapReady, useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { RecoveryScreen } from "@/core/launch/RecoveryScreen";
import { appStrings } from "@/core/texts/appStrings";

const { storageRecoveryDescription, storageRecoveryInBrowser } = appStrings.common;
// An earlier page of the same tab can hold the data for as long as the tab is open.
const failure = Platform.OS === "web" ? storageRecoveryInBrowser : storageRecoveryDescription;

interface Props {
  retrying: boolean;
  onRetry: () => void;
}

/** Stands in for the app while its stored data can't be read. */
export function StorageRecoveryScreen({ retrying, onRetry }: Props) {
  // It must not wait for what it stands in for under the launch's cover.
  useAppLaunchBootstrapReady(true);
  useAppLaunchScreenReady(true);
  const { storageRecoveryTitle, storageLoadingDescription } = appStrings.common;
  return (
    <RecoveryScreen
      title={storageRecoveryTitle}
      description={retrying ? storageLoadingDescription : failure}
      isWaiting={retrying}
      onRetry={onRetry}
    />
  );
}
