/*
 * Gets explanations of test questions from the companion and holds their states by question id in
 * one signal. A press passes the usage gate first, then the request is sent, and its reply updates
 * both the usage and the question's state. A failure ends as a message or as no state at all, and
 * the gate is told how to run the same request again.
 */
import { keepMembers } from "@/cards/content/members";
import { ownEntry } from "@/cards/content/ownEntry";
import { pickedNote, type SheetQuestion } from "@/cards/selftests/selfTestSheet";
import type { ById } from "@/cards/selftests/selfTestsRecord";
import { cardsQuestionsAvailable } from "@/companion/cards/cardFeatures";
import { cardsAssistIssue, cardsAssistRefusal } from "@/companion/cards/cardsAssistIssue";
import { createAsker, pointsDue } from "@/companion/cards/createAsker";
import type { WylaAccess } from "@/companion/usage/usageGate";
import type { WylaGate } from "@/companion/usage/useWylaGate";
import { createSignal } from "@/core/state/signal";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cutText } from "@/core/texts/cutText";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { contextTitle, explanationOf } from "@/study/assist/assistRequests";

const MAX_FIGURE_TEXT = 200;

export type QuestionExplainState =
  | { status: "working" }
  | { status: "done"; text: string }
  | { status: "failed"; message: string };

/** The question as the companion gets it. The texts of a test are within its limits already. */
export function questionExplainInput(question: SheetQuestion, picked: number | null, passage: string | null) {
  // A pick is sent when it is wrong and lies within the options: with three options and the first
  // correct, 1 and 2 are sent, while 0, 3 and null are left out. Empty texts are left out as well,
  // so the companion gets no blank fields.
  const { text, options, correct, explain } = question;
  const isWrongPick = picked !== null && picked !== correct && picked < options.length;
  const note = pickedNote(question, picked);
  const figure = cutText(question.image?.alt?.trim() ?? "", MAX_FIGURE_TEXT);
  return {
    text,
    options,
    correct,
    ...(isWrongPick && { picked }),
    ...(explain && { explain }),
    ...(note && { note }),
    ...(passage && { passage }),
    ...(figure && { figure }),
  };
}

export type QuestionExplainer = ReturnType<typeof createQuestionExplainer>;

/** The companion's explanations on one test's screen, one request at a time. */
export function createQuestionExplainer(
  testTitle: string,
  getGate: () => WylaGate,
  isMounted: () => boolean = () => true,
) {
  const { issues } = selfTestStrings.answer;
  const states = createSignal<ById<QuestionExplainState>>({});
  const send = createAsker();
  const isBusy = () => Object.values(states.get()).some(({ status }) => status === "working");

  // Null removes the question's entry, as if it had not been asked.
  function show(questionId: string, state: QuestionExplainState | null): void {
    states.update((all) =>
      state ? { ...all, [questionId]: state } : keepMembers(all, (id) => id !== questionId),
    );
  }

  function ask(questionId: string, question: ReturnType<typeof questionExplainInput>): void {
    const cost = getGate().points.text;
    const deck = contextTitle(testTitle);
    const asked = { mode: "explain", question, ...(deck && { deck }) } as const;
    const fail = (message: string) => show(questionId, { status: "failed", message });
    async function run(access: WylaAccess): Promise<void> {
      // Checked again although ask has checked: the gate may call back later, when another
      // question is already working.
      if (isBusy()) return;
      show(questionId, { status: "working" });
      try {
        if (!(await cardsQuestionsAvailable())) return fail(issues.unavailable);
        const reply = await send(asked, access, isMounted);
        getGate().applyUsage(reply);
        const text = explanationOf(reply);
        if (text) show(questionId, { status: "done", text });
        else fail(issues.failed);
      } catch (error) {
        const issue = cardsAssistIssue(error);
        // The state leaves working before the gate is told, since a run started again while it
        // still says working would return at once. A short balance or a cancelled request leaves
        // no message at the question.
        if (issue === "balance" || issue === "cancelled") show(questionId, null);
        else fail(ownEntry(issues, issue) ?? cardsStrings.generate.issues[issue]);
        // Repeats the same request with the new access, without passing through ask and its gate
        // again.
        const again = (next: WylaAccess) => void run(next);
        if (issue === "balance") getGate().refused(cost, again, access);
        else getGate().offerExtra(cardsAssistRefusal(error)?.dailyLimit, again, access);
      }
    }
    // By its purpose the button that was pressed shows that the wallet is being read.
    if (!isBusy()) getGate().gate(pointsDue(asked, cost), (access) => void run(access), questionId);
  }

  return { states, ask, isBusy };
}
