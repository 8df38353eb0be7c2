import { asBoolean, asFields, asFinite, asOneOf, parseJson } from "@/core/parse";
import { DEFAULT_WEEK_START_DAY, isWeekStartDay, type WeekStartDay } from "@/core/time/weeks";

const HISTORY_SCOPES = ["adaptive", "all-history", "new-only"] as const;
export type CloudIntentionHistoryScope = (typeof HISTORY_SCOPES)[number];

const TIMER_ALERT_MODES = ["assured", "standard", "off"] as const;
/** How the end of a phase is announced: with an alarm, a notification or not at all. */
export type TimerAlertMode = (typeof TIMER_ALERT_MODES)[number];

export interface ExperienceSwitches {
  ambientAudioFocusOnlyEnabled: boolean;
  /** The user allowed intentions to be sent to the server that sorts them. */
  cloudIntentionAnalysisEnabled: boolean;
  gentleBreakReminderEnabled: boolean;
  keepScreenAwake: boolean;
  notificationPermissionPrompted: boolean;
  notificationsEnabled: boolean;
  powerSavingEnabled: boolean;
  simplifyFocusScreen: boolean;
  showIntentionOnLockScreen: boolean;
  /** What the alarms of the "assured" mode need from the system was granted. */
  timerFocusAlertsEnabled: boolean;
  timerLiveStatusEnabled: boolean;
}

export interface ExperiencePreferences extends ExperienceSwitches {
  /** When the analysis was last allowed, in milliseconds; null while it is not. */
  cloudIntentionAnalysisEnabledAt: number | null;
  cloudIntentionHistoryScope: CloudIntentionHistoryScope;
  timerAlertMode: TimerAlertMode;
  weekStartDay: WeekStartDay;
}

const DEFAULT_SWITCHES: ExperienceSwitches = {
  ambientAudioFocusOnlyEnabled: false,
  cloudIntentionAnalysisEnabled: false,
  gentleBreakReminderEnabled: true,
  keepScreenAwake: true,
  notificationPermissionPrompted: false,
  notificationsEnabled: false,
  powerSavingEnabled: false,
  simplifyFocusScreen: true,
  showIntentionOnLockScreen: false,
  timerFocusAlertsEnabled: false,
  timerLiveStatusEnabled: true,
};

export function createDefaultExperiencePreferences(focusAlertsOn = false): ExperiencePreferences {
  return {
    ...DEFAULT_SWITCHES,
    timerFocusAlertsEnabled: focusAlertsOn,
    cloudIntentionAnalysisEnabledAt: null,
    cloudIntentionHistoryScope: "adaptive",
    timerAlertMode: "assured",
    weekStartDay: DEFAULT_WEEK_START_DAY,
  };
}

/** Every field that is missing or unusable takes its default; the record as a whole is never refused. */
export function parseStoredExperiencePreferences(
  text: string | null,
  defaults: ExperiencePreferences,
  now = Date.now(),
): ExperiencePreferences {
  const stored = asFields(parseJson(text ?? ""));
  if (!stored) return defaults;
  const switches = { ...DEFAULT_SWITCHES };
  for (const name of Object.keys(switches) as (keyof ExperienceSwitches)[]) {
    switches[name] = asBoolean(stored[name]) ?? defaults[name];
  }
  return {
    ...switches,
    cloudIntentionAnalysisEnabledAt:
      asFinite(stored.cloudIntentionAnalysisEnabledAt) ??
      (stored.cloudIntentionAnalysisEnabled === true ? now : defaults.cloudIntentionAnalysisEnabledAt),
    cloudIntentionHistoryScope:
      asOneOf(stored.cloudIntentionHistoryScope, HISTORY_SCOPES) ?? defaults.cloudIntentionHistoryScope,
    timerAlertMode:
      asOneOf(stored.timerAlertMode, TIMER_ALERT_MODES) ??
      impliedAlertMode(switches, defaults.timerAlertMode),
    weekStartDay: isWeekStartDay(stored.weekStartDay) ? stored.weekStartDay : defaults.weekStartDay,
  };
}

/** Records from before the alert modes tell the mode by their switches. */
function impliedAlertMode(switches: ExperienceSwitches, unset: TimerAlertMode): TimerAlertMode {
  if (switches.notificationsEnabled) return switches.timerFocusAlertsEnabled ? "assured" : "standard";
  return switches.notificationPermissionPrompted ? "off" : unset;
}
