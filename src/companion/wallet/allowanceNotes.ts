/*
 * Keeps two separate things on the device: a record of noted days that belongs to one wallet, and
 * a switch for spending extra credit unasked. The record passes through cleanNotes on reading and
 * on writing, so a malformed one becomes the empty one. Callers narrow what they read with
 * notesFor before they rely on it.
 */
import { asFields, parseJson } from "@/core/parse";
import { createRecord } from "@/core/storage/record";
import { isLocalDayKey, type LocalDayKey } from "@/core/time/days";
import { keyValueStore } from "@/platform/keyValue";

/** The days on which a note was last shown, or extra credit was agreed to. */
export type NotedDay = "nearDay" | "extraDay" | "cardsExtraDay" | "extraNoticeDay";

export type AllowanceNotes = { version: 1; walletId: string | null } & Record<NotedDay, LocalDayKey | null>;

/**
 * One object shared by all readers, frozen so that nobody's change shows up elsewhere; changes
 * need a copy.
 */
export const EMPTY_ALLOWANCE_NOTES: AllowanceNotes = Object.freeze({
  version: 1,
  walletId: null,
  nearDay: null,
  extraDay: null,
  cardsExtraDay: null,
  extraNoticeDay: null,
});

const AUTO_EXTRA_KEY = "@ostrel/smart-wyla/auto-extra/v1";

const record = createRecord<AllowanceNotes>({
  key: "@ostrel/smart-wyla/allowance-notes/v1",
  empty: () => EMPTY_ALLOWANCE_NOTES,
  parse: cleanNotes,
  serialize: cleanNotes,
});

export const readAllowanceNotes = () => record.read().catch(() => EMPTY_ALLOWANCE_NOTES);
export const saveAllowanceNotes = record.write;

/** What was agreed for one wallet does not hold for another. */
export function notesFor(notes: AllowanceNotes, walletId: string | null): AllowanceNotes {
  // A null id matches nothing, not even notes whose own id is null.
  return walletId && notes.walletId === walletId ? notes : EMPTY_ALLOWANCE_NOTES;
}

/** On until the user says otherwise; in doubt off, since it spends their credit. */
export async function readAutoExtra(): Promise<boolean> {
  // Null means that nothing was stored, which counts as on. A failed read must not look like that,
  // so it yields a string.
  const text = await keyValueStore.getItem(AUTO_EXTRA_KEY).catch(() => "");
  if (text === null) return true;
  const { version, auto } = asFields(parseJson(text)) ?? {};
  return version === 1 && auto === true;
}

export function saveAutoExtra(auto: boolean): Promise<void> {
  return keyValueStore.setItem(AUTO_EXTRA_KEY, JSON.stringify({ version: 1, auto }));
}

function cleanNotes(value: unknown): AllowanceNotes {
  const fields = asFields(value) ?? {};
  const { version, walletId } = fields;
  if (version !== 1 || typeof walletId !== "string" || !walletId || walletId.length > 200) {
    return EMPTY_ALLOWANCE_NOTES;
  }
  // A bad day is lost alone, whereas a bad version or wallet id above discards the whole record.
  const day = (name: NotedDay) => (isLocalDayKey(fields[name]) ? fields[name] : null);
  return {
    version,
    walletId,
    nearDay: day("nearDay"),
    extraDay: day("extraDay"),
    cardsExtraDay: day("cardsExtraDay"),
    extraNoticeDay: day("extraNoticeDay"),
  };
}
