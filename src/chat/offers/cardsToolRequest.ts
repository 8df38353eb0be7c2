import type { CardsSource } from "@/chat/cards/cardsTask";

export interface CardsToolOptions {
  count?: number;
  /** The lines of the conversation that are the material. */
  dialogueIds?: readonly string[];
}

/** Answers true when it has opened the cards tool. Without a source the user chooses one. */
export type CardsToolReceiver = (
  source: CardsSource | undefined,
  text?: string,
  options?: CardsToolOptions,
) => boolean | void;

let current: CardsToolReceiver | null = null;

/** The chat takes the requests; a later receiver replaces an earlier one. */
export function receiveCardsToolRequest(receiver: CardsToolReceiver): () => void {
  current = receiver;
  return () => {
    if (current === receiver) current = null;
  };
}

export function requestCardsTool(
  source: CardsSource | undefined,
  text?: string,
  options?: CardsToolOptions,
): boolean {
  return (options ? current?.(source, text, options) : current?.(source, text)) ?? false;
}
