import { parseAction } from "@/chat/plans/parseAction";
import { parsePlan } from "@/chat/plans/parsePlan";
import type { WylaAction } from "@/chat/plans/wylaAction";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import * as stored from "@/companion/memory/commandData";
import { asFields, asOneOf } from "@/core/parse";
import { COMMAND_STATUSES, type CommandResult, NOT_EXECUTED, UNCERTAIN } from "./commandHandler";

/** How long an entry is kept, and can be undone. */
export const ENTRY_LIFETIME_MS = 86_400_000;
export const MAX_ENTRIES = 1000;

export interface CommandJournalEntry {
  /** The plan's id, then the action's index or "decision". */
  id: string;
  signature: string;
  /** Absent where the user asked in words for an undo. */
  action?: WylaAction;
  /** "started" is written before the command runs, so that it never runs twice. */
  state: "started" | "done";
  at: number;
  result?: CommandResult;
  undo?: WylaAction;
  undoRevision?: string;
  /** Its one undo was begun. */
  undone?: boolean;
  /** That undo went through. */
  reverted?: boolean;
}

export interface CommandData extends stored.CommandData {
  entries: readonly CommandJournalEntry[];
  pending: WylaPlan | null;
}

function checkEntry(entry: unknown): void {
  const { id, signature, state, at, result, action, undo, undoRevision } = asFields(entry) ?? {};
  const isNamed = typeof id === "string" && typeof signature === "string";
  if (!isNamed || !asOneOf(state, ["started", "done"]) || typeof at !== "number")
    throw new Error("invalid_journal");
  if (result !== undefined && !asOneOf(asFields(result)?.status, COMMAND_STATUSES))
    throw new Error("invalid_result");
  if (action !== undefined) parseAction(action);
  if (undo !== undefined) parseAction(undo);
  if (undoRevision !== undefined && typeof undoRevision !== "string") throw new Error("invalid_undo");
}

// From here on the record passes these checks at every read and write, which is what the types below rest on.
stored.setJournalChecks({ checkEntry, parsePlan });

export const readCommandData = stored.readCommandData as () => Promise<CommandData>;
export const updateCommandData = stored.updateCommandData as unknown as (
  change: (current: CommandData) => CommandData,
) => Promise<CommandData>;
export const subscribeCommandData = stored.subscribeCommandData as (
  listener: (data: CommandData) => void,
) => () => void;

export function entriesOfPlan({ entries }: CommandData, planId: string): CommandJournalEntry[] {
  return entries.filter(({ id }) => id.startsWith(`${planId}:`));
}

export function entryOfAction({ entries }: CommandData, planId: string, index: number) {
  return entries.find(({ id }) => id === `${planId}:${index}`);
}

/** What became of each action of a plan, as far as the journal knows. */
export function journaledRun(data: CommandData, plan: WylaPlan) {
  const entries = plan.actions.map((_, index) => entryOfAction(data, plan.id, index));
  return {
    plan: { ...plan, actions: plan.actions.map((action, index) => entries[index]?.action ?? action) },
    results: entries.map((entry) => (entry ? (entry.result ?? UNCERTAIN) : NOT_EXECUTED)),
  };
}

export function withEntry(data: CommandData, id: string, change: Partial<CommandJournalEntry>): CommandData {
  return {
    ...data,
    entries: data.entries.map((entry) => (entry.id === id ? { ...entry, ...change } : entry)),
  };
}

export function withoutPending(data: CommandData): CommandData {
  return { ...data, pending: null, revisions: [] };
}
