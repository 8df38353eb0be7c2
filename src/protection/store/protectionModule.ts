/** The app's own native module "FocusProtection", which does the blocking. */
export interface FocusProtectionModule {
  getStatusAsync(): Promise<NativeFocusProtectionStatus>;
  getPermissionEnvironmentAsync?(): Promise<AndroidPermissionEnvironment>;
  getInstalledAppsAsync(): Promise<InstalledProtectionApp[]>;
  /** Answers the resulting authorization status. */
  requestAuthorizationAsync(): Promise<string>;
  /** Answers whether the system's page opened. */
  openAuthorizationSettingsAsync(): Promise<boolean>;
  /** From then on the module keeps to the schedules by itself. */
  syncConfigurationAsync(configuration: NativeProtectionConfiguration): Promise<boolean>;
  setSessionAsync(session: NativeProtectionSession): Promise<boolean>;
  /** Only the module starts an allowance. */
  endTemporaryAllowanceAsync?(): Promise<boolean>;
  /** Forgets a deleted list. */
  deleteSelectionAsync(listId: string): Promise<unknown>;
  addListener?(event: "onRuntimeChanged", listener: () => void): { remove(): void };
}

export interface NativeFocusProtectionStatus {
  /** "authorized", "denied" or "unavailable"; any other counts as not authorized. */
  authorizationStatus: string;
  platformAvailable: boolean;
  serviceEnabled: boolean;
  serviceConnected?: boolean;
  /** The block screen could not be shown. */
  enforcementError?: boolean;
  /** Absent when the module doesn't tell. */
  sessionActive?: boolean;
  sessionEndsAt?: number | null;
  sessionCommitmentMode?: boolean;
  temporaryAllowanceEndsAt?: number | null;
}

export interface NativeProtectionConfiguration {
  activeListId: string;
  lists: { id: string; packageNames: readonly string[] }[];
  schedules: {
    endMinute: number;
    id: string;
    listId: string;
    startMinute: number;
    weekdays: readonly number[];
  }[];
}

export interface NativeProtectionSession {
  active: boolean;
  commitmentMode: boolean;
  /** The module ends the session then; without an end it lasts until the next call. */
  endsAt: number | null;
  listId: string;
}

export interface InstalledProtectionApp {
  packageName: string;
  label: string;
  /** A data address. */
  iconBase64?: string;
}

export interface AndroidPermissionEnvironment {
  manufacturer: string;
  systemLocale: string;
  sdkVersion: number;
}
