/*
 * Merges the home control's state with the session's indicator into one dial state, and maps that
 * to what a press does. After loading and hidden the indicator is asked first, because it tells
 * how the current session really stands.
 */
import type { FocusProtectionHomeControlState } from "@/protection/control/homeControlState";
import type { SessionProtectionIndicator } from "@/protection/control/sessionIndicator";
import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

/**
 * Both types below are derived from this table, so a new state starts with a line here.
 */
const ACTIONS = {
  loading: "none",
  hidden: "none",
  working: "details",
  temporaryPause: "openSettings",
  stopped: "openSettings",
  failed: "openSettings",
  permission: "permission",
  invite: "setUp",
  armed: "editList",
  resting: "openSettings",
} as const;

export type DialProtectionState = keyof typeof ACTIONS;
export type DialProtectionAction = (typeof ACTIONS)[DialProtectionState] | "turnOn";

interface Input {
  controlState: FocusProtectionHomeControlState;
  indicator: SessionProtectionIndicator;
  isTemporarilyPaused: boolean;
  phase: TimerPhase;
  timerStatus: TimerStatus;
}

export function getDialProtectionState(input: Input): DialProtectionState {
  const { controlState, indicator, isTemporarilyPaused } = input;
  if (controlState === "loading" || controlState === "hidden") return controlState;
  if (indicator === "active" || indicator === "paused") return "working";
  if (indicator === "temporaryPause" || indicator === "stopped") return indicator;
  // Only unconfirmed and unavailable are left here; both read as failed unless permission is what
  // is missing.
  if (indicator) return controlState === "permission" ? "permission" : "failed";
  if (controlState === "setup" || controlState === "disabled") return "invite";
  if (controlState === "permission") return "permission";
  // From here on there is no indicator, and the control is active or ready.
  if (isTemporarilyPaused) return "temporaryPause";
  if (controlState === "active") return "working";
  // An idle timer is armed whatever its phase, while a break under way is resting.
  return input.phase === "focus" || input.timerStatus === "idle" ? "armed" : "resting";
}

export function getDialProtectionAction(input: {
  hasConfiguredSessionList: boolean;
  state: DialProtectionState;
}): DialProtectionAction {
  // Depends on the list as well as the state, so turnOn has no place in the table.
  return input.state === "invite" && input.hasConfiguredSessionList ? "turnOn" : ACTIONS[input.state];
}
