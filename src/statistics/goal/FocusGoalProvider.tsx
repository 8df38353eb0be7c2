/*
 * Creates one goal store for each mounted provider, starts it after mounting and shares its goal
 * through context. Today's target is worked out by a selector over that goal, so it follows both a
 * changed goal and a change of day.
 */
import { type PropsWithChildren, useEffect, useState } from "react";
import { createStoreContext } from "@/core/state/storeContext";
import { useToday } from "@/core/time/useToday";
import { createFocusGoalStore, type FocusGoal } from "./focusGoalStore";

export const [FocusGoalContext, useFocusGoal, useFocusGoalSignal] = createStoreContext<FocusGoal>(
  "useFocusGoal must be used within FocusGoalProvider",
);

export function FocusGoalProvider({ children }: PropsWithChildren) {
  const [store] = useState(createFocusGoalStore);
  useEffect(() => void store.start(), [store]);
  return <FocusGoalContext value={store.goal}>{children}</FocusGoalContext>;
}

/** Today's goal in seconds; null while there is none. */
export function useTodayFocusGoal(): number | null {
  const today = useToday();
  return useFocusGoal((goal) => goal.resolveGoalForDay(today)?.targetSeconds ?? null);
}
