/*
 * Declares the commands for app settings, the weekly reminder, the daily goal, recall pauses and
 * the focus atmosphere. The options of settings.set are computed from WYLA_SETTINGS when the
 * module loads, so a setting described there is offered here without an edit.
 */
import { inGroup } from "./commandDeclaration";
import { ON } from "./sharedArguments";
import { WYLA_SETTINGS, type WylaSetting } from "./wylaSettings";

/**
 * Typing the entries as WylaSetting lets values be read as optional, although the switches in the
 * table have no such field.
 */
const settings = Object.entries<WylaSetting>(WYLA_SETTINGS);

/**
 * The choices of all value settings are merged into one flat option table, so "monday" and "dark"
 * stand side by side. Object.fromEntries keeps the last of two equal keys, so choice names must
 * stay distinct across settings, or one description would replace another.
 */
export const SETTINGS_COMMANDS = inGroup("settings", {
  "settings.set": {
    policy: "direct",
    summary:
      "Change one app setting the user explicitly asked for. Use enabled for switches and value for choices. Other settings stay on their screen.",
    args: {
      key: {
        meaning: "The setting.",
        required: true,
        options: Object.fromEntries(settings.map(([key, { meaning }]) => [key, meaning])),
      },
      value: {
        meaning: "The choice for a value setting.",
        options: Object.fromEntries(settings.flatMap(([, { values = {} }]) => Object.entries(values))),
      },
      enabled: { meaning: "The switch for an enabled setting." },
    },
  },
  "reminder.set": {
    policy: "direct",
    summary:
      "The weekly focus reminder: days and time, or off. May ask notification permission. A one-time reminder is planning.create with date and time.",
    args: {
      enabled: ON,
      days: { meaning: "Reminder weekdays, Sunday=0; required to turn it on." },
      time: {
        meaning: "Minute of the day in steps of 15 (e.g. 18:00 is 1080); required to turn it on.",
        min: 0,
        max: 1439,
      },
    },
  },
  "goal.set": {
    policy: "direct",
    summary: "The daily focus goal.",
    args: {
      enabled: ON,
      target: { meaning: "Hours per active day.", required: true, min: 1, max: 12 },
      days: { meaning: "Active weekdays, Sunday=0.", required: true },
    },
  },
  "recall.set": {
    policy: "direct",
    summary: "Recall pauses during focus (short memory pauses).",
    args: { enabled: ON },
  },
});

/**
 * The ids come from the context at run time, so no fixed options are listed.
 */
export const ATMOSPHERE_COMMANDS = inGroup("settings", {
  "atmosphere.select": {
    policy: "direct",
    summary: "Choose the focus atmosphere (background scene).",
    args: { id: { meaning: "An atmosphere id from app.atmospheres.", required: true } },
  },
});
