/*
 * Lists the app settings that the companion may change, with the wording the service reads for
 * each. The type check at the end of the table ties it to ExperienceSwitches: a switch added there
 * must either be described here or be named in UserSwitch, or the code does not compile. The
 * table, its key type and the runtime check serve different moments, as settings.set takes its
 * options from the table and isWylaSettingKey tests a key that arrives as unknown data.
 */
import type { ExperienceSwitches } from "@/core/preferences/experiencePreferences";

/**
 * The presence of values decides which argument of settings.set applies: weekStart has them and
 * takes value "monday", while keepScreenAwake has none and takes enabled.
 */
export interface WylaSetting {
  /**
   * Sent to the service as the option text of the key; the "(enabled)" or "(value)" in it names
   * the argument to use, so it must agree with whether values is there.
   */
  meaning: string;
  /** A setting without them is a switch. */
  values?: Readonly<Record<string, string>>;
}

/** The app's switches that only the user changes, and those that follow from a permission. */
type UserSwitch =
  | "cloudIntentionAnalysisEnabled"
  | "notificationPermissionPrompted"
  | "notificationsEnabled"
  | "timerFocusAlertsEnabled";

/** The settings that the companion may change. */
export const WYLA_SETTINGS = {
  keepScreenAwake: { meaning: "Keep the screen awake during focus (enabled)." },
  ambientAudioFocusOnlyEnabled: { meaning: "Play ambient sounds only during focus (enabled)." },
  simplifyFocusScreen: { meaning: "The calm, simplified focus screen (enabled)." },
  gentleBreakReminderEnabled: { meaning: "Gentle reminder to take a break (enabled)." },
  showIntentionOnLockScreen: { meaning: "Show the intention on the lock screen (enabled)." },
  timerLiveStatusEnabled: { meaning: "Live timer status outside the app (enabled)." },
  powerSavingEnabled: { meaning: "Power saving: calmer visuals (enabled)." },
  weekStart: {
    meaning: "First day of the week for stats, habits and Wyla's islet (value).",
    values: { saturday: "Saturday.", sunday: "Sunday.", monday: "Monday." },
  },
  themeMode: {
    meaning: "Appearance (value).",
    values: { light: "Light.", dark: "Dark.", system: "Follow the phone." },
  },
  timerAlerts: {
    meaning: "How the end of a round is announced (value); may ask for notification permission",
    values: {
      assured: "Alarm sound even when silent, most reliable.",
      standard: "A normal notification.",
      off: "No alert.",
    },
  },
  wylaFocusTone: {
    meaning: "The style of Wyla's recorded focus companion (value)",
    values: {
      calm: "Calm and reassuring.",
      spiritual: "Quiet striving, sometimes a short supplication.",
      direct: "Brief and practical.",
    },
  },
  wylaVoice: {
    meaning:
      "Wyla's voice everywhere: page help, exercises and the focus companion (enabled=true to hear it; off shows his words in writing).",
  },
  wylaShowInPages: { meaning: "Show Wyla's help on the app pages (enabled)." },
  wylaShowInFocus: {
    meaning:
      "Show Wyla by the plant pot on the focus screen (enabled); hidden, the garden still grows; no speech starts automatically.",
  },
  cardsSessionTime: {
    meaning:
      "Show the focus time above cards in review and recitation (enabled); off shows only the session state, the time one tap away.",
  },
} as const satisfies Record<string, WylaSetting> &
  Record<Exclude<keyof ExperienceSwitches, UserSwitch>, WylaSetting>;

/**
 * The table is checked with satisfies and not annotated as a Record, so its keys stay literal and
 * this is a union of names instead of plain string.
 */
export type WylaSettingKey = keyof typeof WYLA_SETTINGS;

export function isWylaSettingKey(key: unknown): key is WylaSettingKey {
  // Own keys only, so a name inherited from Object.prototype, such as "constructor", does not pass
  // as a setting.
  return typeof key === "string" && Object.hasOwn(WYLA_SETTINGS, key);
}
