/*
 * Declares a single command for all prayer settings, in which key selects the setting and thereby
 * which of enabled, id and value must come with it. The table of keys doubles as the option list
 * that the service receives. The command belongs to the group settings, so the manifest lists it
 * beside the app's other settings.
 */
import { inGroup } from "./commandDeclaration";

/** Each key of "prayer.configure" with its description. */
export const PRAYER_SETTING_KEYS = {
  enabled: "Master switch; enabling needs a saved place.",
  notifications: "Outside-app alerts; master must be on, permission on screen.",
  city: "City from lookup; may also set enabled. First place suggests method; later changes preserve it.",
  prayer: "Toggle one prayer; keep at least one.",
  method: "Calculation method.",
  madhab: "Asr calculation.",
  adjustment: "Signed minute correction for one prayer, -30..30.",
} as const;

/**
 * Only key is marked required, because the need for the rest varies with it. To move Fajr five
 * minutes earlier, key is adjustment, id is fajr and value is "-5"; the correction travels as
 * text, so its range stands in the wording and not as min and max.
 */
export const PRAYER_COMMANDS = inGroup("settings", {
  "prayer.configure": {
    policy: "direct",
    summary:
      "Explicit prayer settings only, default off; one key, omissions preserve. Never infer place/coordinates. Missing place/permission opens prayerReminders settings without success. Timer continues; finite notification schedule refreshes on app opening.",
    args: {
      key: { meaning: "Setting to change.", required: true, options: PRAYER_SETTING_KEYS },
      enabled: { meaning: "Required for enabled/notifications/prayer; optional for city; omit otherwise." },
      id: {
        meaning:
          "Required city: exact cities lookup id; prayer/adjustment: fajr/dhuhr/asr/maghrib/isha. Omit otherwise.",
      },
      value: {
        meaning:
          "Required method: muslim-world-league/egyptian/umm-al-qura/karachi/north-america/dubai/kuwait/qatar/singapore/moonsighting; madhab: standard/hanafi; adjustment: integer string -30..30 (0 resets). Omit otherwise.",
      },
    },
  },
});
