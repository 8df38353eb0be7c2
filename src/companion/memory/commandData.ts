import { commandDeadline } from "@/core/async/commandDeadline";
import { asArray, asFields } from "@/core/parse";
import { createStrictRecord } from "@/core/storage/record";
import { MAX_MEMORY_KEYS, parseWylaBackup, type WylaBackup } from "./wylaBackup";

export const COMMAND_DATA_KEY = "@ostrel/smart-wyla/commands/v2";

/** The companion's journal and memory. Only the chat knows what entries and plans look like. */
export interface CommandData extends Omit<WylaBackup, "version"> {
  version: 2;
  entries: readonly unknown[];
  pending: unknown;
  revisions: readonly string[];
}

interface JournalChecks {
  /** Both throw the code of what is wrong. */
  checkEntry(entry: unknown): void;
  parsePlan(plan: unknown): unknown;
}

// Until the chat's code is loaded, only the backup comes here, and carries both as they were stored.
let checks: JournalChecks = { checkEntry() {}, parsePlan: (plan) => plan };

export function setJournalChecks(handed: JournalChecks): void {
  checks = handed;
}

export function parseCommandData(value: unknown): CommandData {
  const fields = asFields(value);
  const entries = asArray(fields?.entries);
  const memory = asFields(fields?.memory);
  const fits = entries && entries.length <= 1000 && memory && Object.keys(memory).length <= MAX_MEMORY_KEYS;
  if (fields?.version !== 2 || !fits) throw new Error("invalid_command_data");
  entries.forEach((entry) => checks.checkEntry(entry));
  const remembered = parseWylaBackup({ version: 1, memory, lastSession: fields.lastSession });
  if (!remembered) throw new Error("invalid_memory");
  const revisions = asArray(fields.revisions);
  if (!revisions || revisions.length > 6 || !revisions.every((revision) => typeof revision === "string")) {
    throw new Error("invalid_revisions");
  }
  const { memory: notes, lastSession } = remembered;
  const pending = fields.pending == null ? null : checks.parsePlan(fields.pending);
  return { version: 2, entries, pending, revisions, memory: notes, lastSession };
}

const record = createStrictRecord<CommandData>({
  key: COMMAND_DATA_KEY,
  invalidCode: "invalid_command_data",
  version: 2,
  isInBackup: true,
  empty: () => ({ version: 2, entries: [], pending: null, revisions: [], memory: {}, lastSession: null }),
  parse: parseCommandData,
});

export function readCommandData(): Promise<CommandData> {
  return commandDeadline(record.read());
}

/** Every write of the journal goes through here. One that its caller has given up on may still be made. */
export function updateCommandData(change: (current: CommandData) => CommandData): Promise<CommandData> {
  return commandDeadline(record.update((current) => parseCommandData(change(current))));
}

export const subscribeCommandData = record.subscribe;
