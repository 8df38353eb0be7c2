import { prepareCommands } from "@/chat/commands/commandRegistry";
import { executePlan } from "@/chat/commands/executePlan";
import {
  type CommandData,
  type CommandJournalEntry,
  readCommandData,
  subscribeCommandData,
  updateCommandData,
} from "@/chat/commands/journal";
import { ledToSetup } from "@/chat/commands/openedPage";
import { needsConfirmation } from "@/chat/commands/planPolicy";
import { discardPlan, editPlan } from "@/chat/commands/stagePlan";
import { undoCommand } from "@/chat/commands/undoCommand";
import type { ChatOperations } from "@/chat/engine/chatEngine";
import { actionSignature } from "@/chat/plans/actionSignature";
import { PLAN_LIFETIME_MS, planIsFresh } from "@/chat/plans/planIsFresh";
import type { WylaAction } from "@/chat/plans/wylaAction";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { actionResultText } from "@/chat/receipts/actionResultText";
import { describeAction } from "@/chat/receipts/describeAction";
import { receiptText } from "@/chat/receipts/receiptText";
import { appendAssistantLine, recordExecution } from "@/chat/workflow/workflowHistory";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.smartWyla.control;

export interface PanelNotice {
  /** Grows with each, so that the same words are shown anew. */
  id: number;
  text: string;
  /** The entry that its button undoes. */
  undoTarget: string | null;
}

export interface PanelState {
  /** Null until it is read, and for as long as it can't be. */
  journal: CommandData | null;
  /** A line for each action, worded before any of them has run. */
  question: { plan: WylaPlan; lines: string[] } | null;
  /** A confirmation or an undo is running. */
  busy: boolean;
  failed: boolean;
  notice: PanelNotice | null;
  /** The last undo that did not go through, and why. */
  refusal: { entryId: string; text: string } | null;
}

export interface PanelOwner extends Pick<ChatOperations, "beforeExecute" | "onDecision"> {
  /** The chat then tells what happened, and no notice is needed. */
  isConversationOpen(): boolean;
}

export type CommandPanel = ReturnType<typeof createCommandPanel>;

