import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import { useToday } from "@/core/time/useToday";
import { createFocusGoalStore, type FocusGoal, type FocusGoalStore } from "./focusGoalStore";

const FocusGoalContext = createContext<FocusGoalStore | null>(null);

export function FocusGoalProvider({ children }: PropsWithChildren) {
  const [store] = useState(createFocusGoalStore);
  useEffect(() => void store.start(), [store]);
  return <FocusGoalContext value={store}>{children}</FocusGoalContext>;
}

export function useFocusGoal(): FocusGoal;
export function useFocusGoal<T>(choose: (goal: FocusGoal) => T): T;
export function useFocusGoal(choose?: (goal: FocusGoal) => unknown) {
  return useSignal(useFocusGoalSignal(), choose);
}

/** For work that outlives a drawing and needs the goal as it is then. */
export function useFocusGoalSignal(): ReadonlySignal<FocusGoal> {
  const store = use(FocusGoalContext);
  if (!store) throw new Error("useFocusGoal must be used within FocusGoalProvider");
  return store.goal;
}

/** Today's goal in seconds; null while there is none. */
export function useTodayFocusGoal(): number | null {
  const today = useToday();
  return useFocusGoal((goal) => goal.resolveGoalForDay(today)?.targetSeconds ?? null);
}
