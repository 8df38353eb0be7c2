import type { WylaIssue } from "@/chat/failures/wylaFailure";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import type { QuizProgress } from "@/chat/quiz/quizProgress";
import type { ChoiceCard, Quiz, WylaLink } from "@/chat/workflow/chatCards";
import type { WylaPageRequest } from "@/companion/help/explainInChat";
import type { FocusCompanionControls, RoundContext } from "@/companion/store/chatShare";
import type { ReadonlySignal } from "@/core/state/signal";
import type { ParkedThought } from "@/readiness/vault/parkedThoughts";
import type { Transcript } from "./transcript";

export type CallStatus =
  | "idle"
  | "connecting"
  | "reconnecting"
  | "listening"
  | "thinking"
  | "speaking"
  | "ended";

/** What the service says of a call, in each of its answers. */
export interface WylaSession {
  id: string;
  /** The wallet's balance. */
  remaining: number | null;
  used: number;
  ended: boolean;
  reason: string | null;
  /** How long the balance still lasts. */
  secondsLeft?: number;
  working?: boolean;
  /** Unchecked. */
  plans?: readonly unknown[];
  written?: { id: string; text: string };
  /** The answer to a message that was typed into the call. */
  text?: string;
}

/** Each field keeps its identity until it changes. The wallet, consent and usage are `useSmartWyla`'s. */
export interface ChatState {
  panel: "chat" | "wallet" | null;
  walletFromChat: boolean;
  /** The points that were lacking when the wallet was opened. */
  needed: number | null;
  /** The last wish to see the chat; the id grows with each. */
  request: { kind: "open" | "voice"; id: number } | null;
  /** The page that the chat was opened from. */
  page: WylaPageRequest | null;
  memoryVisible: boolean;
  /** A request lost its answer, and nothing else is under way. */
  recoverable: boolean;
  busy: boolean;
  /** A typed request waits for its answer. */
  sending: boolean;
  issue: WylaIssue | null;
  notice: string | null;
  delight: number;
  supportsCommands: boolean;

  /** The stored history, then the call's rows. Long texts are whole for as long as the app runs. */
  transcript: Transcript;
  /** The ids of the rows that belong to an earlier conversation. */
  historyFloor: ReadonlySet<string>;
  summary: Transcript;
  writtenAnswer: string;
  choices: readonly ChoiceCard[];
  /** A card counts as undone however its entries were undone. */
  links: readonly WylaLink[];
  quizzes: readonly Quiz[];
  quizProgress: ReadonlyMap<string, QuizProgress>;
  parked: readonly ParkedThought[];

  call: WylaSession | null;
  /** Also "thinking" while a typed request is out. */
  status: CallStatus;
  active: boolean;
  muted: boolean;
  microphoneOpen: boolean;

  /** The focus screen is in front. */
  focus: boolean;
  /** Null away from the focus screen. */
  focusCompanion: FocusCompanionControls | null;
}

/** What changes several times a second during a call. */
export interface CallLevels {
  inputLevel: number;
  /** Null until he has spoken in this call. */
  outputLevel: number | null;
  /** The milliseconds left for a further question, and their share of the whole; null while he does not wait. */
  followUp: number | null;
  followUpShare: number | null;
}

/** Whatever resolves to a truth value never rejects: a failure becomes the state's `issue`. */
export interface ChatOperations {
  onOpen(): void;
  /** Also ends a call. */
  onClose(): void;
  onConfigure(pointsNeeded?: number): void;
  onRetry(): void;
  onAccept(options: { textOnly?: boolean; muted?: boolean }): Promise<boolean>;
  onSpent(): void;
  /** The user agrees to spend extra credit today. It counts for a send that follows at once. */
  onUseExtra(kind?: "chat" | "cards"): void;

  onSend(
    text: string,
    images?: readonly string[],
    written?: boolean,
    options?: { answering?: string },
  ): Promise<boolean>;
  /** A line of his that travels with the next request only. */
  onGuide(text: string | null): void;
  /** Puts a line of his into the history, so that later requests know of it. */
  onRemember(id: string, text: string): void;
  onExplainPage(topic: string): string | null;
  /** True, or the words for why it was not kept. */
  onPark(text: string): Promise<true | string>;
  onChooseAction(at: string, index: number): Promise<boolean>;
  onChoiceAnswered(at: string, answered: number | "typed" | null): void;
  onOpenLink(link: WylaLink): void;
  onUndoCard(at: string, index: number): Promise<boolean>;
  onAcceptProposal(at: string): Promise<boolean>;
  onDeclineProposal(at: string): Promise<boolean>;
  onQuizProgress(progress: QuizProgress): void;
  onQuizDone(at: string, score: number, total: number): void;
  /** Keeps these rows as the card for revision, or the whole talk. */
  onSave(rows?: Transcript): Promise<boolean>;
  /** Deletes the card for revision, alone or with all that was said. */
  onClear(withTalk: boolean): Promise<boolean>;
  onNewConversation(): void;

  onStart(options?: { muted?: boolean }): Promise<boolean>;
  onEnd(): Promise<void>;
  onInterrupt(): void;
  onMute(): void;
  /** While a picker of the system is open, leaving the app ends no call. */
  onPickerChange(isOpen: boolean): void;
  /** While the user types, silence ends no call. */
  onComposeChange(isComposing: boolean): void;
  /** Ends a call first. Offer it while `focusCompanion.encourage` is there. */
  onEncourage(): string | null;
  onResume(): void;

  onMemory(): void;
  onCloseMemory(): void;
  /** To be awaited before a plan runs, and without one before an undo. */
  beforeExecute(plan?: WylaPlan): Promise<void>;
  /** The user has confirmed or declined a plan; the text is its receipt, or the word for "cancelled". */
  onDecision(plan: WylaPlan, text: string): Promise<void>;
  /** While the question stands, silence ends no call. */
  onConfirmationChange(isShown: boolean): void;
  onRecover(): Promise<boolean>;
  onAbandon(): void;
}

/** One object for the life of the app. Views choose what they draw: `useSignal(engine.state, (chat) => chat.panel)`. */
export interface ChatEngine extends ChatOperations {
  state: ReadonlySignal<ChatState>;
  levels: ReadonlySignal<CallLevels>;
  /** Changes with each tick of the timer. */
  round: ReadonlySignal<RoundContext>;
}
