import type { ComponentType, PropsWithChildren } from "react";
import { AbsentPart, AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";
import type { ShownNotification } from "@/platform/notifications";

// The companion is not built yet: this module gives the shell what it asks of it.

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

export function WylaHelp(_props: { topic: string }) {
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
