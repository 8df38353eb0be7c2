import type { Card, CardDraft, CardSchedule, CardSuggestion, Deck } from "@/cards/content/types";
import type { StudyState } from "@/cards/scheduling/studyState";
import type { CardOperations } from "./cardOperations";
import type { ChapterOperations } from "./chapterOperations";
import type { BackupOperations } from "./backupOperations";
import type { CardsSettings, CardsSettingsState } from "./createCardsSettings";
import type { DeckOperations } from "./deckOperations";
import type { GradingOperations } from "./grading";
import type { PackOperations } from "./packOperations";
import type { StudyOperations } from "./studyOperations";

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

export interface LoadOperations {
  /** Reads the cards unless they are there; `status` tells when that failed. */
  load(): Promise<void>;
  reload(): Promise<void>;
}

export type CardsOperations = LoadOperations &
  DeckOperations &
  ChapterOperations &
  CardOperations &
  GradingOperations &
  StudyOperations &
  PackOperations &
  BackupOperations &
  Pick<CardsSettings, "setTabEnabled" | "updateSettings">;

export type Cards = CardsState & CardsOperations & Pick<CardsSettingsState, "settings">;
