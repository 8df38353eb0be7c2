import type { ProtectionTimerSnapshot } from "@/protection/model/protectionSession";
import {
  createDefaultFocusProtectionSettings,
  type FocusProtectionConfiguration,
  type FocusProtectionSettings,
  getEffectiveFocusProtectionConfiguration,
} from "@/protection/model/protectionSettings";
import { DEFAULT_NATIVE_STATUS, isAuthorized, needsRepair } from "./nativeProtection";
import type { InstalledProtectionApp, NativeFocusProtectionStatus } from "./protectionModule";

export interface HeldProtection {
  isReady: boolean;
  settings: FocusProtectionSettings;
  effectiveConfiguration: FocusProtectionConfiguration;
  /** False after a failed read: the defaults then stand in, and are neither changed, written nor sent. */
  areSettingsRead: boolean;
  hasPersistenceError: boolean;
  nativeStatus: NativeFocusProtectionStatus;
  installedApps: readonly InstalledProtectionApp[];
  isInstalledAppsLoading: boolean;
  installedAppsLoadFailed: boolean;
  /** The module has confirmed it. */
  isSessionProtectionActive: boolean;
  /** What last asked for the protection that is on. */
  sessionProtectionSnapshot: ProtectionTimerSnapshot | null;
  /** The module ended the session by itself, as when a pause outlasts the round's end. */
  hasSessionProtectionStopped: boolean;
  isCommitmentDiscoveryVisible: boolean;
  hasConfigurationFailed: boolean;
  hasSessionFailed: boolean;
  hasAllowanceFailed: boolean;
}

export interface ProtectionState extends HeldProtection {
  /** Whatever would weaken the protection is refused. */
  isCommitmentLocked: boolean;
  isProtectionTemporarilyPaused: boolean;
  hasNativeProtectionError: boolean;
}

/** The state as the store's parts share it. */
export interface ProtectionCell {
  get(): ProtectionState;
  change(fields: Partial<HeldProtection>): void;
}

export function withSettings(settings: FocusProtectionSettings) {
  return { settings, effectiveConfiguration: getEffectiveFocusProtectionConfiguration(settings) };
}

export function createProtectionState(): ProtectionState {
  return {
    isReady: false,
    ...withSettings(createDefaultFocusProtectionSettings()),
    areSettingsRead: false,
    hasPersistenceError: false,
    nativeStatus: DEFAULT_NATIVE_STATUS,
    installedApps: [],
    isInstalledAppsLoading: false,
    installedAppsLoadFailed: false,
    isSessionProtectionActive: false,
    sessionProtectionSnapshot: null,
    hasSessionProtectionStopped: false,
    isCommitmentDiscoveryVisible: false,
    hasConfigurationFailed: false,
    hasSessionFailed: false,
    hasAllowanceFailed: false,
    isCommitmentLocked: false,
    isProtectionTemporarilyPaused: false,
    hasNativeProtectionError: false,
  };
}

export function deriveProtectionState(held: HeldProtection, now: number) {
  const { nativeStatus: status } = held;
  const isCommitmentLocked = held.isSessionProtectionActive && held.settings.commitmentModeEnabled;
  return {
    isCommitmentLocked,
    isProtectionTemporarilyPaused:
      !isCommitmentLocked && isAuthorized(status) && (status.temporaryAllowanceEndsAt ?? 0) > now,
    hasNativeProtectionError:
      held.hasConfigurationFailed || held.hasSessionFailed || held.hasAllowanceFailed || needsRepair(status),
  };
}
