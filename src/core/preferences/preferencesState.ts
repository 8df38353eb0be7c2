import type { ReadonlySignal } from "@/core/state/signal";
import { createDefaultExperiencePreferences, type ExperiencePreferences } from "./experiencePreferences";
import {
  DEFAULT_FOCUS_REMINDER_PREFERENCES,
  type FocusReminderPreferences,
  shouldOfferFocusReminder,
} from "./focusReminder";
import type { PersistenceStatus } from "./persistenceQueue";
import type { AppThemeMode } from "./themeMode";
import { createVererazuSettings, DEFAULT_VERERAZU_PRESET_ID, type VererazuSettings } from "./timerSettings";

export interface PreferencesState {
  isPreferencesReady: boolean;
  /** The preferences could not be read in time; the user may try again. */
  hasLoadFailed: boolean;
  vererazuSettings: VererazuSettings;
  customVererazuSettings: VererazuSettings;
  hasCustomVererazuSettings: boolean;
  /** False while the active settings are only the default. */
  hasSavedVererazuSettings: boolean;
  experiencePreferences: ExperiencePreferences;
  themeMode: AppThemeMode;
  focusReminderPreferences: FocusReminderPreferences;
  focusReminderPermissionStatus: FocusReminderPermissionStatus;
  alarm: AlarmState;
  preferencesPersistenceStatus: PersistenceStatus;
  /** From the first failed write until one succeeds. */
  hasPreferencesPersistenceError: boolean;
}

export type FocusReminderPermissionStatus = "unknown" | "granted" | "blocked" | "error";

/** What the system allows the alarms of the "assured" mode. */
interface AlarmState {
  isAccessKnown: boolean;
  isAccessGranted: boolean;
  /** Null when the device can't tell. */
  isAudible: boolean | null;
}

export const UNKNOWN_ALARM: AlarmState = { isAccessKnown: false, isAccessGranted: false, isAudible: null };

const defaultSettings = createVererazuSettings(DEFAULT_VERERAZU_PRESET_ID);

export const INITIAL_PREFERENCES_STATE: PreferencesState = {
  isPreferencesReady: false,
  hasLoadFailed: false,
  vererazuSettings: defaultSettings,
  customVererazuSettings: { ...defaultSettings, modeId: "custom" },
  hasCustomVererazuSettings: false,
  hasSavedVererazuSettings: false,
  experiencePreferences: createDefaultExperiencePreferences(),
  themeMode: "system",
  focusReminderPreferences: DEFAULT_FOCUS_REMINDER_PREFERENCES,
  focusReminderPermissionStatus: "unknown",
  alarm: UNKNOWN_ALARM,
  preferencesPersistenceStatus: "saved",
  hasPreferencesPersistenceError: false,
};

/** How the parts of the store read the state and change it; a changed record is also written. */
export interface PreferencesAccess {
  state: ReadonlySignal<PreferencesState>;
  patch(change: Partial<PreferencesState>): void;
  changeExperience(change: Partial<ExperiencePreferences>): void;
  changeFocusReminder(record: FocusReminderPreferences): void;
}

/** The preferences as the screens read them. */
export function toPreferenceValues(state: PreferencesState) {
  const { experiencePreferences, alarm, hasLoadFailed: _failed, ...values } = state;
  const { notificationPermissionPrompted, ...experience } = experiencePreferences;
  const { notificationsEnabled, timerAlertMode } = experience;
  const needsAudio = timerAlertMode === "assured" && alarm.isAccessGranted && alarm.isAudible === false;
  const needsAccess = timerAlertMode === "assured" && alarm.isAccessKnown && !alarm.isAccessGranted;
  return {
    ...values,
    ...experience,
    cloudIntentionAnalysisEnabledAt: experience.cloudIntentionAnalysisEnabled
      ? experience.cloudIntentionAnalysisEnabledAt
      : null,
    /** The user was asked how the timer should alert. */
    timerAlertsConfigured: notificationPermissionPrompted,
    timerAlarmAudioNeedsAttention: needsAudio,
    /** The chosen alerts can't reach the user as things stand. */
    timerAlertNeedsRepair:
      notificationPermissionPrompted &&
      timerAlertMode !== "off" &&
      (!notificationsEnabled || needsAccess || needsAudio),
    shouldOfferFocusReminder: shouldOfferFocusReminder(state.focusReminderPreferences),
  };
}
