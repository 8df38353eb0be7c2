export interface CardsToolOptions {
  count?: number;
  /** The lines of the conversation that are the material. */
  dialogueIds?: readonly string[];
}

/** Answers true when it has opened the cards tool. */
export type CardsToolReceiver = (source: string, text?: string, options?: CardsToolOptions) => boolean | void;

let current: CardsToolReceiver | null = null;

/** The chat takes the requests; a later receiver replaces an earlier one. */
export function receiveCardsToolRequest(receiver: CardsToolReceiver): () => void {
  current = receiver;
  return () => {
    if (current === receiver) current = null;
  };
}

export function requestCardsTool(source: string, text?: string, options?: CardsToolOptions): boolean {
  return (options ? current?.(source, text, options) : current?.(source, text)) ?? false;
}
