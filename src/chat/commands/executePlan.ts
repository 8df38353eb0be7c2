import { actionSignature } from "@/chat/plans/actionSignature";
import { parseAction } from "@/chat/plans/parseAction";
import { planIsFresh } from "@/chat/plans/planIsFresh";
import type { WylaAction } from "@/chat/plans/wylaAction";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { pause } from "@/core/async/pause";
import {
  CommandRefusal,
  type CommandResult,
  NOT_EXECUTED,
  refusalResult,
  STALE,
  UNAVAILABLE,
  UNCERTAIN,
} from "./commandHandler";
import { commandHandler, commandRevision, prepareCommands } from "./commandRegistry";
import { inCommandTurn, isAppInFront, isCommandRunning, runGuarded } from "./commandTurn";
import {
  type CommandData,
  type CommandJournalEntry,
  ENTRY_LIFETIME_MS,
  entriesOfPlan,
  MAX_ENTRIES,
  readCommandData,
  updateCommandData,
  withEntry,
  withoutPending,
} from "./journal";
import { recordCommandResult } from "./recordCommandResult";

const UNDOABLE_ENTRIES = 20;

export type BeforeExecute = (plan?: WylaPlan) => unknown;

/**
 * Runs the pending plan, if it is the one that the caller has shown, up to its first action that is not done.
 * Fails with "busy", or when the journal can't be read or written; the plan then stays pending.
 */
export async function executePlan(
  planId: string,
  signature: string,
  beforeExecute?: BeforeExecute,
): Promise<CommandResult[]> {
  if (isCommandRunning()) throw new Error("busy");
  return inCommandTurn(async () => {
    await prepareCommands();
    const data = await readCommandData();
    const { pending: plan, revisions } = data;
    if (plan?.id !== planId || actionSignature(plan.actions) !== signature || !isAppInFront()) return [STALE];

    let results = earlierResults(data, plan) ?? rejectionOf(plan, revisions);
    if (!results) {
      await beforeExecute?.(plan);
      results = [];
      for (const [index, action] of plan.actions.entries()) {
        const result = await runAction({ id: `${planId}:${index}`, signature, action }, revisions[index]);
        results.push(result);
        if (result.status !== "done") break;
      }
    }
    await updateCommandData((now) => (now.pending?.id === planId ? withoutPending(now) : now));
    return results;
  });
}

/** A run that broke off is told as far as it got, before its own changes can pass for somebody else's. */
function earlierResults(data: CommandData, plan: WylaPlan): CommandResult[] | null {
  const entries = entriesOfPlan(data, plan.id);
  return entries.length > 0 ? entries.map(({ result }) => result ?? UNCERTAIN) : null;
}

function rejectionOf(plan: WylaPlan, revisions: readonly string[]): CommandResult[] | null {
  const { actions } = plan;
  const at = (index: number, result: CommandResult) => [
    ...actions.slice(0, index).map(() => NOT_EXECUTED),
    recordCommandResult(result),
  ];
  if (!planIsFresh(plan)) return at(0, STALE);
  if (!actions.every(commandHandler)) return at(0, UNAVAILABLE);
  if (actions.some((action, index) => commandRevision(action) !== revisions[index])) return at(0, STALE);
  for (const [index, action] of actions.entries()) {
    const refusal = commandHandler(action)?.preflight?.(action.args, index);
    if (refusal) return at(index, refusal);
  }
  return null;
}

async function runAction(
  step: { id: string; signature: string; action: WylaAction },
  revision: string | undefined,
): Promise<CommandResult> {
  const { id, action } = step;
  const handler = commandHandler(action);
  if (!isAppInFront()) return STALE;
  if (!handler) return UNAVAILABLE;
  if (commandRevision(action) !== revision) return STALE;

  const inverse = handler.inverse?.(action.args, id);
  const at = Date.now();
  await updateCommandData((data) => {
    const recent = data.entries.filter((entry) => at - entry.at < ENTRY_LIFETIME_MS);
    return { ...data, entries: [...recent.slice(2 - MAX_ENTRIES), { ...step, state: "started", at }] };
  });
  const result = recordCommandResult(await runGuarded(action, id, revision).catch(resultOfFailure));
  // The stores get a turn to show what the command did.
  await pause();
  const undo = result.status === "done" && inverse ? undoData(inverse) : {};
  await updateCommandData((data) => forgetOldUndos(withEntry(data, id, { state: "done", result, ...undo })));
  return result;
}

function resultOfFailure(error: unknown): CommandResult {
  if (error instanceof CommandRefusal) return refusalResult(error);
  const isInvalid = error instanceof Error && error.message === "invalid_arguments";
  return isInvalid ? { status: "unavailable", detail: "invalid" } : UNCERTAIN;
}

/** An inverse that the journal would refuse, such as one with too long a title, must not cost the receipt. */
function undoData(inverse: WylaAction): Pick<CommandJournalEntry, "undo" | "undoRevision"> {
  try {
    // As it will be stored: without the arguments that are undefined.
    const undo: WylaAction = JSON.parse(JSON.stringify(inverse));
    parseAction(undo);
    const undoRevision = commandRevision(undo);
    return undoRevision ? { undo, undoRevision } : {};
  } catch {
    return {};
  }
}

function forgetOldUndos(data: CommandData): CommandData {
  const firstKept = data.entries.length - UNDOABLE_ENTRIES;
  const entries = data.entries.map((entry, index) =>
    index < firstKept ? { ...entry, undo: undefined, undoRevision: undefined } : entry,
  );
  return { ...data, entries };
}
