import type { ComponentProps, ComponentType } from "react";
import { AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import type { ControlTile } from "@/core/kit/ControlTile";
import { appStrings } from "@/core/texts/appStrings";
import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

// Blocking of apps is not built yet: this module gives the shell and the home screen what it asks of it.

export const FocusProtectionProvider = AbsentProvider;

const protection = { isReady: true };

export function useFocusProtection() {
  return protection;
}

export function FocusProtectionScreen(_props: { onStartFocus?: () => void }) {
  return <AbsentScreen title={appStrings.common.protectionTitle} />;
}

export function FocusProtectionAppsScreen() {
  return <AbsentScreen title={appStrings.common.protectionTitle} />;
}

export function FocusProtectionScheduleScreen() {
  return <AbsentScreen title={appStrings.common.protectionTitle} />;
}

/** The running timer, as the blocking of apps follows it. */
export interface ProtectedTimer {
  ready: boolean;
  phase: TimerPhase;
  status: TimerStatus;
  endsAt: number | null;
}

export function syncTimerProtection(_timer: ProtectedTimer): void {}
export function noteProtectedFocusRoundCompleted(): void {}

/** Its row in a control sheet; null while it is not there. */
export function useFocusProtectionTile(_leave: () => void): ComponentProps<typeof ControlTile> | null {
  return null;
}

/** Beside the phase, over the time: whether apps are blocked. Null while it is not there. */
export const FocusProtectionDialSegment: ComponentType<{ onDarkSurface: boolean }> | null = null;

/** Whether the settings lead to it. */
export const hasFocusProtection: boolean = false;
