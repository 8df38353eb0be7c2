/*
 * Builds one thought vault store for as long as the provider is mounted and shares it through
 * context; the hooks below hand out its state, its actions or the raw signal. The store itself
 * does not change, so updates reach components through its state signal and not through the
 * context value.
 */
import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { createSignal, type ReadonlySignal, useSignal } from "@/core/state/signal";
import { usePlanning } from "@/planning/PlanningProvider";
import { keyValueStore } from "@/platform/keyValue";
import {
  type CreateIntention,
  createThoughtVaultStore,
  type ThoughtVaultActions,
  type ThoughtVaultState,
  type ThoughtVaultStore,
} from "./thoughtVaultStore";
import { cancelThoughtVaultReminderAsync, scheduleThoughtVaultReminderAsync } from "./vaultNotification";

const ThoughtVaultContext = createContext<ThoughtVaultStore | null>(null);

export function ThoughtVaultProvider({ children }: PropsWithChildren) {
  // The store is built once and would hold on to the first createIntention it was given. Reading
  // through this signal gives it the current one, or null while planning is not ready.
  const [planning] = useState(() => createSignal<CreateIntention | null>(null));
  const createIntention = usePlanning((plan) => (plan.isReady ? plan.createIntention : null));
  useEffect(() => planning.set(createIntention), [createIntention, planning]);
  const [store] = useState(() =>
    createThoughtVaultStore({
      storage: keyValueStore,
      notification: { schedule: scheduleThoughtVaultReminderAsync, cancel: cancelThoughtVaultReminderAsync },
      now: () => Date.now(),
      getPlanning: planning.get,
    }),
  );
  // What start returns becomes the effect's cleanup and runs on unmount.
  useEffect(() => store.start(), [store]);
  return <ThoughtVaultContext value={store}>{children}</ThoughtVaultContext>;
}

function useStore(): ThoughtVaultStore {
  const store = use(ThoughtVaultContext);
  if (!store) throw new Error("useThoughtVault must be used inside ThoughtVaultProvider");
  return store;
}

export function useThoughtVault<T>(choose: (vault: ThoughtVaultState) => T): T {
  return useSignal(useStore().state, choose);
}

/** They never change, so their user is not drawn again for the vault's sake. */
export function useThoughtVaultActions(): ThoughtVaultActions {
  return useStore().actions;
}

/** For work that outlives a drawing and needs the thoughts as they are then. */
export function useThoughtVaultSignal(): ReadonlySignal<ThoughtVaultState> {
  return useStore().state;
}
