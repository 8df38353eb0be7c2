/*
 * Answers yes or no to what may be offered at the end of the thread, from the present state of the
 * chat's parts. The functions only read state, so the caller must ask again when a part changes.
 * Opening offers, quick replies and cards share one test for a free chat, and each adds conditions
 * of its own. The offer of another lesson checks its conditions separately, since it belongs right
 * where a flow event stands, and such an event makes the chat count as not free.
 */
import type { ChatParts } from "@/chat/host/chatParts";
import { isRestricted, pointsLeft } from "@/chat/host/chatRules";
import { isNearlyUsedUp } from "@/chat/host/chatStrip";
import { planIsFresh } from "@/chat/plans/planIsFresh";
import type { ChoiceCard } from "@/chat/workflow/chatCards";
import { isLowPoints } from "@/companion/wallet/pointCosts";

// When the thread suggests what to do next. It never does while the user has begun something.

/** The unanswered question under the last line. */
export function activeChoiceOf(parts: ChatParts): ChoiceCard | undefined {
  // Takes the pending line into account, so a choice under the row before it is no longer active
  // once a message is on its way.
  const last = parts.thread.state.get().lines.at(-1)?.id;
  const isOpen = (card: ChoiceCard) => card.at === last && card.answered === undefined && planIsFresh(card);
  return isRestricted(parts) ? undefined : parts.engine.state.get().choices.find(isOpen);
}

/** The composer serves something else than a plain message. */
export function hasOwnTask({ composer }: ChatParts): boolean {
  const { attachRowsOpen, taskKey, parking } = composer.get();
  return attachRowsOpen || taskKey !== null || parking;
}

export function offersOpening(parts: ChatParts): boolean {
  // Typed text does not block the opening offers when the sheet asks for them; it only keeps an
  // empty thread from counting as unused. Pictures and focus block them in both cases.
  const { text, pictures, focused } = parts.composer.get();
  // After a call that failed, the user would otherwise face an empty chat without a way on.
  const isUnused = parts.thread.state.get().lines.length === 0 && text.trim() === "";
  return (
    (parts.sheet.get().offersOpening || isUnused) &&
    pictures.length === 0 &&
    !focused &&
    isFree(parts) &&
    !hasCardsTask(parts)
  );
}

export function offersQuickReplies(parts: ChatParts): boolean {
  const { supportsCommands, busy } = parts.engine.state.get();
  const mayAsk = supportsCommands && !busy && parts.wyla.get().consented;
  return mayAsk && isFree(parts) && !parts.flow.state.get().active && !hasCardAtEnd(parts);
}

export function offersCardsFromReply(parts: ChatParts): boolean {
  const mayMake = parts.sheet.get().cardsEnabled && !isRestricted(parts) && !hasCardsTask(parts);
  return mayMake && isFree(parts) && !hasCardAtEnd(parts);
}

export function offersAnotherLesson(parts: ChatParts): boolean {
  const { earlier, lines, isSending } = parts.thread.state.get();
  // Only the newest event counts; without one there is no lesson to follow.
  const newest = parts.flow.state.get().events.at(-1);
  if (!newest || isSending || parts.engine.state.get().status === "thinking") return false;
  // The event may follow a line of an earlier conversation or the last line of this one. With
  // lines a, b and c in this conversation, an event after c passes and one after b does not.
  const isAtEnd = lines.length === 0 || [...earlier, lines.at(-1)].some((line) => line?.id === newest.after);
  return isAtEnd && !isCreditLow(parts) && !hasCardsTask(parts) && !isRestricted(parts) && !hasOwnTask(parts);
}

/** Its line is no longer shown. */
export function isStray(after: string | null, lines: readonly { id: string }[]): boolean {
  // Null stands for the place above the first line, which cannot disappear. With lines a and c, a
  // row after b is stray.
  return after !== null && !lines.some(({ id }) => id === after);
}

function isCreditLow({ wyla }: ChatParts): boolean {
  const { usageBudget, points } = wyla.get();
  const balance = pointsLeft(wyla.get());
  // A usage budget takes precedence over points. An unknown balance is not treated as low, so it
  // does not hold the offer back.
  return usageBudget ? isNearlyUsedUp(usageBudget) : balance !== null && isLowPoints(balance, points);
}

function isFree(parts: ChatParts): boolean {
  const { active, sending } = parts.engine.state.get();
  if (active || sending || parts.thread.state.get().isSending) return false;
  if (parts.composer.get().writing || hasOwnTask(parts) || activeChoiceOf(parts)) return false;
  // Null in an empty thread, where it matches events that stand above the first line.
  const last = parts.thread.lastLine();
  return !parts.flow.state.get().events.some(({ after }) => after === last);
}

function hasCardsTask({ flow }: ChatParts): boolean {
  const { task, busy } = flow.state.get();
  return task !== null || busy !== null;
}

function hasCardAtEnd({ engine, thread }: ChatParts): boolean {
  const { links, quizzes } = engine.state.get();
  // Skips the pending line, so the cards are compared with the last stored row.
  const last = thread.lastLine();
  return links.some(({ at }) => at === last) || quizzes.some(({ at }) => at === last);
}
