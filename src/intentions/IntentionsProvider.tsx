import { AbsentProvider } from "@/core/kit/absent";

export const IntentionsProvider = AbsentProvider;

const intentions = { isReady: true, hasStorageError: false };

export function useIntentions() {
  return intentions;
}