/** What the user decides about commands outside the conversation: confirming, undoing, forgetting. */
export function createCommandPanel(owner: PanelOwner) {
  const state = createSignal<PanelState>({
    journal: null,
    question: null,
    busy: false,
    failed: false,
    notice: null,
    refusal: null,
  });
  const change = (fields: Partial<PanelState>) => changeFields(state, fields);
  let seen = new Set<string>();
  let dismissedPlan: string | null = null;
  let expiry: ReturnType<typeof setTimeout> | undefined;
  let notices = 0;
  let isDeclining = false;

  function showNotice(text: string, undoTarget: string | null = null) {
    change({ notice: { id: ++notices, text, undoTarget } });
  }

  function announce(text: string, undoTarget: string | null = null) {
    if (!owner.isConversationOpen()) showNotice(text, undoTarget);
  }

  function announceEntry({ id, signature, action, result, undo, undone }: CommandJournalEntry) {
    const isDone = result?.status === "done";
    if (action)
      announce(receiptText({ actions: [action] }, [result!]), undo && !undone && isDone ? id : null);
    else if (signature.startsWith("undo:")) announce(isDone ? texts.undone : actionResultText(result));
  }

  function take(journal: CommandData) {
    const last = journal.entries.at(-1);
    const isNews = state.get().journal && last?.state === "done" && last.result && !seen.has(last.id);
    seen = new Set(journal.entries.filter((entry) => entry.state === "done").map(({ id }) => id));
    change({ journal });
    // The chat is about to give way to that page, and takes its explanation with it.
    if (isNews && ledToSetup(last.result)) showNotice(actionResultText(last.result));
    else if (isNews && !owner.isConversationOpen()) announceEntry(last);
    void ask();
  }

  function planToConfirm(): WylaPlan | null {
    const plan = state.get().journal?.pending;
    return plan && plan.id !== dismissedPlan && needsConfirmation(plan) && planIsFresh(plan) ? plan : null;
  }

  async function ask() {
    const asked = state.get().question?.plan;
    const plan = planToConfirm();
    if (plan && asked && isSamePlan(plan, asked)) return;
    clearTimeout(expiry);
    // An edited plan is still the same question.
    if (plan?.id !== asked?.id) change({ question: null });
    if (!plan) return;
    // After a restart the handlers, which know the targets' names, have yet to be loaded.
    await prepareCommands();
    if (planToConfirm() !== plan) return;
    change({
      question: { plan, lines: plan.actions.map((action) => describeAction(action)) },
      failed: false,
    });
    clearTimeout(expiry);
    expiry = setTimeout(ask, plan.createdAt + PLAN_LIFETIME_MS - Date.now() + 1000);
  }

  async function whileBusy(work: () => Promise<void>) {
    if (state.get().busy || isDeclining) return;
    change({ busy: true, failed: false, refusal: null });
    try {
      await work();
    } catch {
      announce(texts.failed);
      change({ failed: true });
    }
    change({ busy: false });
  }

  function forget(without: (journal: CommandData) => Partial<CommandData>) {
    return updateCommandData((journal) => ({ ...journal, ...without(journal) })).then(
      () => change({ failed: false }),
      () => change({ failed: true }),
    );
  }

  return {
    state: state as ReadonlySignal<PanelState>,

    /** Follows the journal until the returned function is called. What was done before is never announced. */
    watch(): () => void {
      let isWatching = true;
      const stop = subscribeCommandData(take);
      const isFirst = () => isWatching && !state.get().journal;
      readCommandData().then(
        (journal) => isFirst() && take(journal),
        () => isFirst() && change({ failed: true }),
      );
      return () => {
        isWatching = false;
        stop();
        clearTimeout(expiry);
        change({ journal: null, question: null });
      };
    },

    confirm: (plan: WylaPlan) =>
      whileBusy(async () => {
        const results = await executePlan(plan.id, actionSignature(plan.actions), () =>
          owner.beforeExecute(plan),
        );
        await recordExecution(plan, results);
        const text = receiptText(plan, results);
        announce(text);
        await owner.onDecision(plan, text);
      }),

    /** The user is asked about the plan again as they have changed it. */
    edit: (plan: WylaPlan, actions: readonly WylaAction[]) => whileBusy(() => editPlan({ ...plan, actions })),

    async decline(plan: WylaPlan) {
      if (state.get().busy || isDeclining) return;
      isDeclining = true;
      try {
        await discardPlan(plan.id);
        await appendAssistantLine(`declined:${plan.id}`, texts.cancelled);
        await owner.onDecision(plan, texts.cancelled);
      } catch {
        change({ failed: true });
      }
      isDeclining = false;
    },

    /** The plan stays pending, and is not asked about again. */
    dismiss(plan: WylaPlan) {
      dismissedPlan = plan.id;
      void ask();
    },

    undo: (entryId: string) =>
      whileBusy(async () => {
        await owner.beforeExecute();
        const result = await undoCommand(entryId);
        const isDone = result.status === "done";
        const text = isDone ? texts.undone : actionResultText(result);
        if (!isDone) change({ refusal: { entryId, text } });
        announce(text);
        await appendAssistantLine(`undo:${entryId}`, text);
      }),

    forgetNote: (key: string) =>
      forget(({ memory }) => ({
        memory: Object.fromEntries(Object.entries(memory).filter(([name]) => name !== key)),
      })),
    forgetLastSession: () => forget(() => ({ lastSession: null })),
    clearNotice: () => change({ notice: null }),
  };
}

function isSamePlan(one: WylaPlan, other: WylaPlan): boolean {
  return one.id === other.id && actionSignature(one.actions) === actionSignature(other.actions);
}
