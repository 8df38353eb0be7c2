/*
 * Sends what was written into the call or through the request workflow, depending on the controls
 * in the wallet's reply. Sending and recovering share ask(), which ends the call, gets the
 * identity, runs the workflow and puts the answer's cards under its line. Around both, run()
 * reports whether the work succeeded and then keeps a summary that was asked for.
 */
import { quizQuestions } from "@/chat/quiz/quizQuestions";
import { withItem } from "@/chat/workflow/listStores";
import { navigatedTo } from "@/chat/workflow/planLink";
import { runWorkflow, type WorkflowRun } from "@/chat/workflow/runWorkflow";
import { ensureIdentity } from "@/companion/client/ensureIdentity";
import { WylaError } from "@/companion/client/wylaError";
import { appStrings } from "@/core/texts/appStrings";
import { toLocalDayKey } from "@/core/time/days";
import type { ChatCore, Task } from "./chatCore";
import type { ChatOperations } from "./chatEngine";
import type { ChatPanel } from "./createChatPanel";
import type { Conversation } from "./createConversation";
import type { ShownCards } from "./createShownCards";

interface Neighbours {
  conversation: Conversation;
  cards: ShownCards;
  panel: ChatPanel;
  endCall(): Promise<void>;
  sendInCall(text: string, image: string | undefined, written: boolean): Promise<void>;
}

/** What the user writes goes through the request workflow; to a service without commands, into the call. */
export function createTypedRequests(
  core: ChatCore,
  { conversation, cards, panel, endCall, sendInCall }: Neighbours,
): Pick<ChatOperations, "onSend" | "onRecover"> {
  const { state, set, wyla } = core;

  async function ask(task: Task, request: Omit<WorkflowRun, "token">) {
    // Stands before the try, since the finally below would otherwise clear the flag of the request
    // that is still under way.
    if (state.get().sending) throw new WylaError("busy");
    set({ sending: true });
    try {
      await endCall();
      // Set before each wait, so that the task names the step it was in when something throws.
      task.stage = "identity";
      const token = await ensureIdentity();
      task.stage = "send";
      const dialogue = conversation.dialogue();
      const answer = await runWorkflow({
        ...request,
        token,
        dialogue: dialogue.rows,
        beforeExecute: endCall,
        onAnswerText: (writtenAnswer) => set({ writtenAnswer }),
      });
      dialogue.sent();
      wyla.get().clearDailyLimit();
      wyla.get().applyUsage(answer);

      const { plan } = answer;
      const at = `answer:${plan.id}`;
      const questions = quizQuestions(plan);
      if (questions.length > 0) cards.quizzes.change((quizzes) => withItem(quizzes, { at, questions }));
      await Promise.all([plan.choices && cards.choices.reload(), cards.addLink(plan, at)]);
      return plan;
    } finally {
      set({ sending: false, writtenAnswer: "" });
    }
  }

  /** A summary that was asked for is the card for revision, also when its answer had to be recovered. */
  async function keepSummary(): Promise<void> {
    const rows = conversation.rows();
    // For the rows user, assistant, summary prompt, assistant this gives 2, and the fourth row is
    // saved. Without a user's row it gives -1, no row is found there and nothing is saved.
    const asked = rows.findLastIndex(({ role }) => role === "user");
    if (rows[asked]?.text !== appStrings.smartWyla.summaryPrompt) return;
    const answer = rows.slice(asked).findLast(({ role }) => role === "assistant");
    if (answer) await core.runLocal("storage", () => conversation.save([answer]));
  }

  async function run(work: (task: Task) => Promise<unknown>): Promise<boolean> {
    const isAnswered = await core.run("send", work);
    if (isAnswered) await keepSummary();
    return isAnswered;
  }

  return {
    onSend: (text, images = [], written = false, { answering } = {}) =>
      run(async (task) => {
        const { reply } = await core.readWallet(Infinity);
        if (reply.controls !== 1) return sendInCall(text, images[0], written);

        // Writing freely passes over the choices still open, so they are marked as typed before
        // the request and opened again if it fails. An answer to a card leaves the others alone.
        const open = answering ? [] : state.get().choices.filter(({ answered }) => answered === undefined);
        const passedOver = open.map(({ at }) => at);
        cards.setAnswer(passedOver, "typed");
        const { autoExtra, usage } = wyla.get();
        // Without autoExtra, the extra counts only while its day is today's local day.
        const useExtra = autoExtra || usage?.extraDay === toLocalDayKey(core.now());
        // Has to be taken before the wait, because mayReturn() is asked after it.
        const mayReturn = panel.watchLeaving();
        const request = { text, images, answering, useExtra, withManifest: reply.manifest === 1 };
        const plan = await ask(task, request).catch((error: unknown) => {
          cards.setAnswer(passedOver, undefined);
          throw error;
        });
        // A navigation that throws counts as none, so an answer already received is not reported
        // as failed.
        if (await navigatedTo(plan).catch(() => false)) panel.leave();
        else if (mayReturn()) set({ panel: "chat" });
      }),

    onRecover() {
      // First, so that the wait is seen, and a failure too.
      set({ panel: "chat" });
      return run(async (task) => {
        await core.readWallet(Infinity);
        await ask(task, { text: "", recovered: true });
      });
    },
  };
}
