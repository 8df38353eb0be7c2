import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import { createHabitsStore } from "./store/createHabitsStore";
import type { Habits } from "./store/habits";

export const HabitsContext = createContext<ReadonlySignal<Habits> | null>(null);

export function HabitsProvider({ children }: PropsWithChildren) {
  const [store] = useState(() => createHabitsStore());
  useEffect(() => store.start(), [store]);
  return <HabitsContext value={store.habits}>{children}</HabitsContext>;
}

/** Without a choice the component draws again at every change; choose the value it shows where it shows one. */
export function useHabits(): Habits;
export function useHabits<T>(choose: (habits: Habits) => T): T;
export function useHabits(choose?: (habits: Habits) => unknown) {
  return useSignal(useHabitsSignal(), choose);
}

/** For work that outlives a drawing and needs the habits as they are then. */
export function useHabitsSignal(): ReadonlySignal<Habits> {
  const habits = use(HabitsContext);
  if (!habits) throw new Error("useHabits requires HabitsProvider");
  return habits;
}
