/*
 * Turns taps on a choice, a proposal or an undo into executed, discarded or reverted commands. A
 * handler looks its card up again in the current state, leaves if it can no longer be acted on,
 * does the work, and then updates the card through `cards`. Choosing builds and stages a new plan,
 * which may then wait for confirmation, while accepting takes the pending plan from the journal;
 * both run it through `carryOut`. The handlers share `onCard`, so overlapping taps with the same
 * key become one run, and stale or refused work is told through `notice`.
 */
import { type BeforeExecute, executePlan } from "@/chat/commands/executePlan";
import { readCommandData } from "@/chat/commands/journal";
import { needsConfirmation } from "@/chat/commands/planPolicy";
import { discardPlan, stagePlan } from "@/chat/commands/stagePlan";
import { undoCommand } from "@/chat/commands/undoCommand";
import { actionSignature } from "@/chat/plans/actionSignature";
import { planIsFresh } from "@/chat/plans/planIsFresh";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { actionResultText } from "@/chat/receipts/actionResultText";
import { receiptText } from "@/chat/receipts/receiptText";
import { navigatedTo } from "@/chat/workflow/planLink";
import { appendAssistantLine, appendWorkflowHistory, recordExecution } from "@/chat/workflow/workflowHistory";
import { createShared } from "@/core/async/shared";
import { appStrings } from "@/core/texts/appStrings";
import type { ChatCore } from "./chatCore";
import type { ShownCards } from "./createShownCards";

const texts = appStrings.smartWyla.control;
const ignore = () => undefined;

interface Neighbours {
  cards: ShownCards;
  beforeExecute: BeforeExecute;
  leaveForPage(): void;
}

/** What a tap on a choice, a proposal or an undo does. */
export function createCardActions(core: ChatCore, { cards, beforeExecute, leaveForPage }: Neighbours) {
  const { state, set } = core;
  const linkAt = (at: string) => state.get().links.find((link) => link.at === at);

  /** A second tap on a card joins the first. */
  const onCard = createShared(
    (_card: string, work: () => Promise<void>) => core.runLocal("execute", work),
    (card) => card,
  );

  // By the time the history is written the commands have already run, so a failed write does not
  // reject: the receipt is shown as a notice instead. Delight follows only if each result is
  // `done`.
  async function carryOut(plan: WylaPlan): Promise<void> {
    const results = await executePlan(plan.id, actionSignature(plan.actions), beforeExecute);
    await recordExecution(plan, results).catch(() => set({ notice: receiptText(plan, results) }));
    if (results.every(({ status }) => status === "done")) core.delight();
  }

  async function choose(at: string, index: number): Promise<void> {
    const card = state.get().choices.find((choice) => choice.at === at);
    const option = card?.options[index];
    // `answered` is compared with undefined because option 0 is a valid answer and would read as
    // false. Options that only carry a reply have no action and stop here.
    if (!card || card.answered !== undefined || !option?.action) return;
    // The id is derived from the card and the option, so choosing option 0 on `answer:p` gives
    // `p-c0`. The creation time is the card's, which makes freshness count from when the question
    // was asked and not from the tap.
    const chosen: WylaPlan = {
      id: `${at.replace(/^answer:/, "").slice(0, 90)}-c${index}`,
      createdAt: card.createdAt,
      message: "",
      actions: [option.action],
      intent: "request",
      evidence: option.label,
    };
    if (!planIsFresh(chosen, core.now())) return set({ notice: texts.stale });
    // The pending plan is read just before staging, so that the new plan names the one it
    // replaces.
    const replaceId = (await readCommandData()).pending?.id;
    const { plan, refusal } = await stagePlan(chosen, { replaceId, guards: card.guards });
    if (refusal) return set({ notice: actionResultText(refusal) });

    // The answer is marked before anything runs, and taken back below if carrying out throws, so
    // the card opens again for another try. A plan that needs confirmation leaves the card
    // answered and returns without running.
    cards.setAnswer([at], index);
    await appendWorkflowHistory([{ id: `user:${plan.id}`, role: "user", text: option.label }]).catch(ignore);
    if (needsConfirmation(plan)) return;
    await carryOut(plan).catch((error: unknown) => {
      cards.setAnswer([at], undefined);
      throw error;
    });
    await cards.addLink(plan, `receipt:${plan.id}`);
    if (await navigatedTo(plan)) leaveForPage();
  }

  async function undo(at: string, index: number): Promise<void> {
    const card = linkAt(at)?.cards?.[index];
    if (!card?.entries?.length || card.undone) return;
    const { entries } = await readCommandData();
    // Entries that were already reverted in another way are skipped, so an undo that stopped
    // halfway can be tapped again and goes on with the rest.
    const remaining = card.entries.filter(
      (id) => !entries.some((entry) => entry.id === id && entry.reverted),
    );
    // The last entry is undone first, since a later command may build on an earlier one. The first
    // that fails ends the loop: those before it stay reverted, and the card is not marked as
    // undone.
    for (const id of remaining.toReversed()) {
      await beforeExecute();
      const { status } = await undoCommand(id);
      if (status !== "done") return set({ notice: texts[status] });
      await appendAssistantLine(`undo:${id}`, texts.undone).catch(ignore);
    }
    cards.links.change((links) =>
      links.map((link) =>
        link.at === at
          ? {
              ...link,
              cards: link.cards?.map((one, own) => (own === index ? { ...one, undone: true } : one)),
            }
          : link,
      ),
    );
  }

  async function accept(at: string): Promise<void> {
    const link = linkAt(at);
    if (link?.kind !== "proposal") return;
    const { pending } = await readCommandData();
    // The journal holds one pending plan, so a proposal that a newer one has replaced no longer
    // matches. Its card is removed and nothing runs.
    if (!pending || pending.id !== link.plan) {
      cards.removeLink(at);
      return set({ notice: texts.stale });
    }
    await carryOut(pending);
    // The result takes over the proposal's place under the same key, so the proposal has to go
    // first. If carrying out throws, this is not reached and the proposal stays.
    cards.removeLink(at);
    // Not complete: the line above it is his proposal, which the card does not repeat.
    await cards.addLink({ ...pending, intent: "request" }, at, { complete: false });
  }

  async function decline(at: string): Promise<void> {
    const link = linkAt(at);
    if (link?.kind !== "proposal") return;
    cards.removeLink(at);
    if (!link.plan) return;
    await discardPlan(link.plan);
    await appendAssistantLine(`declined:${link.plan}`, texts.cancelled).catch(ignore);
  }

  return {
    // The key leaves out the index, so tapping another option while the first is still running
    // joins that run and does not choose twice.
    onChooseAction: (at: string, index: number) => onCard(`choice ${at}`, () => choose(at, index)),
    onUndoCard: (at: string, index: number) => onCard(`undo ${at} ${index}`, () => undo(at, index)),
    onAcceptProposal: (at: string) => onCard(`proposal ${at}`, () => accept(at)),
    // Accepting and declining use the same key: a decline during a running accept joins it, and
    // cannot discard the plan that is being carried out.
    onDeclineProposal: (at: string) => onCard(`proposal ${at}`, () => decline(at)),
  };
}
