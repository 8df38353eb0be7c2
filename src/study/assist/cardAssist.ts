import type { Card } from "@/cards/content/types";
import { MAX_REFINED_CARDS } from "@/cards/drafts/generatedBatches";
import { parseSimilarQuestion, type SimilarQuestionData } from "@/cards/mistakes/similarQuestion";
import type { Cards } from "@/cards/store/cards";
import { cardsMistakesAvailable } from "@/companion/cards/cardFeatures";
import { isAwaited, requestCardsAssist, writtenBatches } from "@/companion/cards/cardRequests";
import {
  cardsAssistIssue,
  cardsAssistRefusal,
  isSettledCardsFailure,
} from "@/companion/cards/cardsAssistIssue";
import { createCardsDrafter } from "@/companion/cards/cardsDrafter";
import { createAsker, pointsDue, type Question } from "@/companion/cards/createAsker";
import {
  clearPendingGeneration,
  PendingGenerationConflictError,
  readPendingGeneration,
  savePendingGeneration,
} from "@/companion/cards/pendingGeneration";
import { extraUse, type WylaAccess } from "@/companion/usage/usageGate";
import type { WylaGate } from "@/companion/usage/useWylaGate";
import { randomId } from "@/core/hash";
import { changeFields, createSignal } from "@/core/state/signal";
import { cardsStrings } from "@/core/texts/cardsStrings";
import {
  cardExplainContext,
  cardExplainText,
  cardMaterial,
  explanationOf,
  hasPictureOnlySide,
  issueText,
  pictureFields,
  similarFields,
} from "./assistRequests";

const { assist: texts, generate } = cardsStrings;

type Operation = "explain" | "refine" | "similar";

interface AssistState {
  busy: Operation | null;
  message: string | null;
  explanation: { cardId: string; requestId: string; text: string } | null;
  similar: { cardId: string; requestId: string; question: SimilarQuestionData } | null;
}

