/*
 * Each run starts from the phone and the ledger: ids that the ledger holds, but that are neither
 * pending nor known to be withdrawn, count as delivered and are not scheduled again. The run then
 * cancels its own pending notifications, writes the ledger and, if notifications are wanted and
 * permitted, schedules the next batch. The ledger is written before the phone is asked, so an
 * interrupted run leaves too many ids recorded rather than too few. The set of withdrawn ids lives
 * as long as the reconciler and corrects the ledger whenever it could not be saved.
 */
import {
  PRAYER_ANDROID_NOTIFICATION_HORIZON,
  PRAYER_NOTIFICATION_CAPACITY,
  PRAYER_NOTIFICATION_SCOPE,
  withPrayerNotificationReservation,
} from "@/core/notifications/notificationCapacity";
import { prayerReminders as texts } from "@/core/texts/app/prayerReminders";
// Registers planning's step, without which the reservation refuses the job.
import "@/planning/reminders/planningReminders";
import { notifications } from "@/platform/notifications";
import type { PrayerOccurrence } from "../times/prayerOccurrences";
import type { PrayerPreferences } from "../times/prayerPreferences";
import {
  loadAcceptedPrayerNotifications,
  loadUndueNotifications,
  markLedgerComplete,
  saveAcceptedPrayerNotifications,
} from "./acceptedLedger";
import {
  channel,
  configurePrayerChannels,
  deleteOldPrayerChannels,
  prayerNotificationSounds,
  requirePrayerChannels,
} from "./prayerChannels";
import { isPrayerNotificationPermissionGranted } from "./prayerPermission";

/**
 * Replaces the pending prayer notifications by those that the preferences ask for. Gives the time of
 * the last one, or null when there is none or `isCurrent` turned false on the way.
 */
export type PrayerReconciler = (
  preferences: PrayerPreferences,
  isCurrent?: () => boolean,
) => Promise<number | null>;

/**
 * Marks which notifications belong to the prayers; others are neither listed nor cancelled.
 * Without it, "prayer-reminder-v1:2026-03-02:dhuhr" becomes the occurrence id "2026-03-02:dhuhr".
 */
const PREFIX = `${PRAYER_NOTIFICATION_SCOPE}:`;
const LEAST_NOTICE_MS = 1000;

export function wantsPrayerNotifications({
  enabled,
  notificationsEnabled,
  location,
}: PrayerPreferences): boolean {
  return enabled && notificationsEnabled && location !== null;
}

