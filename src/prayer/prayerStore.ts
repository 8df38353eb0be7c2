import { createLatest } from "@/core/async/latest";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { onAppReturn } from "@/core/state/onAppReturn";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { prayerReminders as texts } from "@/core/texts/app/prayerReminders";
import { getAppActivity } from "@/platform/appState";
import {
  isPrayerNotificationPermissionGranted,
  requestPrayerNotificationPermission,
} from "./notifications/prayerPermission";
import {
  type PrayerReconciler,
  wantsPrayerNotifications,
} from "./notifications/reconcilePrayerNotifications";
import { loadPrayerPreferences, savePrayerPreferences } from "./prayerStorage";
import { recommendedPrayerMethod } from "./times/prayerMethods";
import {
  defaultPrayerPreferences,
  parsePrayerPreferences,
  type PrayerPreferences,
} from "./times/prayerPreferences";

export interface PrayerReminders {
  /** The first load has ended, well or badly. */
  ready: boolean;
  /** A change shows here at once, before it is saved. */
  preferences: PrayerPreferences;
  status: "idle" | "saving" | "error";
  error: string | null;
  notificationError: string | null;
  /** The time of the last pending notification. */
  scheduledUntil: number | null;
  /** True when the change is saved and no later one has overtaken it. */
  update(patch: Partial<PrayerPreferences>): Promise<boolean>;
  retry(): void;
  /** Asks for the permission; true only when notifications are then pending. */
  enableNotifications(): Promise<boolean>;
  refreshNotifications(): Promise<void>;
}

export interface PrayerStore {
  reminders: ReadonlySignal<PrayerReminders>;
  /** Loads, and keeps the notifications renewed until the answer is called. */
  start(): () => void;
}

export const inertPrayerReminders: PrayerReminders = {
  ready: false,
  preferences: defaultPrayerPreferences,
  status: "idle",
  error: null,
  notificationError: null,
  scheduledUntil: null,
  update: async () => false,
  retry: () => undefined,
  enableNotifications: async () => false,
  refreshNotifications: async () => undefined,
};

const STORAGE_LIMIT = { timeoutMs: 5000 };
const HOUR_MS = 3_600_000;

export function createPrayerStore(reconcileNotifications: PrayerReconciler): PrayerStore {
  const reminders = createSignal({
    ...inertPrayerReminders,
    update,
    retry,
    enableNotifications,
    refreshNotifications,
  });
  const publish = (change: Partial<PrayerReminders>) => changeFields(reminders, change);
  const current = () => reminders.get().preferences;

  const beginLoad = createLatest();
  const beginUpdate = createLatest();
  const beginReconciliation = createLatest();
  let isRunning = false;
  // These two are compared with the current record by identity. Nothing is saved until a load has succeeded.
  let saved: PrayerPreferences | null = null;
  let scheduledFor: PrayerPreferences | null = null;
  let reconciliation = Promise.resolve();
  let isEnabling = false;
  /** Closing the system's question is a return to the app, whose refresh must not wipe out the answer. */
  let wasRefused = false;

  function reconcile(): Promise<void> {
    const preferences = current();
    const isLatest = beginReconciliation();
    const isCurrent = () => isRunning && isLatest() && current() === preferences;
    function settle(scheduledUntil: number | null, hasFailed: boolean) {
      if (!isCurrent()) return;
      scheduledFor = scheduledUntil === null ? null : preferences;
      publish({ scheduledUntil, notificationError: hasFailed ? texts.notificationError : null });
    }
    reconciliation = reconcileNotifications(preferences, isCurrent).then(
      (until) => settle(until, wasRefused),
      () => settle(null, true),
    );
    return reconciliation;
  }

  async function load() {
    const isLatest = beginLoad();
    const preferences = await waitForNativeOperation(loadPrayerPreferences(), STORAGE_LIMIT).catch(
      () => null,
    );
    if (!isLatest()) return;
    if (preferences) {
      saved = preferences;
      publish({ ready: true, preferences, status: "idle", error: null });
      await reconcile();
    } else {
      publish({ ready: true, status: "error", error: texts.saveError });
      // Nothing may stay pending for preferences that cannot be read.
      await reconcileNotifications(defaultPrayerPreferences, () => isRunning).catch(() => undefined);
    }
  }

  async function update(patch: Partial<PrayerPreferences>): Promise<boolean> {
    const preferences = saved && isRunning ? patched(current(), patch) : null;
    if (!preferences) return false;
    const isLatest = beginUpdate();
    wasRefused = false;
    publish({ preferences, status: "saving" });
    if (!preferences.enabled || !preferences.notificationsEnabled) {
      // Off is off, even if the save fails.
      publish({ scheduledUntil: null });
      void reconcile();
    }
    try {
      await waitForNativeOperation(savePrayerPreferences(preferences), STORAGE_LIMIT);
    } catch {
      if (isLatest()) publish({ status: "error", error: texts.saveError });
      return false;
    }
    if (!isLatest()) return false;
    saved = preferences;
    publish({ status: "idle", error: null });
    await reconcile();
    return isLatest();
  }

  async function enableNotifications(): Promise<boolean> {
    const before = current();
    if (!saved || !before.enabled || !before.location || isEnabling) return false;
    isEnabling = true;
    try {
      const isPermitted = await requestPrayerNotificationPermission().catch(() => false);
      if (!isRunning || current() !== before) return false;
      if (!isPermitted) {
        wasRefused = true;
        publish({ notificationError: texts.notificationError });
        return false;
      }
      if (!(await update({ notificationsEnabled: true }))) return false;
      // The return from the system's question may have begun a newer one.
      await reconciliation;
      return scheduledFor === current();
    } finally {
      isEnabling = false;
    }
  }

  function retry() {
    if (saved) return void update({});
    publish({ ready: false });
    void load();
  }

  async function refreshNotifications() {
    if (wasRefused && (await isPrayerNotificationPermissionGranted().catch(() => false))) wasRefused = false;
    if (saved === current()) await reconcile();
  }

  function start() {
    isRunning = true;
    void (saved ? refreshNotifications() : load());
    const stopListening = onAppReturn(() => void refreshNotifications());
    const hourly = setInterval(() => {
      if (getAppActivity() === "active" && wantsPrayerNotifications(current())) void refreshNotifications();
    }, HOUR_MS);
    return () => {
      isRunning = false;
      for (const overtake of [beginLoad, beginUpdate, beginReconciliation]) overtake();
      stopListening();
      clearInterval(hourly);
    };
  }

  return { reminders, start };
}

/** A first place brings the method of its country. */
function patched(
  preferences: PrayerPreferences,
  patch: Partial<PrayerPreferences>,
): PrayerPreferences | null {
  const next = parsePrayerPreferences({ ...preferences, ...patch });
  if (!next?.location || preferences.location || "method" in patch) return next;
  return { ...next, method: recommendedPrayerMethod(next.location.countryCode) };
}
