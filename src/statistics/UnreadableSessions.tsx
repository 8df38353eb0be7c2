import { UnreadableNotice } from "@/core/kit/UnreadableNotice";
import { appStrings } from "@/core/texts/appStrings";
import { LEGACY_INTENTIONS_KEY } from "@/intentions/database/legacyIntentions";
import { useIntentions } from "@/intentions/IntentionsProvider";

/** For whoever comes from an early version, whose sessions could not be brought over: without them no session opens. */
export function UnreadableSessions() {
  const isRetrying = useIntentions((intentions) => intentions.isStorageRetrying);
  const retryStorage = useIntentions((intentions) => intentions.retryStorageInitialization);
  return (
    <UnreadableNotice
      isRetrying={isRetrying}
      onRetry={retryStorage}
      records={[LEGACY_INTENTIONS_KEY]}
      words={appStrings.unreadable.olderSessions}
    />
  );
}
