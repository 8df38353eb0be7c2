import { createContext, type PropsWithChildren, use } from "react";
import { createSignal, useSignal } from "@/core/state/signal";

/** Stands for a store of the app: a dialog must be able to read it. */
const StoreContext = createContext<ReturnType<typeof createSignal<number>> | null>(null);

export function StoreProvider({ children }: PropsWithChildren) {
  return <StoreContext value={goal}>{children}</StoreContext>;
}

const goal = createSignal(4);

export function useGoal(): [rounds: number, setRounds: (rounds: number) => void] {
  const store = use(StoreContext);
  if (!store) throw new Error("The goal is read outside its provider.");
  return [useSignal(store), store.set];
}
