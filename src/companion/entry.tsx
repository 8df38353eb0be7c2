import type { ComponentProps, ComponentType, PropsWithChildren, Ref } from "react";
import type { WylaPageRequest } from "./help/explainInChat";
import { AbsentPart, AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import type { ControlTile } from "@/core/kit/ControlTile";
import { appStrings } from "@/core/texts/appStrings";
import type { ShownNotification } from "@/platform/notifications";
import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

// The companion is not built yet: this module gives the shell and the home screen what it asks of it.

export const SmartWylaProvider = AbsentProvider;
export const WylaCommandBridge = AbsentPart;
export const WylaAccountBridge = AbsentPart;

export interface WylaHelpVisuals {
  Floating: ComponentType;
  Portrait: ComponentType;
}

export interface WylaVoiceControls {
  muted: boolean;
  ready: boolean;
  automaticReady: boolean;
  active: boolean;
  speaking: boolean;
  pending: boolean;
  lowVolume: boolean;
  failed: boolean;
  saveFailed: boolean;
  guidedPlaying: boolean;
  screenReader: boolean;
  play: () => void;
  toggle: () => void;
  toggleMuted: () => void;
  stop: () => void;
}

export interface WylaHelpStore {
  setVoice(voice: WylaVoiceControls | null): void;
  /** `owner` is whoever began what plays now. */
  get(): { voice: WylaVoiceControls | null; owner: symbol | null };
  subscribe(listener: () => void): () => void;
  play(
    owner: symbol,
    clip: { source: number; duration: number },
    automatic: boolean,
    feedback: boolean,
  ): boolean;
  stop(owner: symbol): void;
}

export function WylaHelpProvider({ children }: PropsWithChildren<{ visuals: WylaHelpVisuals }>) {
  return children;
}

/** None while there is no help to give. */
export function useWylaHelpStore(): WylaHelpStore | null {
  return null;
}

function nothing() {}

const silentVoice: WylaVoiceControls = {
  muted: true,
  ready: false,
  automaticReady: false,
  active: false,
  speaking: false,
  pending: false,
  lowVolume: false,
  failed: false,
  saveFailed: false,
  guidedPlaying: false,
  screenReader: false,
  play: nothing,
  toggle: nothing,
  toggleMuted: nothing,
  stop: nothing,
};

export function useCompanionVoice(_enabled: boolean): WylaVoiceControls {
  return silentVoice;
}

export const WylaPageHost = AbsentPart;
export const ReadinessCompanion = AbsentPart;
export const CompanionPortrait = AbsentPart;

export function WylaHelp(_props: { topic?: string; active?: boolean }) {
  return null;
}

export function isWylaCardsReadyNotification({ content }: ShownNotification): boolean {
  return content.data.scope === "wyla-job-v1" && content.data.kind === "cards-ready";
}

export function WylaUsageScreen() {
  return <AbsentScreen title={appStrings.common.companionName} />;
}

export function WylaWalletScreen() {
  return <AbsentScreen title={appStrings.common.companionName} />;
}

/** The companion beside the timer. */
export interface FocusCompanionHandle {
  /** May speak a word first; then the callback starts the round. */
  requestStart(start: () => void): void;
  /** The user is about to leave a running round. */
  rescue(isEnding?: boolean): void;
  completed(cycleSeed: number | null, round: number, final: boolean, inForeground: boolean): void;
  abandon(): void;
}

export function FocusCompanion(_props: { ref: Ref<FocusCompanionHandle>; floor: number | null }) {
  return null;
}

/** Its row in a control sheet; null while it is not there. */
export function useSmartWylaTile(_leave: () => void): ComponentProps<typeof ControlTile> | null {
  return null;
}

/** The timer as the companion's commands see it. */
export interface WylaTimerSurface {
  ready: boolean;
  status: TimerStatus;
  phase: TimerPhase;
  round: number;
  intention: string;
  minutes: number;
  endsAt: number | null;
  intentionChange(text: string): void;
  toggle(): void;
  end(): void;
  extend(seconds: number): boolean;
}

export function useWylaTimerCommands(_surface: WylaTimerSurface): void {}

// What the settings read of him. They show his tones and switches once there is a help store.

/** Whether what's new may announce it. */
export const hasMistakeCorrector: boolean = false;

export const wylaFocusTones = ["calm", "spiritual", "direct"] as const;
export type WylaFocusTone = (typeof wylaFocusTones)[number];

const unavailable = (): Promise<void> => Promise.reject(new Error("The companion is unavailable"));

const noChat = {
  enabled: false,
  active: false,
  /** A panel of his is open. */
  visible: false,
  /** A touch on him during focus opens the conversation. */
  focusTouch: false,
  open: nothing,
  showMemory: nothing,
  openPage(_request: WylaPageRequest) {},
  request(_kind: "open") {},
};

export function useSmartWyla() {
  return noChat;
}

export function useWylaFailure(): { description: string | null; copy(): Promise<void> } {
  return { description: null, copy: unavailable };
}

export function useWylaFocusCompanionSetting(): {
  available: boolean;
  ready: boolean;
  failed: boolean;
  tone: WylaFocusTone;
  setTone(tone: WylaFocusTone): void;
  retry(): void;
} {
  return { available: false, ready: false, failed: false, tone: "calm", setTone: nothing, retry: nothing };
}

export function useWylaFocusTonePreview(): {
  playing: WylaFocusTone | null;
  written: WylaFocusTone | null;
  writtenText: string;
  muted: boolean;
  toggle(tone: WylaFocusTone): void;
} {
  return { playing: null, written: null, writtenText: "", muted: true, toggle: nothing };
}

export function useWylaVoiceSetting() {
  return { muted: true, ready: false, failed: false, toggle: nothing };
}

interface WylaHelpPreferences {
  showInPages: boolean;
}

export function useWylaHelpPreferences(): {
  preferences: WylaHelpPreferences;
  ready: boolean;
  update(change: (preferences: WylaHelpPreferences) => WylaHelpPreferences): Promise<void>;
} {
  return { preferences: { showInPages: false }, ready: false, update: unavailable };
}
