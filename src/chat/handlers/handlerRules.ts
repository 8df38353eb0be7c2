import { CommandRefusal, type CommandResult } from "@/chat/commands/commandHandler";
import { asFields } from "@/core/parse";

const MAX_TITLE_LENGTH = 200;

export const DONE: CommandResult = { status: "done" };
export const FAILED: CommandResult = { status: "failed" };

export const done = (detail: string): CommandResult => ({ status: "done", detail });
export const failed = (detail: string): CommandResult => ({ status: "failed", detail });
export const unavailable = (detail: string): CommandResult => ({ status: "unavailable", detail });

/** Refuses the command. Ask before anything is changed. */
export function check(holds: unknown, detail = "invalid"): asserts holds {
  if (!holds) throw new CommandRefusal(detail);
}

export function hasText(text: string | null | undefined): text is string {
  return Boolean(text?.trim());
}

export function titleOf(text: string | null | undefined): string {
  check(hasText(text) && text.length <= MAX_TITLE_LENGTH);
  return text.trim();
}

/**
 * A revision's text. An undo outlives the app, and a record that is read back from storage may hold
 * its fields in another order, or lack the empty ones: neither is a change.
 */
export function revisionOf(...values: unknown[]): string {
  return JSON.stringify(values, (_key, value: unknown) => {
    const fields = asFields(value);
    if (!fields) return value;
    const sorted: Record<string, unknown> = {};
    for (const name of Object.keys(fields).sort()) sorted[name] = fields[name] ?? undefined;
    return sorted;
  });
}

/** Stands for a long list of records in a revision: adding, removing or rewriting one changes it. */
export function outlineOf(records: readonly { updatedAt: number }[]): [count: number, times: number] {
  return [records.length, records.reduce((sum, { updatedAt }) => (sum + updatedAt) % 2 ** 52, 0)];
}
