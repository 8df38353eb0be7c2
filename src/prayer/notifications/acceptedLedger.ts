import { asArray, asBoolean, asFields, asFinite, type Fields } from "@/core/parse";
import { createStrictRecord } from "@/core/storage/record";
import type { PrayerOccurrence } from "../times/prayerOccurrences";

export const PRAYER_NOTIFICATION_STORAGE_KEY = "@ostrel/prayer-reminders/notifications-v1";

const MOST_IDS = 70;
const OCCURRENCE_ID = /^\d{4}-\d{2}-\d{2}:(?:fajr|dhuhr|asr|maghrib|isha)$/;

/** The occurrences that were handed to the device. One that is no longer pending there has been announced. */
interface Ledger {
  accepted: string[];
  /** When the newest of them come, by id. */
  dueAt?: Fields;
  /** The device holds all of the newest. Otherwise one that is missing there before its time never came. */
  isComplete?: boolean;
}

const isOccurrenceId = (id: unknown): id is string => typeof id === "string" && OCCURRENCE_ID.test(id);

const record = createStrictRecord<Ledger>({
  key: PRAYER_NOTIFICATION_STORAGE_KEY,
  invalidCode: "invalid_prayer_notification_ledger",
  isExpendable: true,
  empty: () => ({ accepted: [] }),
  parse(stored) {
    const fields = asFields(stored);
    const ids = fields?.version === 1 ? asArray(fields.accepted) : null;
    if (!ids || ids.length > MOST_IDS || !ids.every(isOccurrenceId)) return null;
    if (new Set(ids).size !== ids.length) return null;
    return {
      accepted: [...ids],
      dueAt: asFields(fields?.dueAt) ?? undefined,
      isComplete: asBoolean(fields?.isComplete) ?? undefined,
    };
  },
  serialize: (ledger) => ({ version: 1, ...ledger }),
});

export async function loadAcceptedPrayerNotifications(): Promise<string[]> {
  return (await record.read()).accepted;
}

/**
 * The accepted ids that the device may have lost before their time. One that holds none at all is another
 * phone, which has only the ledger from a backup.
 */
export async function loadUndueNotifications(now: number, holdsAny: boolean): Promise<string[]> {
  const { accepted, dueAt, isComplete } = await record.read();
  return isComplete && holdsAny ? [] : accepted.filter((id) => (asFinite(dueAt?.[id]) ?? now) > now);
}

/** Saved as incomplete before anything is taken back, and as complete once all is handed over. */
export async function markLedgerComplete(isComplete: boolean): Promise<void> {
  await record.update((ledger) => (ledger.isComplete === isComplete ? ledger : { ...ledger, isComplete }));
}

export async function saveAcceptedPrayerNotifications(
  ids: readonly string[],
  timed?: readonly PrayerOccurrence[],
): Promise<void> {
  if (!ids.every(isOccurrenceId)) throw new Error("invalid_prayer_notification_id");
  const next: Ledger = {
    accepted: [...new Set(ids)].slice(-MOST_IDS),
    dueAt: timed && Object.fromEntries(timed.map(({ id, at }) => [id, at])),
  };
  // Most users have no reminders, and their every start would write the same empty list.
  await record.update((stored) => (JSON.stringify(stored) === JSON.stringify(next) ? stored : next));
}
