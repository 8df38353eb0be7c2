import { type PropsWithChildren, useEffect, useState } from "react";
import { useAppLaunchFinished } from "@/core/launch/AppLaunchProvider";
import type { ReadonlySignal } from "@/core/state/signal";
import { createStoreContext } from "@/core/state/storeContext";
import type { Habits } from "./store/habits";
import { createHabitsStore } from "./store/habitsStore";

export const [HabitsContext, useHabits, useHabitsSignal] = createStoreContext<Habits>(
  "useHabits requires HabitsProvider",
);

/** Years of habits are megabytes to read, and home shows none of them: they come after the first screen. */
export function HabitsProvider({ children }: PropsWithChildren) {
  const [store] = useState(() => createHabitsStore());
  useEffect(() => store.start({ loads: false }), [store]);
  useLoad(store.habits, useAppLaunchFinished());
  return <HabitsContext value={store.habits}>{children}</HabitsContext>;
}

/** For whatever cannot wait for the first screen. */
export function useHabitsAtOnce(): Habits {
  useLoad(useHabitsSignal(), true);
  return useHabits();
}

function useLoad(habits: ReadonlySignal<Habits>, isWanted: boolean) {
  useEffect(() => {
    const { loadFailed, retryLoad } = habits.get();
    if (isWanted && !loadFailed) void retryLoad();
  }, [habits, isWanted]);
}
