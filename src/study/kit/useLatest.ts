import { useLayoutEffect, useState } from "react";
import { createSignal } from "@/core/state/signal";

/** For work that outlasts a drawing: gives the value of the newest one. */
export function useLatest<T>(value: T): () => T {
  const [latest] = useState(() => createSignal(value));
  useLayoutEffect(() => latest.set(value), [latest, value]);
  return latest.get;
}
