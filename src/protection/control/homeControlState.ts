/**
 * Reduces the facts about protection to one state for the home control, where the first matching
 * rule wins.
 */
export type FocusProtectionHomeControlState =
  | "loading"
  | "hidden"
  | "active"
  | "setup"
  | "disabled"
  | "permission"
  | "ready";

interface Input {
  authorizationStatus: string;
  enabledForFocusSessions: boolean;
  hasConfiguredSessionList: boolean;
  hasUsableSchedules: boolean;
  isProtectionActive: boolean;
  isReady: boolean;
  platformAvailable: boolean;
}

export function getFocusProtectionHomeControlState(input: Input): FocusProtectionHomeControlState {
  const { enabledForFocusSessions: isEnabled, hasConfiguredSessionList: hasList, hasUsableSchedules } = input;
  if (!input.isReady) return "loading";
  if (!input.platformAvailable) return "hidden";
  // Asked before list and authorization, so blocking that runs is shown as active whatever these
  // say.
  if (input.isProtectionActive) return "active";
  // With no list, sessions off and a usable schedule, neither this rule nor the next matches, and
  // authorization decides.
  if (!hasList && (isEnabled || !hasUsableSchedules)) return "setup";
  if (!isEnabled && !hasUsableSchedules) return "disabled";
  return input.authorizationStatus === "authorized" ? "ready" : "permission";
}
