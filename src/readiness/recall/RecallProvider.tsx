import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import { keyValueStore } from "@/platform/keyValue";
import { createRecallStore, type Recall, type RecallStore } from "./recallStore";

const RecallContext = createContext<RecallStore | null>(null);

export function RecallProvider({ children }: PropsWithChildren) {
  const [store] = useState(() => createRecallStore(keyValueStore));
  useEffect(() => store.start(), [store]);
  return <RecallContext value={store}>{children}</RecallContext>;
}

export function useRecall(): Recall;
export function useRecall<T>(choose: (recall: Recall) => T): T;
export function useRecall(choose?: (recall: Recall) => unknown) {
  return useSignal(useRecallSignal(), choose);
}

/** For work that outlives a drawing and needs the settings as they are then. */
export function useRecallSignal(): ReadonlySignal<Recall> {
  const store = use(RecallContext);
  if (!store) throw new Error("useRecall must be used inside RecallProvider");
  return store.recall;
}
