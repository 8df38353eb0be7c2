import type { CardsFlow } from "@/chat/cards/cardsFlow";
import type { ChatEngine } from "@/chat/engine/chatEngine";
import type { TranscriptItem } from "@/chat/engine/transcript";
import { createThread } from "@/chat/thread/createThread";
import { createThreadScroll } from "@/chat/thread/threadScroll";
import type { SmartWyla } from "@/companion/store/smartWyla";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import type { SpeechSessionState, VoiceError } from "@/intentions/speech/intentionSpeechSession";

export interface ComposerState {
  text: string;
  pictures: readonly string[];
  /** The starter whose question the text answers. */
  taskKey: string | null;
  /** The text is a thought to keep, not a message. */
  parking: boolean;
  isParkInFlight: boolean;
  attachRowsOpen: boolean;
  writtenAnswers: boolean;
  /** The user has turned to the field, so nothing else is offered. */
  writing: boolean;
  focused: boolean;
  /** The field takes the focus as soon as it is drawn. */
  wantsFocus: boolean;
  /** Grows with every edit and choice: a late failure tells by it whether the user has moved on. */
  changes: number;
  dictation: SpeechSessionState["phase"];
  dictationProblem: VoiceError | "settingsFailed" | null;
  /** Each change ends a dictation. */
  dictationRun: number;
}

export interface SheetState {
  cardsEnabled: boolean;
  /** `sends`: the composer is sent once the user has agreed. */
  consentRequest: { kind: "text" | "voice"; sends: boolean } | null;
  vaultOpen: boolean;
  summaryShown: boolean;
  previousShown: boolean;
  /** Nothing was asked since the chat was opened. */
  offersOpening: boolean;
  /** The points that a refused send or call would have cost. */
  shortfall: number | null;
  retry: (() => void) | null;
  notice: string | null;
  parkNote: string | null;
  report: { key: number; answer: string; question?: string } | null;
  heldReply: TranscriptItem | null;
  copiedId: string | null;
  isCopyTold: boolean;
  viewer: { images: readonly string[]; index: number } | null;
}

/** The chat's own state. It outlasts the closing of its sheet. */
export function createChatStores(engine: ChatEngine, wyla: ReadonlySignal<SmartWyla>) {
  const composer = createSignal<ComposerState>({
    text: "",
    pictures: [],
    taskKey: null,
    parking: false,
    isParkInFlight: false,
    attachRowsOpen: false,
    writtenAnswers: false,
    writing: false,
    focused: false,
    wantsFocus: false,
    changes: 0,
    dictation: "ready",
    dictationProblem: null,
    dictationRun: 0,
  });
  const sheet = createSignal<SheetState>({
    cardsEnabled: false,
    consentRequest: null,
    vaultOpen: false,
    summaryShown: false,
    previousShown: false,
    offersOpening: true,
    shortfall: null,
    retry: null,
    notice: null,
    parkNote: null,
    report: null,
    heldReply: null,
    copiedId: null,
    isCopyTold: false,
    viewer: null,
  });
  return { engine, wyla, composer, sheet, thread: createThread(engine.state), scroll: createThreadScroll() };
}

export type ChatParts = ReturnType<typeof createChatStores> & { flow: CardsFlow };
