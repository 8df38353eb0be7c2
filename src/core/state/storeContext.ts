import { createContext, use } from "react";
import { type ReadonlySignal, useSignal } from "./signal";

/**
 * The hook by which screens read a store. Without a choice the component draws again at every
 * change; choose the value that it shows where it shows one.
 */
export function createSignalHook<T>(useSource: () => ReadonlySignal<T>) {
  function useValue(): T;
  function useValue<S>(choose: (value: T) => S): S;
  function useValue(choose?: (value: T) => unknown) {
    return useSignal(useSource(), choose);
  }
  return useValue;
}

/**
 * For a provider that hands a store's signal to the screens below it. Gives the context, the hook
 * that reads it, and the hook for work that outlives a drawing and needs the value as it is then.
 * Both hooks throw `missing` outside the provider.
 */
export function createStoreContext<T>(missing: string) {
  const Context = createContext<ReadonlySignal<T> | null>(null);
  function useStoreSignal(): ReadonlySignal<T> {
    const signal = use(Context);
    if (!signal) throw new Error(missing);
    return signal;
  }
  return [Context, createSignalHook(useStoreSignal), useStoreSignal] as const;
}
