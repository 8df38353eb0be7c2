/*
 * Creates one recall store over the key-value storage and shares its recall signal with the tree
 * below.
 */
import { type PropsWithChildren, useEffect, useState } from "react";
import { createStoreContext } from "@/core/state/storeContext";
import { keyValueStore } from "@/platform/keyValue";
import { createRecallStore, type Recall } from "./recallStore";

export const [RecallContext, useRecall, useRecallSignal] = createStoreContext<Recall>(
  "useRecall must be used inside RecallProvider",
);

export function RecallProvider({ children }: PropsWithChildren) {
  const [store] = useState(() => createRecallStore(keyValueStore));
  // Starting waits until after mount, and what start returns is React's cleanup.
  useEffect(() => store.start(), [store]);
  return <RecallContext value={store.recall}>{children}</RecallContext>;
}
