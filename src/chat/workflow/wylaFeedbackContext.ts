/*
 * Builds the text that reports a plan's outcome from the command journal: its entries become
 * results, these and the pending plan decide the status, and the receipt is joined to a fresh
 * request context or sent alone.
 */
import { type CommandResult, UNCERTAIN } from "@/chat/commands/commandHandler";
import { entriesOfPlan, readCommandData } from "@/chat/commands/journal";
import { needsConfirmation } from "@/chat/commands/planPolicy";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { serializeRequestContext, wylaRequestContext } from "./requestContext";

/** Tells a call what became of its plan. The receipt gets through even where the context can't be built. */
export async function wylaFeedbackContext(plan: WylaPlan, message: string): Promise<string> {
  const journal = await readCommandData();
  // An entry without a result is reported as uncertain, which keeps the plan from counting as
  // done.
  const results = entriesOfPlan(journal, plan.id).map(({ id, result }) => ({ id, ...(result ?? UNCERTAIN) }));
  const isPending = journal.pending?.id === plan.id;
  const receipt = {
    planId: plan.id,
    status: isPending ? "pending" : outcomeOf(plan, results),
    message: message.slice(0, 2000),
    results,
    ...(isPending && { awaiting: needsConfirmation(plan) ? "confirmation" : "acceptance" }),
  };
  try {
    return serializeRequestContext({ ...JSON.parse(await wylaRequestContext()), receipt });
  } catch {
    return JSON.stringify({ receipt });
  }
}

function outcomeOf({ intent, actions }: WylaPlan, results: CommandResult[]) {
  if (results.length === 0) return "reported";
  // Three actions with two results, both done, give "incomplete"; an undo is judged by its results
  // alone, whatever their number.
  const isWhole = intent === "undo" || results.length === actions.length;
  return isWhole && results.every(({ status }) => status === "done") ? "done" : "incomplete";
}
