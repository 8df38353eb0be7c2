import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import { createIntentionRepository } from "./database/createIntentionRepository";
import type { IntentionSessionRecord } from "./records/session";
import type { Intentions, IntentionsStore } from "./store/intentions";
import { createIntentionsStore } from "./store/intentionsStore";

const IntentionsContext = createContext<IntentionsStore | null>(null);

export function IntentionsProvider({ children }: PropsWithChildren) {
  const [store] = useState(() => createIntentionsStore(createIntentionRepository()));
  const weekStartDay = useAppPreferences((preferences) => preferences.weekStartDay);
  const historyScope = useAppPreferences((preferences) => preferences.cloudIntentionHistoryScope);
  const enabledAt = useAppPreferences((preferences) => preferences.cloudIntentionAnalysisEnabledAt);

  useEffect(() => {
    const cloudAnalysis = enabledAt === null ? null : { enabledAt, historyScope };
    store.setPreferences({ cloudAnalysis, weekStartDay });
  }, [store, weekStartDay, historyScope, enabledAt]);
  useEffect(() => store.start(), [store]);

  return <IntentionsContext value={store}>{children}</IntentionsContext>;
}

/** Without a choice the component draws again at every change; choose the value it shows where it shows one. */
export function useIntentions(): Intentions;
export function useIntentions<T>(choose: (intentions: Intentions) => T): T;
export function useIntentions(choose?: (intentions: Intentions) => unknown) {
  return useSignal(useStore().intentions, choose);
}

/** For work that outlives a drawing and needs the store as it is then. */
export function useIntentionsSignal(): ReadonlySignal<Intentions> {
  return useStore().intentions;
}

/** It changes with the timer: choose what is drawn of it. */
export function useActiveIntentionSession(): IntentionSessionRecord | null;
export function useActiveIntentionSession<T>(choose: (session: IntentionSessionRecord | null) => T): T;
export function useActiveIntentionSession(choose?: (session: IntentionSessionRecord | null) => unknown) {
  return useSignal(useStore().activeSession, choose);
}

export function useHasActiveIntentionSession(): boolean {
  return useActiveIntentionSession((session) => session !== null);
}

function useStore(): IntentionsStore {
  const store = use(IntentionsContext);
  if (!store) throw new Error("Intentions must be used inside IntentionsProvider.");
  return store;
}
