import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { useAppLaunchFinished } from "@/core/launch/AppLaunchProvider";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import type { Habits } from "./store/habits";
import { createHabitsStore } from "./store/habitsStore";

export const HabitsContext = createContext<ReadonlySignal<Habits> | null>(null);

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
