import type { ReactNode } from "react";
import type { CardContentInput } from "@/cards/content/cardContent";
import type { CardDraft, CardSuggestion } from "@/cards/content/types";
import type { ApprovedCard } from "@/cards/drafts/draftBatches";
import type { GeneratedBatch } from "@/cards/drafts/generatedBatches";
import { asInteger, type Fields } from "@/core/parse";
import type { cardsStrings } from "@/core/texts/cardsStrings";

/** What the card screens and the companion's help agree on. */
export const MAX_RECITATION_CARDS = 10;
/** Recitation is priced by so many cards. */
export const RECITE_BLOCK = 5;
/** Characters of a photographed page as a data URL. */
export const CARD_PAGE_LIMIT = 700_000;
export const MAX_PDF_PAGES_PER_REQUEST = 10;
export const SOURCE_TEXT_LIMIT = 12_000;
export const GENERATION_NOTE_LIMIT = 300;

export interface WylaAccess {
  /** The user has agreed today to draw on the extra allowance. */
  useExtra: boolean;
}

type GatedAction = (access: WylaAccess) => void;

/** Asks for consent and checks the allowance; it may run the action later, or never. */
export interface WylaGate {
  gate(cost: number, action: GatedAction, purpose: string): void;
  /** The service refused for lack of balance. */
  refused(cost: number, action: GatedAction, access: WylaAccess): void;
  access(): WylaAccess;
  know(): void;
  applyUsage(reply: object): void;
  points: Record<"text" | "cardsText" | "cardsPdf" | "videoShort" | "videoLong" | "recite", number>;
  priced: boolean;
  usageBudget: object | null;
  checking: boolean;
  /** Its own view lies over the screen. */
  covering: boolean;
  dialog: ReactNode;
}

export interface CardsAssistRequest extends Fields {
  requestId: string;
  mode: "drafts" | "mistake" | "explain" | "refine" | "similar" | "grade";
}

export interface CardsAssistReply {
  result?: unknown;
  charged?: boolean;
}

export type CardsAssistIssue = keyof typeof cardsStrings.generate.issues;

export type GenerationOrigin = { kind: "pdf"; label: string } | { kind: "youtube"; videoId: string };

/** The one request for cards whose answer may still come. */
export interface PendingGeneration {
  requestId: string;
  createdAt: number;
  deckId: string | null;
  chapterId: string | null;
  replaces: { cardId: string; version: number } | null;
  origin: GenerationOrigin | null;
  mistake?: true;
}

export class PendingGenerationConflictError extends Error {
  override name = "PendingGenerationConflictError";
  constructor(readonly pending: PendingGeneration) {
    super("pending_generation");
  }
}

export interface PickedPdf {
  name: string;
  pageCount: number;
  document: unknown;
}

export class PdfPagesError extends Error {
  override name = "PdfPagesError";
  constructor(readonly code: keyof typeof cardsStrings.generate.pdfErrors) {
    super(code);
  }
}

/** Each reloads the cards after it has written. */
export interface WylaCardOperations {
  explain(operationId: string, cardId: string, text: string): Promise<void>;
  addGenerated(
    requestId: string,
    batches: readonly GeneratedBatch[],
    target: Pick<PendingGeneration, "deckId" | "chapterId" | "replaces"> & { newDeckTitle: string },
    origin: GenerationOrigin | null,
  ): Promise<number>;
  approve(
    draftIds: readonly string[],
  ): Promise<{ added: number; kept: string[]; approvedCards: ApprovedCard[] }>;
  discard(draftIds: readonly string[]): Promise<void>;
  editDraft(draft: CardDraft, content: CardContentInput): Promise<void>;
  setDraftsChapter(draftIds: readonly string[], chapterId: string | null): Promise<void>;
  applySuggestion(suggestion: CardSuggestion): Promise<void>;
  dismissSuggestion(suggestionId: string): Promise<void>;
}

/** The part of a request that says so. */
export function extraUse({ useExtra }: WylaAccess): { useExtra?: true } {
  return useExtra ? { useExtra } : {};
}

export function validPageRange(first: number, last: number, pageCount: number): boolean {
  const isWithin = asInteger(first, 1) !== null && asInteger(last, first, pageCount) !== null;
  return isWithin && last - first < MAX_PDF_PAGES_PER_REQUEST;
}
