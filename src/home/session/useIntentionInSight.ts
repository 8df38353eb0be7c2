import { useSignal } from "@/core/state/signal";
import { useActiveIntentionSession } from "@/intentions/IntentionsProvider";
import { useHome } from "./useHome";

/** What one works on stays on the quiet scene when the controls go; a prompt to write it does not. */
export function useIntentionInSight(): boolean {
  const { timer, draft } = useHome();
  const hasText = useSignal(draft.state, ({ text }) => text.trim() !== "");
  const hasSession = useActiveIntentionSession((session) => session !== null);
  return timer.isCycleInProgress && hasText && (timer.phase !== "longBreak" || hasSession);
}
