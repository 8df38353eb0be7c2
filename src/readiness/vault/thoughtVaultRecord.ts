/*
 * Defines the vault's data, the pure changes to it and its stored form. Two readings exist:
 * parseThoughtVault drops unsound thoughts quietly, while the strict record runs the same parser
 * and then refuses the result if anything was lost. The functions that change a vault return a new
 * one and leave their argument as it was.
 */
import { asArray, asFields, asFinite, asString } from "@/core/parse";
import { blankAsMissing, type RecordStorage } from "@/core/storage/blankAsMissing";
import { createStrictRecord } from "@/core/storage/record";
import { cutText } from "@/core/texts/cutText";

export const THOUGHT_MAX_LENGTH = 200;
export const VAULT_REMINDER_DELAY_MS = 45 * 60 * 1000;
export const THOUGHT_VAULT_STORAGE_KEY = "@vererazu/mental-exercises/thought-vault-v1";

export interface VaultThought {
  id: string;
  text: string;
  savedAt: number;
}

export interface ThoughtVault {
  /** Oldest first. */
  thoughts: readonly VaultThought[];
  /** Null while no reminder is planned, and always in an empty vault. */
  reminderAt: number | null;
}

export const EMPTY_THOUGHT_VAULT: ThoughtVault = { thoughts: [], reminderAt: null };

/** Empty when there is nothing to save. */
export function normalizeThoughtText(text: string): string {
  // U+0085 is named because \s does not match it. Runs of blanks shrink to one space before the
  // cut, so they do not use up the length.
  return cutText(text.replace(/[\s\u0085]+/g, " ").trim(), THOUGHT_MAX_LENGTH);
}

export function addThought(vault: ThoughtVault, thought: VaultThought): ThoughtVault {
  return { ...vault, thoughts: [...vault.thoughts, thought] };
}

export function removeThought(vault: ThoughtVault, id: string): ThoughtVault {
  const thoughts = vault.thoughts.filter((thought) => thought.id !== id);
  // Removing the last thought also drops the reminder, which keeps an empty vault without one.
  return { thoughts, reminderAt: thoughts.length > 0 ? vault.reminderAt : null };
}

export function isVaultReminderPending({ reminderAt }: ThoughtVault, now: number): boolean {
  // A reminder due exactly now no longer counts as pending, so a vault with thoughts needs a new
  // one from that moment.
  return reminderAt !== null && reminderAt > now;
}

export function needsVaultReminder(vault: ThoughtVault, now: number): boolean {
  return vault.thoughts.length > 0 && !isVaultReminderPending(vault, now);
}

/** Keeps what is sound and drops the rest. */
export function parseThoughtVault(value: unknown): ThoughtVault {
  const fields = asFields(value);
  const thoughts = (asArray(fields?.thoughts) ?? []).flatMap((stored) => {
    const thought = asFields(stored);
    const id = asString(thought?.id);
    const text = normalizeThoughtText(asString(thought?.text) ?? "");
    const savedAt = asFinite(thought?.savedAt);
    // An empty id or a text that is blank after normalizing drops the thought, but a savedAt of 0
    // is valid, hence the check against null.
    return id && text && savedAt !== null ? { id, text, savedAt } : [];
  });
  return { thoughts, reminderAt: thoughts.length > 0 ? asFinite(fields?.reminderAt) : null };
}

/** One unsound thought fails the whole read: dropping it would lose it at the next save. */
export function createThoughtVaultRecord(storage: RecordStorage) {
  return createStrictRecord({
    key: THOUGHT_VAULT_STORAGE_KEY,
    invalidCode: "Invalid thought vault",
    empty: () => EMPTY_THOUGHT_VAULT,
    parse(stored) {
      const entries = asArray(asFields(stored)?.thoughts);
      if (!entries) return null;
      const vault = parseThoughtVault(stored);
      // Counting distinct ids catches both dropped and repeated thoughts: two entries of which one
      // is blank leave 1 id, and so do two entries with the same id, and 1 < 2 throws.
      if (new Set(vault.thoughts.map(({ id }) => id)).size < entries.length)
        throw new Error("Invalid vault entries");
      return vault;
    },
    storage: blankAsMissing(storage),
  });
}
