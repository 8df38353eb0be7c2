import { createQueue } from "@/core/async/queue";
import { REMINDERS } from "./reminders";

/** The reminders together keep the device's pending notifications within this many. */
export const LOCAL_NOTIFICATION_POOL = 64;

/** How many notifications each of these owners may plan; a device keeps only so many. */
export const LOCAL_NOTIFICATION_CAPACITY = {
  // The timer has more ids than it ever uses together.
  timer: 26,
  focusRoutine: REMINDERS.focusRoutine.share,
  habits: REMINDERS.habits.share,
  thoughtVault: REMINDERS.thoughtVault.share,
  focusRooms: REMINDERS.focusRooms.share,
  cards: REMINDERS.cards.share,
  planning: REMINDERS.planning.share,
} as const;

/** Marks a prayer reminder, in the `scope` of its data. */
export const PRAYER_NOTIFICATION_SCOPE = REMINDERS.prayers.scope;
/** However many prayer reminders are pending, this many count against the others. */
export const PRAYER_NOTIFICATION_CAPACITY = REMINDERS.prayers.share;
/** Prayers announced ahead on Android. */
export const PRAYER_ANDROID_NOTIFICATION_HORIZON = 35;

interface Pending {
  content: { data?: Record<string, unknown> };
}

export function countPooledLocalNotifications(scheduled: readonly Pending[]): number {
  const prayers = scheduled.filter(({ content }) => content.data?.scope === PRAYER_NOTIFICATION_SCOPE).length;
  return scheduled.length - prayers + Math.min(prayers, PRAYER_NOTIFICATION_CAPACITY);
}

/** Whether the pool still holds all when this many take the place of the owner's pending ones. */
export function fitsIntoPool(scheduled: readonly Pending[], own: readonly Pending[], count: number): boolean {
  return countPooledLocalNotifications(scheduled) - own.length + count <= LOCAL_NOTIFICATION_POOL;
}

/** Planning's share is fixed, however many prayer reminders are pending. */
export function getPlanningNotificationCapacity(_prayerCount: number): number {
  return REMINDERS.planning.share;
}

/** Planning and prayer reminders take turns here, so that no pass counts what another is changing. */
export const withLocalNotificationCapacity = createQueue();

let planningReconciler: (() => Promise<unknown>) | null = null;

export function registerPlanningNotificationCapacityReconciler(
  reconciler: () => Promise<unknown>,
): () => void {
  planningReconciler = reconciler;
  return () => {
    if (planningReconciler === reconciler) planningReconciler = null;
  };
}

/** Planning makes room before a job that may add prayer reminders, and takes it back after one that removes them. */
export function withPrayerNotificationReservation<T>(reserve: boolean, job: () => Promise<T>): Promise<T> {
  return withLocalNotificationCapacity(async () => {
    if (reserve) {
      if (!planningReconciler) throw new Error("Planning notification capacity is unavailable");
      await planningReconciler();
      return job();
    }
    const result = await job();
    await planningReconciler?.();
    return result;
  });
}
