/*
 * Defines and checks the two stored records behind card reminders: the user's settings, and the
 * time scheduled for each day. Both go through createStrictRecord, which gets a parser that
 * refuses a malformed value instead of repairing it: parseCardReminder throws, and parseDays
 * returns null.
 */
import { asBoolean, asFields, asFinite, asInteger } from "@/core/parse";
import { createStrictRecord } from "@/core/storage/record";

export const CARD_REMINDER_KEY = "@ostrel/cards/reminder/v1";
export const CARD_REMINDER_SCHEDULE_KEY = "@ostrel/cards/reminder-schedule/v1";

export interface CardReminder {
  version: 1;
  enabled: boolean;
  /** After local midnight. */
  timeMinutes: number;
  /** The one offer to switch it on has been shown or answered. */
  offerUsed: boolean;
  /** When the app was last seen open; the week of reminders counts from that day. */
  lastOpenedAt: number;
  lastBatchAt: number | null;
}

export const DEFAULT_CARD_REMINDER: CardReminder = {
  version: 1,
  enabled: false,
  timeMinutes: 20 * 60,
  offerUsed: false,
  lastOpenedAt: 0,
  lastBatchAt: null,
};

export function validReminderTime(value: unknown): value is number {
  // The last valid minute is 1439, which is 23:59; 1440 would already be the next midnight.
  return asInteger(value, 0, 24 * 60 - 1) !== null;
}

/**
 * A value that asFinite answers with null becomes -1 and fails, while 0 passes, as the default
 * lastOpenedAt needs.
 */
const isTime = (value: unknown): value is number => (asFinite(value) ?? -1) >= 0;

export function parseCardReminder(value: unknown): CardReminder {
  // A value without fields becomes an empty object, so it fails the version check below and throws
  // the same error as any other bad record.
  const fields = asFields(value) ?? {};
  const { version, timeMinutes, lastOpenedAt, lastBatchAt } = fields;
  const enabled = asBoolean(fields.enabled);
  const offerUsed = asBoolean(fields.offerUsed);
  // Null is a valid lastBatchAt and means no batch so far; a field that is absent is not null and
  // has to pass as a time.
  const hasTimes = isTime(lastOpenedAt) && (lastBatchAt === null || isTime(lastBatchAt));
  if (
    version !== 1 ||
    enabled === null ||
    offerUsed === null ||
    !validReminderTime(timeMinutes) ||
    !hasTimes
  ) {
    throw new Error("invalid_card_reminder");
  }
  // Built field by field, so unknown fields of the stored value are not carried along.
  return { version, enabled, timeMinutes, offerUsed, lastOpenedAt, lastBatchAt };
}

export const {
  read: readCardReminder,
  write: writeCardReminder,
  update: changeCardReminder,
} = createStrictRecord({
  key: CARD_REMINDER_KEY,
  invalidCode: "invalid_card_reminder",
  empty: () => DEFAULT_CARD_REMINDER,
  parse: parseCardReminder,
});

/** For each day, the time that its reminder was scheduled for. */
export type CardReminderDays = Readonly<Record<string, number>>;

function parseDays(value: unknown): CardReminderDays | null {
  const fields = asFields(value);
  const days = fields?.version === 1 ? asFields(fields.days) : null;
  // This tests the shape of the key, not the calendar: 2026-99-99 would pass. One bad entry
  // rejects the whole record.
  const isValid = ([day, at]: [string, unknown]) => /^\d{4}-\d{2}-\d{2}$/.test(day) && asFinite(at) !== null;
  return days && Object.entries(days).every(isValid) ? (days as CardReminderDays) : null;
}

export const { read: readCardReminderSlots, write: writeCardReminderSlots } =
  createStrictRecord<CardReminderDays>({
    key: CARD_REMINDER_SCHEDULE_KEY,
    invalidCode: "invalid_card_reminder_slots",
    isExpendable: true,
    empty: () => ({}),
    parse: parseDays,
    // The version is wrapped around the days here and taken off again in parseDays, so the two
    // must change together.
    serialize: (days) => ({ version: 1, days }),
  });
