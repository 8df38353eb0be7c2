/*
 * Shows the recovery screen with the app's fatal-error texts and leaves the retry to the caller.
 */
import { appStrings } from "@/core/texts/appStrings";
import { RecoveryScreen } from "./RecoveryScreen";

export function AppErrorScreen({ onRetry }: { onRetry: () => void }) {
  const { fatalErrorTitle, fatalErrorDescription } = appStrings.common;
  return <RecoveryScreen title={fatalErrorTitle} description={fatalErrorDescription} onRetry={onRetry} />;
}
