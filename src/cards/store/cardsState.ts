import type { Card, CardDraft, CardSchedule, CardSuggestion, Deck } from "@/cards/content/types";
import type { StudyState } from "@/cards/scheduling/studyState";

export interface CardsState {
  status: "idle" | "loading" | "ready" | "error";
  decks: readonly Deck[];
  /** Without the cards that have left their pack. */
  cards: readonly Card[];
  schedules: ReadonlyMap<string, CardSchedule>;
  drafts: readonly CardDraft[];
  suggestions: readonly CardSuggestion[];
  study: StudyState;
  /** The day that the two lists below belong to. */
  activityDay: string;
  introducedCardIds: readonly string[];
  reviewedCardIds: readonly string[];
  introducedToday: number;
  /** What today's plan works on: no decks of archived subjects. */
  planDecks: readonly Deck[];
  planStudy: StudyState;
  planPausedNew: ReadonlySet<string>;
}
