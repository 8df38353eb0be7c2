import { RecoveryScreen } from "@/core/launch/RecoveryScreen";
import { appStrings } from "@/core/texts/appStrings";

interface Props {
  retrying: boolean;
  onRetry: () => void;
}

/** Stands in for the app while its stored data can't be read. */
export function StorageRecoveryScreen({ retrying, onRetry }: Props) {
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
