/*
 * Reads the preferences out of a backup and accepts them all or not at all. Each member goes
 * through its own parser in a fixed order, and the first that fails ends the reading with its name
 * reported. Unlike the reading of stored reminder preferences, which replaces bad values by
 * defaults, the reminder here is refused for a bad value. Preferences bound to the device are left
 * out, and later additions may be missing.
 */
import { asArray, asBoolean, asFields, asInteger, type Fields } from "@/core/parse";
import { isWeekStartDay } from "@/core/time/weeks";
import type { ExperiencePreferences } from "./experiencePreferences";
import {
  type FocusReminderPreferences,
  isValidFocusReminderTime,
  MAX_FOCUS_REMINDER_COMPLETIONS,
  normalizeFocusReminderWeekdays,
} from "./focusReminder";
import { type AppThemeMode, isAppThemeMode } from "./themeMode";
import { parseStoredVererazuSettings, type VererazuSettings } from "./timerSettings";

/** The switches that have always travelled. */
type FirstPreferences = Pick<
  ExperiencePreferences,
  "gentleBreakReminderEnabled" | "keepScreenAwake" | "simplifyFocusScreen"
>;

/** These belong to the device and to what its user allowed there. */
type DevicePreference =
  | "ambientAudioFocusOnlyEnabled"
  | "cloudIntentionAnalysisEnabled"
  | "cloudIntentionAnalysisEnabledAt"
  | "cloudIntentionHistoryScope"
  | "notificationPermissionPrompted"
  | "notificationsEnabled"
  | "powerSavingEnabled"
  | "showIntentionOnLockScreen"
  | "timerAlertMode"
  | "timerFocusAlertsEnabled"
  | "timerLiveStatusEnabled";

/**
 * Every other preference travels too. Files from before it was added lack it, and then the device keeps
 * what it has: one that is required would make all older backups unreadable.
 */
type LaterPreferences = Omit<ExperiencePreferences, keyof FirstPreferences | DevicePreference>;
/**
 * The mapped type demands a check for every later preference. A new member of
 * `ExperiencePreferences` therefore fails to compile here until it gets a check or is listed as
 * belonging to the device.
 */
const isLaterPreference: {
  [Name in keyof LaterPreferences]: (value: unknown) => value is LaterPreferences[Name];
} = { weekStartDay: isWeekStartDay };

/**
 * Later preferences are optional in the type too, so whoever restores a backup has to handle their
 * absence.
 */
type BackedUpExperience = FirstPreferences & Partial<LaterPreferences>;

/** The preferences' part of a backup. */
export interface PreferencesBackupData {
  customVererazuSettings: VererazuSettings;
  experiencePreferences: BackedUpExperience;
  focusReminderPreferences: FocusReminderPreferences;
  themeMode: AppThemeMode;
  vererazuSettings: VererazuSettings;
}

/** Null when any member is unusable; `onIssue` hears the name of the first. */
export function parsePreferencesBackupData(
  data: unknown,
  onIssue: (issue: string) => void = () => {},
): PreferencesBackupData | null {
  const fields = asFields(data);
  // Returns null so that each check below can report and leave in one statement.
  const refuse = (issue: string) => {
    onIssue(issue);
    return null;
  };
  if (!fields) return refuse("shape");
  const custom = parseStoredVererazuSettings(fields.customVererazuSettings);
  // Covers two cases at once: settings that could not be parsed, where the optional access gives
  // undefined, and settings whose timer is of another kind.
  if (custom?.timerKind !== "structured") return refuse("customVererazuSettings");
  const vererazuSettings = parseStoredVererazuSettings(fields.vererazuSettings);
  if (!vererazuSettings) return refuse("vererazuSettings");
  const experiencePreferences = parseExperience(fields.experiencePreferences);
  if (!experiencePreferences) return refuse("experiencePreferences");
  const focusReminderPreferences = parseFocusReminder(fields.focusReminderPreferences);
  if (!focusReminderPreferences) return refuse("focusReminderPreferences");
  const { themeMode } = fields;
  if (!isAppThemeMode(themeMode)) return refuse("themeMode");
  // The custom settings get the mode "custom" whatever the file says, so a file holding "flow"
  // there still yields custom settings. The active settings keep their own mode.
  return {
    customVererazuSettings: { ...custom, modeId: "custom" },
    experiencePreferences,
    focusReminderPreferences,
    themeMode,
    vererazuSettings,
  };
}

function parseExperience(value: unknown): BackedUpExperience | null {
  const fields = asFields(value);
  const gentleBreakReminderEnabled = asBoolean(fields?.gentleBreakReminderEnabled);
  const keepScreenAwake = asBoolean(fields?.keepScreenAwake);
  const simplifyFocusScreen = asBoolean(fields?.simplifyFocusScreen);
  // Compared with null and not tested for truth, because false is a valid value of a switch.
  if (gentleBreakReminderEnabled === null || keepScreenAwake === null || simplifyFocusScreen === null) {
    return null;
  }
  const later = parseLaterPreferences(fields ?? {});
  // Null from a bad later preference refuses the whole record; an empty object, when none was
  // found, is truthy and adds nothing.
  return later && { gentleBreakReminderEnabled, keepScreenAwake, simplifyFocusScreen, ...later };
}

/**
 * Goes by the names in the table of checks, not by those in the file, so unknown or device-bound
 * members of a file are ignored.
 */
function parseLaterPreferences(fields: Fields): Partial<LaterPreferences> | null {
  const found: Partial<LaterPreferences> = {};
  function take<Name extends keyof LaterPreferences>(name: Name): boolean {
    const value = fields[name];
    // Absence counts as success and leaves the name out of the result. A value that is present but
    // wrong, such as a week start of 4, is refused instead.
    if (value === undefined) return true;
    if (!isLaterPreference[name](value)) return false;
    found[name] = value;
    return true;
  }
  const names = Object.keys(isLaterPreference) as (keyof LaterPreferences)[];
  // `take` fills `found` as it goes and `every` stops at the first refusal, so a half-filled
  // object is never returned.
  return names.every(take) ? found : null;
}

function parseFocusReminder(value: unknown): FocusReminderPreferences | null {
  const fields = asFields(value);
  // Normalised first and compared by length below: [5, 0, 3] keeps three entries and passes in any
  // order, [1, 1, 3] shrinks to two and [7] to none, so both are refused. Without an array the
  // length is undefined, which equals no count.
  const weekdays = normalizeFocusReminderWeekdays(fields?.weekdays);
  // A count outside 0 to 2 or not whole gives null here; it is not clamped.
  const completedFocusSessions = asInteger(fields?.completedFocusSessions, 0, MAX_FOCUS_REMINDER_COMPLETIONS);
  const enabled = asBoolean(fields?.enabled);
  const offerDismissed = asBoolean(fields?.offerDismissed);
  const timeMinutes = fields?.timeMinutes;
  if (
    asArray(fields?.weekdays)?.length !== weekdays.length ||
    completedFocusSessions === null ||
    enabled === null ||
    offerDismissed === null ||
    !isValidFocusReminderTime(timeMinutes)
  ) {
    return null;
  }
  // Enabled without weekdays is accepted but switched off, keeping the rule that an enabled
  // reminder has at least one day.
  return {
    completedFocusSessions,
    enabled: enabled && weekdays.length > 0,
    offerDismissed,
    timeMinutes,
    weekdays,
  };
}
