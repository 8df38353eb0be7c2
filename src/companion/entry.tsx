import type { ComponentProps } from "react";
import type { WylaPageRequest } from "./help/explainInChat";
import { AbsentPart, AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import type { ControlTile } from "@/core/kit/ControlTile";
import { appStrings } from "@/core/texts/appStrings";
import type { ShownNotification } from "@/platform/notifications";
import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

// The talk with the companion is not built yet: this module gives the others what they ask of it.

export const SmartWylaProvider = AbsentProvider;
export const WylaCommandBridge = AbsentPart;
export const WylaAccountBridge = AbsentPart;

export function isWylaCardsReadyNotification({ content }: ShownNotification): boolean {
  return content.data.scope === "wyla-job-v1" && content.data.kind === "cards-ready";
}

export function WylaUsageScreen() {
  return <AbsentScreen title={appStrings.common.companionName} />;
}

export function WylaWalletScreen() {
  return <AbsentScreen title={appStrings.common.companionName} />;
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

/** Whether what's new may announce it. */
export const hasMistakeCorrector: boolean = false;

function nothing() {}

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
