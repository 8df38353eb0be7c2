import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { createSignal, type ReadonlySignal, useSignal } from "@/core/state/signal";
import { reconcilePrayerNotifications } from "./notifications/reconcilePrayerNotifications";
import { createPrayerStore, inertPrayerReminders, type PrayerReminders } from "./prayerStore";

const PrayerContext = createContext<ReadonlySignal<PrayerReminders>>(createSignal(inertPrayerReminders));

export function PrayerRemindersProvider({ children }: PropsWithChildren) {
  const [store] = useState(() => createPrayerStore(reconcilePrayerNotifications));
  useEffect(() => store.start(), [store]);
  return <PrayerContext value={store.reminders}>{children}</PrayerContext>;
}

/** Without a choice the component draws again at every change. Outside the provider nothing is ever ready. */
export function usePrayerReminders(): PrayerReminders;
export function usePrayerReminders<T>(choose: (reminders: PrayerReminders) => T): T;
export function usePrayerReminders(choose?: (reminders: PrayerReminders) => unknown) {
  return useSignal(use(PrayerContext), choose);
}

/** For work that outlives a drawing and needs the reminders as they are then. */
export function usePrayerRemindersSignal(): ReadonlySignal<PrayerReminders> {
  return use(PrayerContext);
}
