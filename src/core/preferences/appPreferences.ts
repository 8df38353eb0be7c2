/*
 * Keeps all preferences in one state signal and writes changes to storage through a queue, so the
 * interface never waits for a write. Stored values enter through `load` and `take`; later changes
 * patch the state first and then enqueue the same part. The timer alerts and the focus reminder
 * live in stores of their own but work on this state and queue through `access`. Screens read
 * `preferences`, which joins the current values with the operations and is rebuilt whenever the
 * state changes. Nothing is loaded until `start` is called.
 */
import { createLatest } from "@/core/async/latest";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { isWeekStartDay, type WeekStartDay } from "@/core/time/weeks";
import type { CloudIntentionHistoryScope, ExperiencePreferences } from "./experiencePreferences";
import { createFocusReminderStore } from "./focusReminderStore";
import { createPreferencesPersistenceQueue, persistPreferences } from "./persistenceQueue";
import { createPersistenceRetries } from "./persistenceRetries";
import type { PreferencesBackupData } from "./preferencesBackup";
import type { AppPreferencesServices } from "./preferencesServices";
import {
  INITIAL_PREFERENCES_STATE,
  type PreferencesAccess,
  type PreferencesState,
  toPreferenceValues,
} from "./preferencesState";
import { loadAppPreferences, type StoredAppPreferences } from "./preferencesStorage";
import type { AppThemeMode } from "./themeMode";
import { createTimerAlertPreferences } from "./timerAlertPreferences";
import { clampTo, type VererazuSettings } from "./timerSettings";

/**
 * After this time a retry is offered; the read itself goes on.
 */
const PREFERENCES_LOAD_TIMEOUT_MS = 4_000;

/**
 * Each name is both a field of the settings and a limit known to `clampTo`, so one key serves for
 * both.
 */
type EditableTimerSetting =
  | "focusMinutes"
  | "shortBreakMinutes"
  | "longBreakMinutes"
  | "roundsBeforeLongBreak";

