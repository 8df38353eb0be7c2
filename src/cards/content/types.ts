/** A picture file and how it is shown; the id is the SHA-256 of the JPEG. */
export interface CardImage {
  id: string;
  width: number;
  height: number;
  alt?: string;
  credit?: string;
  /** The picture came with a card pack; the user's own pictures leave it out. */
  pack?: true;
}

/** A recorded pronunciation; the id is the SHA-256 of the file. */
export interface CardAudio {
  id: string;
  format: "mp3" | "m4a";
}

/** Where a generated card came from. */
export type CardSource =
  | { kind: "pdf"; page: number; label: string }
  | { kind: "youtube"; videoId: string; seconds: number };

export type CardKind = "basic" | "cloze";

/** Ties a card to the pack it came with. */
export interface CardPackLink {
  cardId: string;
  chapterId: string;
  free: boolean;
  /** The card has left the pack. */
  retired: boolean;
  /** The card's version when it last matched the pack; another version means that the user edited it. */
  syncedVersion: number;
}

export interface Card {
  id: string;
  deckId: string;
  kind: CardKind;
  front: string;
  back: string;
  hint: string;
  wylaNote: string;
  /** Raised by one with every edit of the content. */
  version: number;
  createdAt: number;
  updatedAt: number;
  source?: CardSource | null;
  pack?: CardPackLink | null;
  chapterId?: string | null;
  frontImage?: CardImage | null;
  backImage?: CardImage | null;
  frontAudio?: CardAudio;
  backAudio?: CardAudio;
}

export interface DeckChapter {
  id: string;
  title: string;
}

export interface PackChapter extends DeckChapter {
  free: boolean;
}

export interface DeckPack {
  id: string;
  revision: string;
  /** The content held the cards of every chapter. */
  complete: boolean;
  chapters: readonly PackChapter[];
}

/** The origins of a deck. */
export const DECK_SOURCES = ["user", "demo", "import", "wyla", "pack"] as const;
export type DeckSource = (typeof DECK_SOURCES)[number];

export interface Deck {
  id: string;
  title: string;
  /** "YYYY-MM-DD" */
  examDate: string | null;
  source: DeckSource;
  sortOrder: number;
  createdAt: number;
  updatedAt: number;
  pack?: DeckPack | null;
  chapters?: readonly DeckChapter[];
}

export type ScheduleState = "new" | "learning" | "review" | "relearning";

export interface CardSchedule {
  cardId: string;
  state: ScheduleState;
  due: number;
  stability: number;
  difficulty: number;
  reps: number;
  lapses: number;
  lastReview: number | null;
}

/** A generated card that waits for the user's approval. */
export interface CardDraft {
  id: string;
  batchId: string;
  batchTitle: string;
  deckId: string | null;
  /** Names the deck to create when there is no target deck. */
  newDeckTitle: string | null;
  chapterId: string | null;
  kind: CardKind;
  front: string;
  back: string;
  hint: string;
  wylaNote: string;
  replacesCardId: string | null;
  baseVersion: number | null;
  operationId: string | null;
  createdAt: number;
  sortOrder: number;
  source: CardSource | null;
}

/** An edit that the companion suggests for a card. */
export interface CardSuggestion {
  id: string;
  cardId: string;
  baseVersion: number;
  kind: CardKind;
  front: string;
  back: string;
  hint: string;
  operationId: string | null;
  createdAt: number;
}

/** Everything that is held in memory while the cards are in use; the reader gives it away. */
export interface CardsData {
  decks: readonly Deck[];
  cards: readonly Card[];
  schedules: Map<string, CardSchedule>;
  drafts: readonly CardDraft[];
  suggestions: readonly CardSuggestion[];
}

/** What was studied in a period, as card ids. */
export interface StudyActivity {
  introducedCardIds: readonly string[];
  reviewedCardIds: readonly string[];
}
