/*
 * Carries out a plan that arrives in a call and returns what the session is told of it. A lookup
 * is answered and ends there. Another plan is checked against the user's words where its intent
 * needs them, then decided, written to the history and the workflow, linked, and followed to its
 * page if it opened one. The call's guards are renewed from the contexts sent back, and the next
 * decision is held to them.
 */
import { lookupCommands } from "@/chat/commands/commandRegistry";
import { contextGuards } from "@/chat/commands/contextGuards";
import type { BeforeExecute } from "@/chat/commands/executePlan";
import { readCommandData } from "@/chat/commands/journal";
import type { ChatCore } from "@/chat/engine/chatCore";
import type { ShownCards } from "@/chat/engine/createShownCards";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { acceptDecision, earlierReceipt } from "@/chat/workflow/acceptDecision";
import { navigatedTo } from "@/chat/workflow/planLink";
import { serializeRequestContext } from "@/chat/workflow/requestContext";
import { appendAssistantLine } from "@/chat/workflow/workflowHistory";
import { TASK_LIFETIME_MS, updateWorkflow } from "@/chat/workflow/workflowRecord";
import { wylaFeedbackContext } from "@/chat/workflow/wylaFeedbackContext";
import { appStrings } from "@/core/texts/appStrings";
import type { Call } from "./call";
import { awaitUserWords } from "./userWordsFor";

const ASKED_INTENTS = ["request", "undo", "cancel"];

/** What the session is told of a plan. */
export interface Feedback {
  context: string;
  lookup: boolean;
}

export interface PlanNeighbours {
  core: ChatCore;
  cards: ShownCards;
  beforeExecute: BeforeExecute;
  leaveForPage(): void;
}

export function bareReceipt(receipt: object, lookup = false): Feedback {
  return { context: JSON.stringify({ receipt }), lookup };
}

/** Answers a plan's lookups, or does with it what the user's spoken words allow. */
export async function acceptVoicePlan(
  neighbours: PlanNeighbours,
  call: Call,
  plan: WylaPlan,
  sourceText: string,
): Promise<Feedback> {
  const { core, cards } = neighbours;
  if (plan.intent === "lookup" && plan.lookups?.length && !call.isOver.get()) {
    const context = serializeRequestContext({ lookupResults: await lookupCommands(plan.lookups) });
    // What he was shown before keeps the guard of that moment, unless it was looked up anew.
    call.guards = { ...call.guards, ...contextGuards(JSON.parse(context)) };
    return { context, lookup: true };
  }

  // A plan with another intent, or none, goes on with empty words.
  const needsWords = ASKED_INTENTS.includes(plan.intent ?? "");
  const words = needsWords ? await awaitUserWords(call, sourceText, plan.evidence ?? "") : "";
  if (needsWords && !words) {
    const message = appStrings.smartWyla.control.requestChanged;
    // Returned before the decision, so nothing has run and nothing is written to the history.
    return bareReceipt({ planId: plan.id, status: "unavailable", detail: "request_changed", message });
  }

  const text = await decide(neighbours, call, plan, words);
  // Set only once the decision has returned; if it throws, the flag stays as it was.
  call.hasRunCommand = true;
  const at = `voice:${plan.id}`;
  const recordLoss = (error: unknown) => core.record(error, "storage");
  // The decision has been made by now, so a failed write must not fail the plan: the loss is
  // recorded and the text appears as a notice.
  await appendAssistantLine(at, text).catch((error: unknown) => {
    recordLoss(error);
    core.set({ notice: text });
  });
  // A plan without a task keeps the workflow's present one, but still extends its lifetime.
  await updateWorkflow((workflow) => ({
    ...workflow,
    task: plan.task ?? workflow.task,
    expiresAt: core.now() + TASK_LIFETIME_MS,
  })).catch(recordLoss);
  core.delight();
  await cards.addLink(plan, at);
  if (await navigatedTo(plan)) {
    // A call that has ended gives way to the page at once; a running one only notes that a page is
    // waiting.
    if (call.isOver.get()) neighbours.leaveForPage();
    else call.hasOpenedPage = true;
  }
  return feedbackOn(call, plan, text);
}

/** The feedback shows him the app anew, and his next plan is held to that. */
export async function feedbackOn(call: Call, plan: WylaPlan, text: string): Promise<Feedback> {
  const context = await wylaFeedbackContext(plan, text);
  // Here the guards are replaced as a whole, unlike after a lookup, which merges them.
  if (!call.isOver.get()) call.guards = contextGuards(JSON.parse(context));
  return { context, lookup: false };
}

async function decide({ core, beforeExecute }: PlanNeighbours, call: Call, plan: WylaPlan, words: string) {
  const replaceId = (await readCommandData()).pending?.id;
  try {
    return await acceptDecision(plan, words, {
      recovered: false,
      guards: call.guards,
      replaceId,
      beforeExecute,
    });
  } catch (error) {
    // If something has run, that is what he must hear.
    const receipt = earlierReceipt(await readCommandData(), plan);
    // Without an earlier receipt there is nothing to report, so the error goes on to the caller.
    if (receipt === null) throw error;
    core.record(error, "storage");
    return receipt;
  } finally {
    // Whether it succeeded or failed, the plan is no longer awaited; otherwise the call would
    // count as working until the expected time had passed.
    call.workingUntil = 0;
  }
}