/** Owns the preferences while the app runs. A change holds at once and is written behind it. */
export function createAppPreferences(services: AppPreferencesServices) {
  const state = createSignal<PreferencesState>(INITIAL_PREFERENCES_STATE);
  const patch = (change: Partial<PreferencesState>) => changeFields(state, change);

  const queue = createPreferencesPersistenceQueue({
    persist: persistPreferences,
    // An error stays visible until a write succeeds. After "error", any status other than "saved"
    // keeps the flag true, so it doesn't flicker during retries. `retries` is assigned only below,
    // so the queue must not report a status while it is being created.
    onStatusChange(status) {
      const { hasPreferencesPersistenceError } = state.get();
      patch({
        preferencesPersistenceStatus: status,
        hasPreferencesPersistenceError:
          status === "error" || (hasPreferencesPersistenceError && status !== "saved"),
      });
      retries.follow(status);
    },
  });
  const retries = createPersistenceRetries(() => void queue.retry());

  const access: PreferencesAccess = {
    state,
    patch,
    // The experience preferences are stored as one record, so the whole merged record is queued
    // and not just the change.
    changeExperience(change) {
      const experiencePreferences = { ...state.get().experiencePreferences, ...change };
      patch({ experiencePreferences });
      void queue.enqueue({ experiencePreferences });
    },
    changeFocusReminder(focusReminderPreferences) {
      patch({ focusReminderPreferences });
      void queue.enqueue({ focusReminderPreferences });
    },
  };
  const { changeExperience } = access;
  const alerts = createTimerAlertPreferences(access, services);
  const reminder = createFocusReminderStore(access, services);

  // Each call starts a new attempt and makes the checks handed out earlier answer false.
  const beginAttempt = createLatest();

  // Listens to one read twice: the first listener reports a failure or a timeout, the second takes
  // the values whenever they come. A read that answers after 5 s therefore sets `hasLoadFailed` at
  // 4 s and clears it again in `take`.
  function load() {
    const isCurrent = beginAttempt();
    patch({ hasLoadFailed: false });
    const loading = loadAppPreferences();
    // A slow store still opens the app when it answers after all.
    waitForNativeOperation(loading, { timeoutMs: PREFERENCES_LOAD_TIMEOUT_MS }).then(
      () => undefined,
      () => isCurrent() && patch({ hasLoadFailed: true }),
    );
    // The failure is already reported above; the empty handler keeps this second branch from
    // ending as an unhandled rejection.
    loading.then(
      (stored) => isCurrent() && take(stored),
      () => undefined,
    );
  }

  // Timer settings and theme that were not stored leave the initial values in place, and the "has"
  // flags are raised only for settings that were found.
  function take(stored: StoredAppPreferences) {
    const { vererazuSettings, customVererazuSettings, experiencePreferences, themeMode } = stored;
    patch({
      experiencePreferences,
      focusReminderPreferences: stored.focusReminderPreferences,
      ...(customVererazuSettings && { customVererazuSettings, hasCustomVererazuSettings: true }),
      ...(vererazuSettings && { vererazuSettings, hasSavedVererazuSettings: true }),
      ...(themeMode && { themeMode }),
      hasLoadFailed: false,
      isPreferencesReady: true,
    });
    if (stored.needsExperienceMigration) void queue.enqueue({ experiencePreferences });
    if (customVererazuSettings) void queue.enqueue({ customVererazuSettings });
  }

  // Refused until loading is done, because `take` could otherwise replace the new settings with
  // the stored ones.
  function applyVererazuConfiguration(vererazuSettings: VererazuSettings): boolean {
    if (!state.get().isPreferencesReady) return false;
    // A custom timer is also kept as the user's own, so choosing a preset later replaces only the
    // active settings.
    const part =
      vererazuSettings.modeId === "custom"
        ? { vererazuSettings, customVererazuSettings: vererazuSettings }
        : { vererazuSettings };
    // Once true, `hasCustomVererazuSettings` stays true when a preset is chosen.
    patch({
      ...part,
      hasSavedVererazuSettings: true,
      hasCustomVererazuSettings:
        state.get().hasCustomVererazuSettings || vererazuSettings.modeId === "custom",
    });
    void queue.enqueue(part);
    return true;
  }

  /** Changing a number makes a preset the user's own timer; of the open timer only the break can change. */
  function setVererazuSetting(key: EditableTimerSetting, value: number) {
    const active = state.get().vererazuSettings;
    if (active.timerKind === "open") {
      if (key !== "longBreakMinutes") return;
      // The open timer has its own limits for the break, and `modeId` is left alone so that it
      // stays the same preset.
      const longBreakMinutes = clampTo("quietLongBreakMinutes", value);
      applyVererazuConfiguration({ ...active, longBreakMinutes });
    } else {
      applyVererazuConfiguration({ ...active, [key]: clampTo(key, value), modeId: "custom" });
    }
  }

  // An unchanged or invalid day causes no write.
  function setWeekStartDay(weekStartDay: WeekStartDay) {
    const isOther = weekStartDay !== state.get().experiencePreferences.weekStartDay;
    if (isOther && isWeekStartDay(weekStartDay)) changeExperience({ weekStartDay });
  }

  // Allowing it again renews the time, refusing clears it, and the scope changes only when one is
  // given.
  function setCloudIntentionAnalysisEnabled(isOn: boolean, scope?: CloudIntentionHistoryScope) {
    changeExperience({
      cloudIntentionAnalysisEnabled: isOn,
      cloudIntentionAnalysisEnabledAt: isOn ? Date.now() : null,
      ...(scope && { cloudIntentionHistoryScope: scope }),
    });
  }

  function setThemeMode(themeMode: AppThemeMode) {
    patch({ themeMode });
    void queue.enqueue({ themeMode });
  }

  function createPreferencesBackup(): PreferencesBackupData {
    const { customVererazuSettings, experiencePreferences, focusReminderPreferences, ...now } = state.get();
    const { gentleBreakReminderEnabled, keepScreenAwake, simplifyFocusScreen, weekStartDay } =
      experiencePreferences;
    // `Required` makes the compiler demand every experience field a backup can hold. The other
    // switches stay out, since they belong to the device.
    const travelling: Required<PreferencesBackupData["experiencePreferences"]> = {
      gentleBreakReminderEnabled,
      keepScreenAwake,
      simplifyFocusScreen,
      weekStartDay,
    };
    return {
      customVererazuSettings,
      experiencePreferences: travelling,
      focusReminderPreferences,
      themeMode: now.themeMode,
      vererazuSettings: now.vererazuSettings,
    };
  }

  async function restorePreferencesBackup(data: PreferencesBackupData): Promise<void> {
    // The backup is laid over the current record, so switches it lacks, such as
    // `powerSavingEnabled`, keep their present value.
    const restored = {
      ...data,
      experiencePreferences: { ...state.get().experiencePreferences, ...data.experiencePreferences },
    };
    patch({ ...restored, hasCustomVererazuSettings: true, hasSavedVererazuSettings: true });
    await queue.enqueue(restored);
    // The restored values stay in force even when this throws; only storing them has failed.
    if (queue.getStatus() === "error") throw new Error("Failed to persist restored preferences.");
  }

  /** Whether everything changed so far is stored. */
  async function flushPreferences(): Promise<boolean> {
    await queue.retry();
    return queue.getStatus() === "saved";
  }

  const setterOf = (name: SwitchName) => (isOn: boolean) => changeExperience({ [name]: isOn });

  // Built once, so each operation keeps its identity while the values around it change.
  const operations = {
    applyVererazuConfiguration,
    setVererazuSetting,
    setGentleBreakReminderEnabled: setterOf("gentleBreakReminderEnabled"),
    setAmbientAudioFocusOnlyEnabled: setterOf("ambientAudioFocusOnlyEnabled"),
    setKeepScreenAwake: setterOf("keepScreenAwake"),
    setPowerSavingEnabled: setterOf("powerSavingEnabled"),
    setSimplifyFocusScreen: setterOf("simplifyFocusScreen"),
    setShowIntentionOnLockScreen: setterOf("showIntentionOnLockScreen"),
    setTimerLiveStatusEnabled: setterOf("timerLiveStatusEnabled"),
    setWeekStartDay,
    setCloudIntentionAnalysisEnabled,
    setThemeMode,
    ...alerts.operations,
    ...reminder.operations,
    createPreferencesBackup,
    restorePreferencesBackup,
    retryPreferencesPersistence: () => void queue.retry(),
    flushPreferences,
  };

  const read = () => ({ ...toPreferenceValues(state.get()), ...operations });
  const preferences = createSignal(read());
  state.subscribe(() => preferences.set(read()));

  /** Loads the preferences and follows the system's permissions until it is stopped. */
  function start(): () => void {
    // A store that is started again after loading keeps its values and doesn't read them anew.
    if (!state.get().isPreferencesReady) load();
    const stops = [alerts.start(), reminder.start(), retries.stop];
    return () => {
      // Outdates a load still under way, so that its late answer changes nothing after the stop.
      beginAttempt();
      stops.forEach((stop) => stop());
    };
  }

  return {
    /** Values and operations together, as the screens use them. */
    preferences: preferences as ReadonlySignal<ReturnType<typeof read>>,
    state: state as ReadonlySignal<PreferencesState>,
    retryLoad: load,
    start,
  };
}

/**
 * Keeps the names of the boolean fields only: `keepScreenAwake` remains, while `weekStartDay`
 * becomes `never` and drops out of the union.
 */
type SwitchName = {
  [Name in keyof ExperiencePreferences]: ExperiencePreferences[Name] extends boolean ? Name : never;
}[keyof ExperiencePreferences];

export type AppPreferencesStore = ReturnType<typeof createAppPreferences>;
export type AppPreferences = ReturnType<AppPreferencesStore["preferences"]["get"]>;
