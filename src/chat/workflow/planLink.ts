/*
 * Chooses what is shown under a line for a plan. A suggestion or a proposal follows from the plan
 * alone and is returned before the journal is read; otherwise the journal tells which actions are
 * done, and those may give result cards. navigatedTo asks the same journal whether a page was
 * opened.
 */
import { type CommandJournalEntry, entryOfAction, readCommandData } from "@/chat/commands/journal";
import { openedPage } from "@/chat/commands/openedPage";
import { groupResultCards, type ResultCard } from "@/chat/offers/groupResultCards";
import { proposalPlace, resultPlaceOf, suggestedPlace } from "@/chat/offers/linkPlaces";
import type { WylaAction } from "@/chat/plans/wylaAction";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { isPlainSuccess } from "@/chat/receipts/actionResultText";
import { actionParts } from "@/chat/receipts/describeAction";
import { onlyOpenedStudy } from "@/chat/receipts/receiptText";
import type { WylaLink } from "./chatCards";

/** What stands under the line `at` after this plan. */
export async function planLink(plan: WylaPlan, at: string): Promise<WylaLink | null> {
  const [first] = plan.actions;
  if (!first) return null;
  const suggested = suggestedPlace(plan);
  if (suggested) return { at, to: suggested, kind: "suggestion", plan: plan.id };
  const proposed = proposalPlace(plan);
  if (proposed) {
    const proposal = { action: first.kind, ...datedParts(first) };
    return { at, to: proposed, kind: "proposal", plan: plan.id, proposal };
  }

  const journal = await readCommandData();
  const entries = plan.actions.map((_, index) => entryOfAction(journal, plan.id, index));
  // The entries keep the plan's order and length, gaps included, so the index pairs an action with
  // its own outcome.
  const cards = plan.actions.flatMap((action, index) => resultCard(action, entries[index]) ?? []);
  if (cards.length === 0) return null;
  // Counted before grouping, which may change the number of cards: three actions with two cards
  // are not complete.
  const complete = cards.length === entries.length && entries.every((entry) => isPlainSuccess(entry?.result));
  const to = cards.find((card) => card.to)?.to ?? null;
  return { at, to, kind: "result", cards: groupResultCards(cards), complete };
}

function resultCard(planned: WylaAction, entry: CommandJournalEntry | undefined): ResultCard | null {
  if (entry?.result?.status !== "done" || onlyOpenedStudy(planned, entry.result)) return null;
  const action = entry.action ?? planned;
  const to = resultPlaceOf(action);
  const isUndoable = entry.undo && !entry.undone;
  // Without a place to open or an entry to undo, a card would offer nothing.
  if (!to && !isUndoable) return null;
  return { to, action: action.kind, ...datedParts(action), ...(isUndoable && { entries: [entry.id] }) };
}

/** The words name the day as it is called now, and the card may be read tomorrow. */
function datedParts(action: WylaAction) {
  // `date` wins over `occurrenceDate`; with neither, the key is left out.
  const date = action.args.date ?? action.args.occurrenceDate;
  return { ...actionParts(action), ...(date && { date }) };
}

/** Whether the plan has opened a page. */
export async function navigatedTo({ id, actions }: WylaPlan): Promise<boolean> {
  if (actions.length === 0) return false;
  const journal = await readCommandData();
  return actions.some((action, index) => openedPage(action, entryOfAction(journal, id, index)?.result));
}
