/*
 * Makes one learning store for each mounted provider, loads it once mounted and hands its state to
 * the components below; useState keeps that same store through later renders.
 */
import { type PropsWithChildren, useEffect, useState } from "react";
import { createStoreContext } from "@/core/state/storeContext";
import { createLearningStore, type Learning } from "./learningStore";

export const [LearningContext, useLearningProgress, useLearningProgressSignal] = createStoreContext<Learning>(
  "LearningProgressProvider is missing",
);

export function LearningProgressProvider({ children }: PropsWithChildren) {
  const [store] = useState(() => createLearningStore());
  useEffect(() => void store.load(), [store]);
  return <LearningContext value={store.learning}>{children}</LearningContext>;
}
