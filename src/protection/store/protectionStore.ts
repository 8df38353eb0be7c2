/*
 * Joins the stored settings, the timer's wishes and the module's reports into one signal that
 * carries both the state and the operations on it. Changes go through the cell, which works out
 * the derived fields anew each time. A change of settings reaches the state first, then storage
 * and the module, without waiting for either. Until start has finished both first reads, isReady
 * stays false and the timer's snapshots are ignored.
 */
import { onAppReturn } from "@/core/state/onAppReturn";
import { changeFields, createSignal, type ReadonlySignal, type Signal } from "@/core/state/signal";
import { createRecord } from "@/core/storage/record";
import type { KeyValueStore } from "@/platform/keyValue";
import {
  createDefaultFocusProtectionSettings,
  findList,
  type FocusProtectionSettings,
  parseFocusProtectionSettings,
} from "@/protection/model/protectionSettings";
import { createModuleSync } from "./moduleSync";
import { createNativeProtection, isAuthorized } from "./nativeProtection";
import type { AndroidPermissionEnvironment, FocusProtectionModule } from "./protectionModule";
import {
  createProtectionState,
  deriveProtectionState,
  type ProtectionCell,
  type ProtectionState,
  withSettings,
} from "./protectionState";
import { createSettingsOperations } from "./settingsOperations";

export const FOCUS_PROTECTION_STORAGE_KEY = "focus-protection-settings-v1";

export type FocusProtection = ProtectionState &
  ReturnType<typeof createSettingsOperations> &
  ReturnType<typeof createModuleSync>["operations"] & {
    retryPersistence(): Promise<void>;
    loadInstalledApps(): Promise<void>;
    readPermissionEnvironment(): Promise<AndroidPermissionEnvironment | null>;
    /** Asks for the one offer of commitment mode. */
    noteProtectedFocusRoundCompleted(): void;
    dismissCommitmentDiscovery(): void;
  };

export interface ProtectionStore {
  protection: ReadonlySignal<FocusProtection>;
  start(): () => void;
}

export function createProtectionStore(
  module: FocusProtectionModule | null,
  platform: string,
  storage?: KeyValueStore,
): ProtectionStore {
  const record = createRecord({
    key: FOCUS_PROTECTION_STORAGE_KEY,
    empty: createDefaultFocusProtectionSettings,
    parse: parseFocusProtectionSettings,
    storage,
  });
  // The cell refers to protection before it is declared further down. That works because both
  // functions look it up when called, so nothing may call them while the store is still being
  // built.
  const cell: ProtectionCell = {
    get: () => protection.get(),
    // The derived fields are computed from the merged state and the current time, so one that
    // depends on the clock, like a running allowance, goes stale until the next change. The reads
    // planned by moduleSync bring that change about.
    change: (fields) =>
      changeFields<FocusProtection>(protection, {
        ...fields,
        ...deriveProtectionState({ ...protection.get(), ...fields }, Date.now()),
      }),
  };
  const native = createNativeProtection(module, platform);
  const sync = createModuleSync(cell, native);

  async function read() {
    const settings = await record.read().catch(() => null);
    // An earlier try got through, and the user may have changed something since.
    if (cell.get().areSettingsRead) return;
    // After a failed read the null adds no settings, and the defaults stay in place with
    // areSettingsRead false, which makes save refuse.
    cell.change({
      ...(settings && withSettings(settings)),
      areSettingsRead: settings !== null,
      hasPersistenceError: settings === null,
    });
  }

  // Both outcomes are handled, so callers can drop the promise without an unhandled rejection.
  const write = () =>
    record.write(cell.get().settings).then(
      () => cell.change({ hasPersistenceError: false }),
      () => cell.change({ hasPersistenceError: true }),
    );

  function tellModule(concernsSession: boolean) {
    if (isAuthorized(cell.get().nativeStatus)) void sync.sendConfiguration();
    // Does nothing until the timer has sent a first snapshot.
    if (concernsSession) void sync.resendSession();
    // Needed after any change, because switching commitment mode alters isCommitmentLocked, which
    // decides whether the commitment's end is waited for.
    sync.planNextRead();
  }

  function save(change: Partial<FocusProtectionSettings>): boolean {
    const { settings: before, areSettingsRead } = cell.get();
    if (!areSettingsRead) return false;
    const settings = { ...before, ...change };
    // Must come before the next two calls: write and sendConfiguration both take the settings from
    // the cell.
    cell.change(withSettings(settings));
    void write();
    tellModule(differForSession(before, settings));
    return true;
  }

  const protection: Signal<FocusProtection> = createSignal<FocusProtection>({
    ...createProtectionState(),
    ...createSettingsOperations({ cell, save, forgetList: sync.forgetList, platform }),
    ...sync.operations,
    async retryPersistence() {
      // If the settings were read, the failure was in writing, and the current ones are written
      // again. Otherwise they are read first, and the session is sent too, as a snapshot may have
      // been held back.
      if (cell.get().areSettingsRead) return write();
      await read();
      tellModule(true);
    },
    async loadInstalledApps() {
      cell.change({ isInstalledAppsLoading: true, installedAppsLoadFailed: false });
      const installedApps = await native.getInstalledApps();
      // A failed load leaves the earlier list in place and only raises the flag.
      cell.change({
        isInstalledAppsLoading: false,
        ...(installedApps ? { installedApps } : { installedAppsLoadFailed: true }),
      });
    },
    readPermissionEnvironment: native.getPermissionEnvironment,
    noteProtectedFocusRoundCompleted() {
      const { isSessionProtectionActive, hasSessionProtectionStopped, settings } = cell.get();
      // The module may have told of the round's end a moment before the timer does.
      const wasProtected = isSessionProtectionActive || hasSessionProtectionStopped;
      if (wasProtected && !settings.discoveryDismissed && !settings.commitmentModeEnabled)
        cell.change({ isCommitmentDiscoveryVisible: true });
    },
    dismissCommitmentDiscovery: () => cell.change({ isCommitmentDiscoveryVisible: false }),
  });

  return {
    protection,
    start() {
      let isRunning = true;
      // Following begins before the first reads, so an event that arrives during them is not lost.
      const stops = [sync.follow(), onAppReturn(() => void sync.operations.refreshNativeStatus())];
      // Neither read rejects, since failures become null or the default status, so the store
      // becomes ready even when both fail.
      void Promise.all([read(), sync.readFirstStatus()]).then(() => {
        // A store stopped during its first reads must not send anything afterwards.
        if (!isRunning) return;
        // Has to precede later snapshots from the timer, which syncTimerProtection drops while
        // this is false.
        cell.change({ isReady: true });
        tellModule(false);
      });
      return () => {
        isRunning = false;
        stops.forEach((stop) => stop());
      };
    },
  };
}

/**
 * Tells whether the running session must be sent again. A new schedule or an edit to another list
 * gives false, and then only the configuration goes out.
 */
function differForSession(before: FocusProtectionSettings, after: FocusProtectionSettings): boolean {
  const fields = [
    "activeListId",
    "enabledForFocusSessions",
    "commitmentModeEnabled",
    "blockDuringBreaks",
  ] as const;
  const apps = (settings: FocusProtectionSettings) =>
    findList(settings, settings.activeListId)?.androidPackages;
  // The app lists are compared by reference, so a new array counts as a change even with the same
  // packages in it.
  return fields.some((field) => before[field] !== after[field]) || apps(before) !== apps(after);
}
