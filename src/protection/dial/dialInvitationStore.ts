/*
 * Holds the invitation record in a signal and copies changes to storage. Call load() first: while
 * the record is null, change() does nothing.
 */
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { createSignal } from "@/core/state/signal";
import { createRecord } from "@/core/storage/record";
import {
  createDialInvitationRecord,
  type DialInvitationRecord,
  parseDialInvitationRecord,
} from "./dialInvitation";

export const DIAL_INVITATION_STORAGE_KEY = "@vererazu/focus-protection-dial-invitation-v1";
const READ_LIMIT_MS = 1500;

/** Little depends on it, so a read or a write that fails is passed over. */
export function createDialInvitationStore() {
  const stored = createRecord({
    key: DIAL_INVITATION_STORAGE_KEY,
    empty: createDialInvitationRecord,
    parse: parseDialInvitationRecord,
  });
  const record = createSignal<DialInvitationRecord | null>(null);
  return {
    record,
    async load() {
      const read = waitForNativeOperation(stored.read(), { timeoutMs: READ_LIMIT_MS });
      // A failed read yields a fresh record, so the signal is still filled.
      const loaded = await read.catch(createDialInvitationRecord);
      // A record already in place wins, so a late read cannot undo a change.
      record.update((current) => current ?? loaded);
    },
    change(rule: (current: DialInvitationRecord) => DialInvitationRecord) {
      const current = record.get();
      const next = current && rule(current);
      if (!next || next === current) return;
      // The signal comes first, so the screen neither waits for the write nor loses the change if
      // it fails.
      record.set(next);
      stored.write(next).catch(() => undefined);
    },
  };
}
