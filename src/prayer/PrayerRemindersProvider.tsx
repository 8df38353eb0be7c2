import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import { createSignalHook } from "@/core/state/storeContext";
import { reconcilePrayerNotifications } from "./notifications/reconcilePrayerNotifications";
import { createPrayerStore, inertPrayerReminders, type PrayerReminders } from "./prayerStore";

const PrayerContext = createContext<ReadonlySignal<PrayerReminders>>(createSignal(inertPrayerReminders));

export function PrayerRemindersProvider({ children }: PropsWithChildren) {
  const [store] = useState(() => createPrayerStore(reconcilePrayerNotifications));
  useEffect(() => store.start(), [store]);
  return <PrayerContext value={store.reminders}>{children}</PrayerContext>;
}

/** Outside the provider no reminder is ever ready. */
export const usePrayerReminders = createSignalHook(usePrayerRemindersSignal);

/** For work that outlives a drawing and needs the reminders as they are then. */
export function usePrayerRemindersSignal(): ReadonlySignal<PrayerReminders> {
  return use(PrayerContext);
}
