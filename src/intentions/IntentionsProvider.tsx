/*
 * Creates the intentions store once for the mounted tree, hands it the user's preferences, starts
 * it, and offers two parts of it through separate contexts. Preferences flow from the app's
 * preferences into the store through an effect. Components below the provider read the intentions
 * or the active session through the hooks made here.
 */
import { type PropsWithChildren, useEffect, useState } from "react";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { createStoreContext } from "@/core/state/storeContext";
import { createIntentionRepository } from "./database/createIntentionRepository";
import type { IntentionSessionRecord } from "./records/session";
import type { Intentions } from "./store/intentions";
import { createIntentionsStore } from "./store/intentionsStore";

const missing = "Intentions must be used inside IntentionsProvider.";
export const [IntentionsContext, useIntentions, useIntentionsSignal] =
  createStoreContext<Intentions>(missing);
/** The active session changes with the timer: choose what is drawn of it. */
export const [ActiveSessionContext, useActiveIntentionSession] =
  createStoreContext<IntentionSessionRecord | null>(missing);

export function IntentionsProvider({ children }: PropsWithChildren) {
  // The initialiser function keeps the repository and the store from being built again on later
  // renders.
  const [store] = useState(() => createIntentionsStore(createIntentionRepository()));
  const weekStartDay = useAppPreferences((preferences) => preferences.weekStartDay);
  const historyScope = useAppPreferences((preferences) => preferences.cloudIntentionHistoryScope);
  const enabledAt = useAppPreferences((preferences) => preferences.cloudIntentionAnalysisEnabledAt);

  // Effects run in the order they are written, so on mount the store has its preferences before it
  // starts.
  useEffect(() => {
    // Without a time of enabling, the history scope is dropped too, and the store gets null.
    const cloudAnalysis = enabledAt === null ? null : { enabledAt, historyScope };
    store.setPreferences({ cloudAnalysis, weekStartDay });
  }, [store, weekStartDay, historyScope, enabledAt]);
  // What start returns becomes the cleanup of the effect.
  useEffect(() => store.start(), [store]);

  return (
    <IntentionsContext value={store.intentions}>
      <ActiveSessionContext value={store.activeSession}>{children}</ActiveSessionContext>
    </IntentionsContext>
  );
}

export function useHasActiveIntentionSession(): boolean {
  return useActiveIntentionSession((session) => session !== null);
}
