import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import { createLearningStore, type Learning } from "./learningStore";

const LearningContext = createContext<ReadonlySignal<Learning> | null>(null);

export function LearningProgressProvider({ children }: PropsWithChildren) {
  const [store] = useState(() => createLearningStore());
  useEffect(() => void store.load(), [store]);
  return <LearningContext value={store.learning}>{children}</LearningContext>;
}

/** For a store that reads the progress without being drawn. */
export function useLearningProgressSignal(): ReadonlySignal<Learning> {
  const learning = use(LearningContext);
  if (!learning) throw new Error("LearningProgressProvider is missing");
  return learning;
}

export function useLearningProgress(): Learning;
export function useLearningProgress<T>(choose: (learning: Learning) => T): T;
export function useLearningProgress(choose?: (learning: Learning) => unknown) {
  return useSignal(useLearningProgressSignal(), choose);
}