/** One for each run of the app. */
export function createPrayerReconciler(): PrayerReconciler {
  let isFirstOfRun = true;
  /** Known to be gone without having come, until the ledger says so too. */
  const withdrawn = new Set<string>();

  async function cancelAll(ids: readonly string[]) {
    const stuck: string[] = [];
    const failures: unknown[] = [];
    // One failing cancel must not keep the others from being tried. The results keep the order of
    // the ids, so the index leads back to the id.
    const results = await Promise.allSettled(ids.map((id) => notifications.cancel(PREFIX + id)));
    results.forEach((result, at) => {
      if (result.status === "fulfilled") return void withdrawn.add(ids[at]!);
      stuck.push(ids[at]!);
      failures.push(result.reason);
    });
    return { stuck, failures };
  }

  // Cancels first and saves after, because only then is it known which ids are stuck. The set is
  // cleared last: if the save fails, the next run still needs it. A failed cancel is thrown only
  // once the ledger is right.
  async function rollbackRequests(requested: readonly string[], delivered: readonly string[]) {
    const { stuck, failures } = await cancelAll(requested);
    // What could not be cancelled may still come.
    await saveAcceptedPrayerNotifications([...delivered, ...stuck]);
    withdrawn.clear();
    if (failures.length > 0) throw failures[0];
  }

  async function loadDelivered(pending: readonly string[]): Promise<string[]> {
    try {
      const accepted = await loadAcceptedPrayerNotifications();
      if (isFirstOfRun) {
        for (const id of await loadUndueNotifications(Date.now(), pending.length > 0)) withdrawn.add(id);
      }
      // Set only after both reads have succeeded, so a first run that fails here is repeated as a
      // first run.
      isFirstOfRun = false;
      // With dhuhr, asr and maghrib accepted, asr pending and maghrib withdrawn, only dhuhr counts
      // as delivered.
      return accepted.filter((id) => !pending.includes(id) && !withdrawn.has(id));
    } catch (error) {
      // Without the ledger nobody can tell what was announced, so the pending ones are taken back
      // before the run fails. A failed cancel is reported in preference to the read error.
      const { failures } = await cancelAll(pending);
      throw failures.length > 0 ? failures[0] : error;
    }
  }

  async function scheduleBatch(batch: PrayerOccurrence[], delivered: string[], isCurrent: () => boolean) {
    const requested: string[] = [];
    try {
      // Written ahead: whenever the app may die, nothing is pending that the ledger does not know.
      const ids = batch.map(({ id }) => id);
      await saveAcceptedPrayerNotifications([...delivered, ...ids], batch);
      // Recorded but not yet handed over, these ids would look announced to the next run if the
      // rollback could not save the ledger.
      for (const id of ids) withdrawn.add(id);
      await requirePrayerChannels(batch.map(({ prayer }) => prayer));
      for (const occurrence of batch) {
        if (!isCurrent()) break;
        // Noted before the request is awaited, so that a request that fails is cancelled too, in
        // case the phone took it after all.
        requested.push(occurrence.id);
        withdrawn.delete(occurrence.id);
        await schedule(occurrence, occurrence === batch.at(-1));
      }
    } catch (error) {
      await rollbackRequests(requested, delivered);
      throw error;
    }
    // Asked once more, because the job may have been overtaken during the last request, after the
    // loop's own check.
    if (requested.length < batch.length || !isCurrent()) {
      await rollbackRequests(requested, delivered);
      return null;
    }
    // A browser forgets them with the page.
    if (notifications.outlivesApp) await markLedgerComplete(true).catch(() => undefined);
    return batch.at(-1)!.at;
  }

  async function reconcile(preferences: PrayerPreferences, isCurrent: () => boolean) {
    const pending = await listPending();
    if (!isCurrent()) return null;
    const delivered = await loadDelivered(pending);
    if (!isCurrent()) return null;
    // The app may be closed half-way, and what it had taken back by then must not count as announced.
    if (pending.length > 0) await markLedgerComplete(false).catch(() => undefined);
    // Runs even when notifications are switched off, since this is what removes the old ones. It
    // also drops withdrawn ids from the ledger.
    await rollbackRequests(pending, delivered);
    await deleteOldPrayerChannels();
    if (!wantsPrayerNotifications(preferences) || !isCurrent()) return null;
    // Thrown rather than answered with null, so the caller can tell a refusal from notifications
    // that are not wanted.
    if (!(await isPrayerNotificationPermissionGranted())) throw new Error("prayer_notifications_denied");
    await configurePrayerChannels();
    const batch = await nextBatch(preferences, delivered);
    return batch.length > 0 ? scheduleBatch(batch, delivered, isCurrent) : null;
  }

  return (preferences, isCurrent = () => true) =>
    withPrayerNotificationReservation(wantsPrayerNotifications(preferences), () =>
      reconcile(preferences, isCurrent),
    );
}

export const reconcilePrayerNotifications = createPrayerReconciler();

/** The occurrence ids of the pending prayer notifications. */
async function listPending(): Promise<string[]> {
  const scheduled = notifications.supported ? await notifications.scheduled() : [];
  return scheduled.filter(({ id }) => id.startsWith(PREFIX)).map(({ id }) => id.slice(PREFIX.length));
}

async function nextBatch(preferences: PrayerPreferences, delivered: readonly string[]) {
  const { prayerOccurrences } = await import("../times/prayerOccurrences");
  const now = Date.now();
  const ahead = prayerOccurrences(preferences, now).filter(({ at }) => at > now + LEAST_NOTICE_MS);
  // Checked before the announced ones are left out: no time ahead is a failure, while a list in
  // which all were announced gives an empty batch.
  if (ahead.length === 0) throw new Error("prayer_calculation_unavailable");
  const most = notifications.keepsFewPending
    ? PRAYER_NOTIFICATION_CAPACITY
    : PRAYER_ANDROID_NOTIFICATION_HORIZON;
  // Cut only after the announced ones are gone, so they take up no places. With 38 ahead, one
  // announced and room for 35, the batch still has 35.
  return ahead.filter(({ id }) => !delivered.includes(id)).slice(0, most);
}

function schedule({ id, prayer, at }: PrayerOccurrence, isLast: boolean): Promise<string> {
  return notifications.schedule(
    PREFIX + id,
    {
      title: texts.notificationTitle(texts.prayerNames[prayer]),
      body: isLast ? texts.notificationRenewBody : texts.notificationBody,
      sound: prayerNotificationSounds[prayer],
      data: { scope: PRAYER_NOTIFICATION_SCOPE, prayer, occurrenceId: id, at },
    },
    { kind: "date", at, channelId: channel(prayer) },
  );
}
