import { useActiveIntentionSession } from "@/intentions/IntentionsProvider";

/** What the session under way is about. */
export function useCurrentIntention(): string | null {
  return useActiveIntentionSession((session) => session?.originalText.trim() || null);
}
