import type { Card } from "@/cards/content/types";
import type { QuickTestService } from "@/cards/selftests/quickTestClient";
import type { Cards } from "@/cards/store/cards";
import type {
  CardsAssistIssue,
  CardsAssistReply,
  CardsAssistRequest,
  PendingGeneration,
  PickedPdf,
  WylaCardOperations,
  WylaGate,
} from "./cardHelp";

// The companion's help with cards is not built yet: this module gives the card screens what they ask of it.

/** While he is not, no button or menu entry leads to him. */
export function isCompanionAvailable(): boolean {
  return false;
}

function absent(): Promise<never> {
  return Promise.reject(new Error("unavailable"));
}

function nothing() {}

const openGate: WylaGate = {
  gate: (_cost, action) => action({ useExtra: false }),
  refused: nothing,
  access: () => ({ useExtra: false }),
  know: nothing,
  applyUsage: nothing,
  points: { text: 1, cardsText: 1, cardsPdf: 1, videoShort: 1, videoLong: 1, recite: 2 },
  priced: false,
  usageBudget: null,
  checking: false,
  covering: false,
  dialog: null,
};

/** It has nothing to ask: whatever it lets through ends as "unavailable". */
export function useWylaGate(): WylaGate {
  return openGate;
}

export const requestCardsAssist: (body: CardsAssistRequest) => Promise<CardsAssistReply> = absent;
export const waitForCardsAssist: (requestId: string) => Promise<CardsAssistReply> = absent;
export const cardsAssistIssue = (_error: unknown): CardsAssistIssue => "unavailable";
export const cardsAssistNeededPoints = (_error: unknown): number | null => null;
export const cardsQuestionsAvailable = async () => false;
export const cardsMistakesAvailable = async () => false;
export const cardsVideoAvailable = async () => false;
export const cardsImagesMax = async () => 1;

export const quickTestService: QuickTestService = {
  origin: "",
  ensureIdentity: absent,
  walletAccessAllowed: absent,
  wylaHeaders: () => ({}),
};

export const captureStudyImage: (limit: number) => Promise<string | null> = absent;
export const pickStudyImages: (count: number, limit: number) => Promise<string[]> = absent;
export const pickPdf: () => Promise<PickedPdf | null> = absent;
export const extractPages: (document: unknown, first: number, last: number) => Promise<string> = absent;

export const readPendingGeneration = async (): Promise<PendingGeneration | null> => null;
export const savePendingGeneration: (record: PendingGeneration) => Promise<void> = absent;
export const clearPendingGeneration = async (_requestId: string) => nothing();

const noOperations: WylaCardOperations = {
  explain: absent,
  addGenerated: absent,
  approve: absent,
  discard: absent,
  editDraft: absent,
  setDraftsChapter: absent,
  applySuggestion: absent,
  dismissSuggestion: absent,
};

export function wylaCardOperations(_getCards: () => Cards): WylaCardOperations {
  return noOperations;
}

export const startRecitation: (cards: readonly Pick<Card, "id" | "kind" | "front" | "back">[]) => void =
  nothing;
export const stopRecitation: () => void = nothing;

export function WylaReportAction(_props: { answer: string; source: "cards" | "recitation" }) {
  return null;
}
