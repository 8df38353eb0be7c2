import type { WylaPageRequest } from "@/companion/help/explainInChat";
import type { WylaAura } from "@/companion/portrait/aura";
import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

/** The focus round as the service hears of it. A page may add fields of its own. */
export interface RoundContext {
  intention: string;
  phase: TimerPhase;
  status: TimerStatus;
  /** In seconds. */
  elapsed: number;
  remaining: number | null;
  round: number;
  tone: string;
  /** The user has muted his recorded voice. */
  recordedMuted?: boolean;
}

export const emptyRound: RoundContext = {
  intention: "",
  phase: "focus",
  status: "idle",
  elapsed: 0,
  remaining: null,
  round: 0,
  tone: "calm",
};

/** What the chat may ask of the companion by the pot. */
export interface FocusCompanionControls {
  /** Speaks a word of encouragement, and answers its written form. */
  encourage?(): string | null;
  speaking: boolean;
  stop(): void;
  /** He also speaks unasked. */
  automatic: boolean;
  muted: boolean;
  setMuted(muted: boolean): void;
}

export interface ChatShareState {
  /** The chat's panel lies over the screen. */
  visible: boolean;
  /** A call is in progress. */
  active: boolean;
  /** A touch on him during focus opens the conversation. */
  focusTouch: boolean;
  /** The conversation is open over the focus screen. */
  engaged: boolean;
  speaking: boolean;
  thinking: boolean;
  troubled: boolean;
  aura: WylaAura;
  /** Grows by one with each command that went well. */
  delight: number;
}

export interface ChatShareOperations {
  open(): void;
  /** Also ends a call. */
  close(): void;
  /** Opens the chat about the page that the user is on. */
  openPage(request: WylaPageRequest): void;
  request(kind: "open" | "voice"): void;
  /** Shows the wallet, as to someone who lacks so many points. */
  configure(pointsNeeded?: number): void;
  showMemory(): void;
  interrupt(): void;
  setFocusSurface(on: boolean, resume?: () => void): void;
  setFocusCompanion(controls: FocusCompanionControls | null): void;
  /** A new scope, such as another session, begins a new conversation. */
  setConversationScope(scope: string | null): void;
  publishRound(round: RoundContext): void;
}

/** The part of `useSmartWyla` that the chat's provider fills. */
export type ChatShare = ChatShareState & ChatShareOperations;

function nothing() {}

export const NO_CHAT: ChatShare = {
  visible: false,
  active: false,
  focusTouch: false,
  engaged: false,
  speaking: false,
  thinking: false,
  troubled: false,
  aura: "off",
  delight: 0,
  open: nothing,
  close: nothing,
  openPage: nothing,
  request: nothing,
  configure: nothing,
  showMemory: nothing,
  interrupt: nothing,
  setFocusSurface: nothing,
  setFocusCompanion: nothing,
  setConversationScope: nothing,
  publishRound: nothing,
};
