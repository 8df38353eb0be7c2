/*
 * Models a sitting as an immutable value: a queue of card ids and a place in it. Grading and free
 * practice both move on through pass, and each step returns a new session, or the same one when it
 * does not apply. Grading also writes the history that undoLastGrade reads to take the last step
 * back.
 */
import type { ReviewGrade } from "@/cards/scheduling/fsrs";

/** One sitting over some cards. It knows their order, and nothing of schedules or time. */
export interface ReviewSession {
  /** Nothing is graded in free practice. */
  mode: "today" | "free";
  queue: readonly string[];
  /**
   * Equals the queue's length once the last card is done, and no card is current then.
   */
  position: number;
  /** Forgotten cards, each of which was put at the end of the queue once. */
  returned: readonly string[];
  reviewed: readonly string[];
  history: readonly { cardId: string; grade: ReviewGrade; isReturn: boolean }[];
}

export function startReviewSession(
  ids: readonly string[],
  mode: ReviewSession["mode"] = "today",
): ReviewSession {
  // Duplicates have to go, because isReturnShowing takes a second place in the queue for a return.
  return { mode, queue: [...new Set(ids)], position: 0, returned: [], reviewed: [], history: [] };
}

export function currentCardId({ queue, position }: ReviewSession): string | null {
  return queue[position] ?? null;
}

export function isReturnShowing(session: ReviewSession): boolean {
  const cardId = currentCardId(session);
  return cardId !== null && session.queue.indexOf(cardId) < session.position;
}

export function gradeCurrent(session: ReviewSession, grade: ReviewGrade): ReviewSession {
  const cardId = currentCardId(session);
  if (session.mode !== "today" || cardId === null) return session;
  const isReturn = isReturnShowing(session);
  // A card forgotten again on its return is not appended a second time, so the sitting comes to an
  // end.
  const comesBack = grade === 1 && !isReturn;
  return {
    ...pass(session, cardId, comesBack),
    returned: comesBack ? [...session.returned, cardId] : session.returned,
    history: [...session.history, { cardId, grade, isReturn }],
  };
}

export function advanceFreeReview(session: ReviewSession, again: boolean): ReviewSession {
  const cardId = currentCardId(session);
  return session.mode === "free" && cardId !== null ? pass(session, cardId, again) : session;
}

function pass(session: ReviewSession, cardId: string, comesBack: boolean): ReviewSession {
  const { queue, position, reviewed } = session;
  return {
    ...session,
    queue: comesBack ? [...queue, cardId] : queue,
    position: position + 1,
    reviewed: reviewed.includes(cardId) ? reviewed : [...reviewed, cardId],
  };
}

/**
 * Free practice writes no history, so there the session comes back unchanged.
 */
export function undoLastGrade(session: ReviewSession): ReviewSession {
  const last = session.history.at(-1);
  if (!last) return session;
  // Such a grade had appended the card to both queue and returned, so the last entry of each is
  // dropped.
  const cameBack = last.grade === 1 && !last.isReturn;
  return {
    ...session,
    queue: cameBack ? session.queue.slice(0, -1) : session.queue,
    returned: cameBack ? session.returned.slice(0, -1) : session.returned,
    position: session.position - 1,
    reviewed: last.isReturn ? session.reviewed : session.reviewed.filter((id) => id !== last.cardId),
    history: session.history.slice(0, -1),
  };
}

/** For a card that was deleted while the session was open. */
export function withoutCurrentCard(session: ReviewSession): ReviewSession {
  // Places already passed stay, so position keeps its meaning and now points at the next card.
  // With a, b, c, a at place 3, deleting "a" leaves a, b, c and no return: 3 of 3 done.
  const cardId = currentCardId(session);
  return {
    ...session,
    queue: session.queue.filter((id, place) => place < session.position || id !== cardId),
    returned: session.returned.filter((id) => id !== cardId),
  };
}

/**
 * An empty queue does not count as finished.
 */
export function isSessionFinished({ queue, position }: ReviewSession): boolean {
  return queue.length > 0 && position >= queue.length;
}

/** A card that comes back does not make today's session longer. */
export function sessionProgress({ queue, position, returned }: ReviewSession): {
  done: number;
  total: number;
} {
  // Five cards with two returns fill seven places but count as 5. At place 6, done is held at 5.
  const total = queue.length - returned.length;
  return { done: Math.min(position, total), total };
}

export function hadSuccessfulRecall({ history }: ReviewSession): boolean {
  return history.some(({ grade }) => grade > 1);
}
