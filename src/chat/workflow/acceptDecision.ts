import { type BeforeExecute, executePlan } from "@/chat/commands/executePlan";
import {
  type CommandData,
  entriesOfPlan,
  journaledRun,
  MAX_ENTRIES,
  readCommandData,
  updateCommandData,
  withEntry,
} from "@/chat/commands/journal";
import { canExecuteDirectly, isAskedFor } from "@/chat/commands/planPolicy";
import { discardPlan, stagePlan, type StagingOptions } from "@/chat/commands/stagePlan";
import { undoCommand } from "@/chat/commands/undoCommand";
import { actionSignature } from "@/chat/plans/actionSignature";
import { parsePlan } from "@/chat/plans/parsePlan";
import { planIsFresh } from "@/chat/plans/planIsFresh";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { actionResultText } from "@/chat/receipts/actionResultText";
import { receiptText } from "@/chat/receipts/receiptText";
import { appStrings } from "@/core/texts/appStrings";
import { recordExecution } from "./workflowHistory";

const texts = appStrings.smartWyla.control;

interface DecisionOptions extends StagingOptions {
  recovered: boolean;
  beforeExecute?: BeforeExecute;
}

/** Does with a plan what the user's own words allow, and answers the text to show. */
export async function acceptDecision(received: WylaPlan, userText: string, options: DecisionOptions) {
  const { recovered, replaceId, beforeExecute } = options;
  const plan = recovered ? askedAnew(parsePlan(received)) : parsePlan(received);
  const journal = await readCommandData();
  const earlier = earlierReceipt(journal, plan);
  if (earlier !== null) return earlier;

  if (plan.intent === "cancel" && isAskedFor(plan, userText)) {
    if (journal.pending && journal.pending.id !== replaceId) return texts.stale;
    if (journal.pending) await discardPlan(journal.pending.id);
    return texts.cancelled;
  }
  if (plan.intent === "undo" && isAskedFor(plan, userText))
    return recovered ? texts.recoveredUndo : undoNewest(journal, plan, beforeExecute);
  if (plan.intent === "clarify" || plan.intent === "lookup" || plan.actions.length === 0) return plan.message;

  // A failure would keep the request for recovery, which could only bring the same old plan again.
  if (!planIsFresh(plan)) return texts.stale;
  const staged = await stagePlan(plan, options);
  if (staged.refusal) return actionResultText(staged.refusal);
  if (!canExecuteDirectly(plan, userText, recovered)) return recovered ? texts.recoveredPlan : plan.message;
  const results = await executePlan(plan.id, actionSignature(staged.plan.actions), beforeExecute);
  await recordExecution(staged.plan, results);
  return receiptText(staged.plan, results);
}

/**
 * However late it comes, it is paid for, and its guards still tell whether anything has changed since.
 * A suggestion has a card of its own that asks.
 */
function askedAnew(plan: WylaPlan): WylaPlan {
  return { ...plan, createdAt: Date.now(), ...(plan.intent !== "suggestion" && { recovered: true }) };
}

/** Null unless the plan has run before, in whole or in part. */
export function earlierReceipt(journal: CommandData, plan: WylaPlan): string | null {
  const [first] = entriesOfPlan(journal, plan.id);
  if (!first) return null;
  if (!first.action) return first.result?.status === "done" ? texts.undone : texts.failed;
  const run = journaledRun(journal, plan);
  return receiptText(run.plan, run.results);
}

async function undoNewest(journal: CommandData, plan: WylaPlan, beforeExecute?: BeforeExecute) {
  const newest = journal.entries.findLast(
    ({ action, undo, undone, result }) => (action || undo) && !undone && result?.status === "done",
  );
  if (!newest?.undo) return texts.noUndo;
  await beforeExecute?.();
  // Journaled like an action: the same answer, delivered again, must not undo the one before as well.
  const id = `${plan.id}:decision`;
  const decision = { id, signature: `undo:${newest.id}`, state: "started", at: Date.now() } as const;
  await updateCommandData((data) => ({
    ...data,
    entries: [...data.entries.slice(1 - MAX_ENTRIES), decision],
  }));
  const result = await undoCommand(newest.id);
  await updateCommandData((data) => withEntry(data, id, { state: "done", result }));
  return result.status === "done" ? texts.undone : texts[result.status];
}
