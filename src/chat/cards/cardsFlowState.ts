import type { CardDraft } from "@/cards/content/types";
import type { CardsEvent } from "./cardsEvents";
import type { CardsTask } from "./cardsTask";

export const CARDS_PREVIEW_LIMIT = 3;

export type PreviewCard = Pick<CardDraft, "front" | "back" | "kind">;

export type SavedCardsState =
  | { status: "saving" | "failed" }
  | {
      status: "saved";
      added: number;
      deckId: string | null;
      ids: readonly string[];
      /** The drafts are gone, and the preview still shows them. */
      cards: readonly PreviewCard[];
    };

export interface CardsFlowState {
  task: CardsTask | null;
  /** The cards mode is showing. */
  active: boolean;
  busy: "picking" | "working" | null;
  working: boolean;
  /** Oldest first. */
  events: readonly CardsEvent[];
  /** By the event's id. */
  saved: Readonly<Partial<Record<string, SavedCardsState>>>;
}

export const NO_CARDS_FLOW: CardsFlowState = {
  task: null,
  active: false,
  busy: null,
  working: false,
  events: [],
  saved: {},
};