/** The companion's help on one card, one request at a time. */
export function createCardAssist(
  getCards: () => Cards,
  getGate: () => WylaGate,
  openDrafts: () => void,
  isMounted: () => boolean = () => true,
) {
  const state = createSignal<AssistState>({ busy: null, message: null, explanation: null, similar: null });
  const say = (message: string | null) => changeFields(state, { message });
  /** So that another question on a card is not the last one again. */
  const previous = new Map<string, string>();

  const ask = createAsker();
  let cardsSeen = 0;
  /** Whether the user is still at the card that they ask about now. */
  function stillThere(): () => boolean {
    const own = cardsSeen;
    return () => own === cardsSeen && isMounted();
  }

  async function paid<Reply extends object>(answer: Promise<Reply>): Promise<Reply> {
    const reply = await answer;
    getGate().applyUsage(reply);
    return reply;
  }

  function start(
    mode: Operation,
    question: Question | null,
    work: (access: WylaAccess) => Promise<void>,
  ): void {
    const cost = getGate().points.text;
    async function run(access: WylaAccess): Promise<void> {
      if (state.get().busy) return;
      changeFields(state, { busy: mode, message: null });
      try {
        await work(access);
        changeFields(state, { busy: null });
      } catch (error) {
        changeFields(state, { busy: null });
        const issue = cardsAssistIssue(error);
        const again = (next: WylaAccess) => void run(next);
        if (error instanceof PendingGenerationConflictError) say(generate.pendingRequest);
        else if (issue === "balance") getGate().refused(cost, again, access);
        else if (!getGate().offerExtra(cardsAssistRefusal(error)?.dailyLimit, again, access))
          say(issueText(issue));
      }
    }
    getGate().gate(question ? pointsDue(question, cost) : cost, (access) => void run(access), mode);
  }

  function showRewriting(hasDrafts: boolean): void {
    say(hasDrafts ? texts.refined : generate.empty);
    if (hasDrafts) openDrafts();
  }

  /**
   * A request that was cut off would keep every other waiting. Its answer is free, and so comes before the gate.
   * True when it is this card's own, or is still to come.
   */
  async function settleEarlier({ id, version }: Card): Promise<boolean> {
    const earlier = await readPendingGeneration().catch(() => null);
    // What somebody still waits for is not lost. A lesson's cards have a page or a chat of their own to arrive at.
    if (!earlier?.replaces || isAwaited(earlier.requestId)) return false;
    const { requestId: recoveryId, replaces } = earlier;
    const made = await createCardsDrafter(getCards().wyla).draft(null, { recoveryId });
    if (made.status === "issue") {
      if (made.issue !== "connection" && made.issue !== "update") return false;
      say(made.isRunning ? generate.pendingRequest : generate.issues[made.issue]);
      return true;
    }
    const isOwn = replaces.cardId === id && replaces.version === version;
    if (isOwn) showRewriting(made.status === "done");
    return isOwn;
  }

  const operations = {
    clearMessage: () => say(null),
    /** When another card comes up. */
    clearAnswers() {
      cardsSeen += 1;
      changeFields(state, { explanation: null, similar: null });
    },

    explain(card: Card): void {
      if (!cardMaterial(card)) return say(texts.needsText);
      const deck = getCards().decks.find(({ id }) => id === card.deckId);
      const question = {
        mode: "explain",
        text: cardExplainText(card),
        ...pictureFields(card),
        ...cardExplainContext(card, deck),
      } as const;
      start("explain", question, async (access) => {
        const { requestId, ...reply } = await paid(ask(question, access, stillThere()));
        const text = explanationOf(reply);
        if (text) changeFields(state, { explanation: { cardId: card.id, requestId, text } });
        else say(generate.issues.failed);
      });
    },

    keepExplanation(): void {
      const { explanation } = state.get();
      if (!explanation) return;
      getCards()
        .wyla.explain(`explain:${explanation.requestId}`, explanation.cardId, explanation.text)
        .then(
          () => say(texts.saved),
          () => say(cardsStrings.drafts.failed),
        );
    },

    askSimilar(card: Card, trap?: string): void {
      if (!card.front.trim() && !card.frontImage?.alt) return say(texts.needsText);
      const asked = { mode: "similar", ...similarFields(card, trap, previous.get(card.id)) } as const;
      start("similar", asked, async (access) => {
        changeFields(state, { similar: null });
        if (!(await cardsMistakesAvailable())) return say(generate.issues.unavailable);
        const isThere = stillThere();
        const { requestId, result } = await paid(ask(asked, access, isThere));
        const question = parseSimilarQuestion(result);
        if (!question) return say(generate.issues.failed);
        // One that nobody has seen is the next answer, too.
        if (isThere()) previous.set(card.id, question.question);
        changeFields(state, { similar: { cardId: card.id, requestId, question } });
      });
    },

    async refine(card: Card): Promise<void> {
      if (hasPictureOnlySide(card)) return say(texts.needsText);
      if (state.get().busy) return;
      changeFields(state, { busy: "refine", message: null });
      const isDealtWith = await settleEarlier(card);
      changeFields(state, { busy: null });
      if (isDealtWith) return;
      start("refine", null, async (access) => {
        const requestId = randomId();
        const target = {
          deckId: card.deckId,
          chapterId: null,
          replaces: { cardId: card.id, version: card.version },
        };
        await savePendingGeneration({ requestId, createdAt: Date.now(), origin: null, ...target });
        const forget = () => clearPendingGeneration(requestId).catch(() => undefined);
        try {
          const fields = { text: cardMaterial(card), ...pictureFields(card), ...extraUse(access) };
          const reply = await paid(requestCardsAssist({ requestId, mode: "refine", ...fields }));
          const batches = writtenBatches(reply, MAX_REFINED_CARDS);
          if (batches.length > 0) {
            await getCards().wyla.addGenerated(requestId, batches, { ...target, newDeckTitle: "" }, null);
          }
          await forget();
          showRewriting(batches.length > 0);
        } catch (error) {
          // After a lost connection the answer may still come, and is fetched by this record.
          if (isSettledCardsFailure(error)) await forget();
          throw error;
        }
      });
    },
  };
  return { state, operations };
}
