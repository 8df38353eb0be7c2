/*
 * Holds two pure rules for a timer session: whether apps ought to be blocked now, and which
 * indicator describes what the blocking really does. The second takes the expectation as an input
 * and does not work it out itself.
 */
import type { ProtectionTimerSnapshot } from "@/protection/model/protectionSession";
import { type FocusProtectionConfiguration, protectsFocus } from "@/protection/model/protectionSettings";
import type { TimerStatus } from "@/timer/engine/timerState";

export type SessionProtectionIndicator =
  | "temporaryPause"
  | "unconfirmed"
  | "active"
  | "paused"
  | "stopped"
  | "unavailable"
  | null;

export function isSessionProtectionExpected(
  configuration: FocusProtectionConfiguration,
  { status, phase, cycleInProgress }: Omit<ProtectionTimerSnapshot, "endsAt">,
): boolean {
  // The break setting counts only together with commitment mode and a cycle in progress.
  const blocksBreaks =
    cycleInProgress && configuration.commitmentModeEnabled && configuration.blockDuringBreaks;
  return protectsFocus(configuration) && status !== "idle" && (phase === "focus" || blocksBreaks);
}

interface Input {
  authorizationStatus: string;
  hasNativeError: boolean;
  hasStopped: boolean;
  isActive: boolean;
  isExpected: boolean;
  isReady: boolean;
  platformAvailable: boolean;
  isTemporarilyPaused?: boolean;
  timerStatus: TimerStatus;
}

export function getSessionProtectionIndicator(input: Input): SessionProtectionIndicator {
  if (!input.isReady || !input.platformAvailable || input.timerStatus === "idle") return null;
  const isSound = input.authorizationStatus === "authorized" && !input.hasNativeError;
  if (input.isTemporarilyPaused && isSound) return "temporaryPause";
  // Blocking that runs is reported even if it was not expected. Without authorization or with a
  // native error it is unconfirmed, whether the timer runs or is paused.
  if (input.isActive) return !isSound ? "unconfirmed" : input.timerStatus === "paused" ? "paused" : "active";
  if (!input.isExpected) return null;
  if (input.hasStopped) return "stopped";
  // Expected blocking that is not active yet shows nothing while all is sound.
  return isSound ? null : "unavailable";
}
