import type { Card } from "@/cards/content/types";
import { createListeners } from "@/core/state/listeners";

export const MAX_RECITATION_CARDS = 10;

/** Tells the talk with the companion which cards are being recited, and holds the grades that he suggests. */
export interface RecitationSession {
  cards: readonly Pick<Card, "id" | "kind" | "front" | "back">[];
  suggested: ReadonlyMap<string, 1 | 2 | 3>;
}

const listeners = createListeners();
let session: RecitationSession | null = null;

function show(next: RecitationSession | null): void {
  session = next;
  listeners.notify();
}

export const getRecitation = () => session;
export const subscribeRecitation = listeners.add;
export const stopRecitation = () => show(null);

export function startRecitation(cards: RecitationSession["cards"]): void {
  show({
    cards: cards.map(({ id, kind, front, back }) => ({ id, kind, front, back })),
    suggested: new Map(),
  });
}

/** False for a card that is not being recited. */
export function suggestRecitationGrade(cardId: string, grade: 1 | 2 | 3): boolean {
  if (!session?.cards.some(({ id }) => id === cardId)) return false;
  show({ ...session, suggested: new Map(session.suggested).set(cardId, grade) });
  return true;
}
