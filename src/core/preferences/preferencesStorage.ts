/*
 * Loads the app's preferences from the key-value store in one go and writes each part back under
 * its own key. The loader reads the records side by side, hands the raw texts to the parsers and
 * then settles what depends on more than one record: the own timer needs the active settings, and
 * the alarms need the version of the key they came from. It writes nothing itself; an outdated
 * experience record is only flagged, and the save functions put new values in place.
 */
import { parseJson } from "@/core/parse";
import { keyValueStore } from "@/platform/keyValue";
import {
  createDefaultExperiencePreferences,
  type ExperiencePreferences,
  parseStoredExperiencePreferences,
} from "./experiencePreferences";
import { type FocusReminderPreferences, parseStoredFocusReminderPreferences } from "./focusReminder";
import { type AppThemeMode, isAppThemeMode } from "./themeMode";
import { parseStoredVererazuSettings, type VererazuSettings } from "./timerSettings";

const SETTINGS_KEY = "@vererazu/settings-v1";
const CUSTOM_SETTINGS_KEY = "@vererazu/custom-settings-v1";
const FOCUS_REMINDER_KEY = "@vererazu/focus-reminder-v1";
const THEME_MODE_KEY = "@vererazu/theme-mode";
/**
 * The number is both the key that saves go to and the point from which the search for older
 * records counts down.
 */
const EXPERIENCE_VERSION = 9;
const experienceKey = (version: number) => `@vererazu/experience-preferences-v${version}`;

export interface StoredAppPreferences {
  vererazuSettings: VererazuSettings | null;
  customVererazuSettings: VererazuSettings | null;
  experiencePreferences: ExperiencePreferences;
  focusReminderPreferences: FocusReminderPreferences;
  themeMode: AppThemeMode | null;
  /** The switches came from an older key and must be written under the newest. */
  needsExperienceMigration: boolean;
}

/** Damaged records fall back field by field; only a failing store rejects. */
export async function loadAppPreferences(focusAlertsOn = false): Promise<StoredAppPreferences> {
  // The reads do not depend on each other, so they run together; one rejected read rejects the
  // whole load.
  const [customText, experience, focusReminderPreferences, settingsText, themeMode] = await Promise.all([
    keyValueStore.getItem(CUSTOM_SETTINGS_KEY),
    readExperience(),
    loadFocusReminderPreferences(),
    keyValueStore.getItem(SETTINGS_KEY),
    keyValueStore.getItem(THEME_MODE_KEY),
  ]);
  const vererazuSettings = parseSettings(settingsText);
  const defaults = createDefaultExperiencePreferences(focusAlertsOn);
  let experiencePreferences = parseStoredExperiencePreferences(experience.text, defaults);
  // Only records of version 4 are corrected, and only when the caller did not pass focusAlertsOn.
  if (experience.version === 4 && !focusAlertsOn) {
    experiencePreferences = withoutUnaskedAlarms(experiencePreferences);
  }
  return {
    vererazuSettings,
    customVererazuSettings: customSettings(parseSettings(customText), vererazuSettings),
    experiencePreferences,
    focusReminderPreferences,
    themeMode: isAppThemeMode(themeMode) ? themeMode : null,
    needsExperienceMigration: experience.text !== null && experience.version !== EXPERIENCE_VERSION,
  };
}

async function readExperience(): Promise<{ text: string | null; version: number }> {
  // Newest first: ages 0 to 8 give the versions 9 down to 1.
  const versions = Array.from({ length: EXPERIENCE_VERSION }, (_, age) => EXPERIENCE_VERSION - age);
  // In one call: the whole start waits for it.
  const texts = await keyValueStore.multiGet(versions.map(experienceKey));
  // The first text found wins even if it turns out to be damaged; older records are not consulted
  // to repair it.
  for (const version of versions) {
    const text = texts.get(experienceKey(version)) ?? null;
    if (text !== null) return { text, version };
  }
  // The current version goes with a null text, so a first start does not ask for a migration.
  return { text: null, version: EXPERIENCE_VERSION };
}

/** Version 4 switched alarms on without asking; the user is asked again. */
function withoutUnaskedAlarms(preferences: ExperiencePreferences): ExperiencePreferences {
  // Notifications that are on give "standard"; off but already prompted gives "off"; neither gives
  // "assured", the mode kept for a user who has not been asked.
  const { notificationsEnabled, notificationPermissionPrompted } = preferences;
  return {
    ...preferences,
    timerFocusAlertsEnabled: false,
    timerAlertMode: notificationsEnabled ? "standard" : notificationPermissionPrompted ? "off" : "assured",
  };
}

function parseSettings(text: string | null): VererazuSettings | null {
  return parseStoredVererazuSettings(parseJson(text ?? ""));
}

function customSettings(
  own: VererazuSettings | null,
  active: VererazuSettings | null,
): VererazuSettings | null {
  // An own timer has to be structured, and its mode is set to "custom" whatever the record says.
  if (own?.timerKind === "structured") return { ...own, modeId: "custom" };
  // Active settings under a preset's name are no own timer, so they give null here.
  return active?.modeId === "custom" ? active : null;
}

export async function loadFocusReminderPreferences(): Promise<FocusReminderPreferences> {
  return parseStoredFocusReminderPreferences(await keyValueStore.getItem(FOCUS_REMINDER_KEY));
}

export function saveVererazuSettings(settings: VererazuSettings): Promise<void> {
  return keyValueStore.setItem(SETTINGS_KEY, JSON.stringify(settings));
}

/** Null removes the user's own timer. */
export function saveCustomVererazuSettings(settings: VererazuSettings | null): Promise<void> {
  return settings
    ? keyValueStore.setItem(CUSTOM_SETTINGS_KEY, JSON.stringify(settings))
    : keyValueStore.removeItem(CUSTOM_SETTINGS_KEY);
}

export function saveExperiencePreferences(preferences: ExperiencePreferences): Promise<void> {
  // Older keys stay in the store, but the next load meets this one first and no longer reads them.
  return keyValueStore.setItem(experienceKey(EXPERIENCE_VERSION), JSON.stringify(preferences));
}

export function saveFocusReminderPreferences(preferences: FocusReminderPreferences): Promise<void> {
  return keyValueStore.setItem(FOCUS_REMINDER_KEY, JSON.stringify(preferences));
}

export function saveThemeMode(mode: AppThemeMode): Promise<void> {
  // Written bare, not as JSON, because the loader compares the raw text with the mode names.
  return keyValueStore.setItem(THEME_MODE_KEY, mode);
}
