/*
 * Merges the group tables into one record keyed by action kind and gathers the group notes beside
 * it. The Record type makes the compiler reject a kind that no table declares. Should two tables
 * declare the same kind, the later spread would win.
 */
import type { ActionKind } from "@/chat/plans/wylaAction";
import { ANSWER_COMMANDS } from "./answerCommands";
import { CARD_COMMANDS, CARD_NOTES } from "./cardCommands";
import type { CommandDeclaration, CommandNote } from "./commandDeclaration";
import { EXERCISE_COMMANDS } from "./exerciseCommands";
import { HABIT_COMMANDS } from "./habitCommands";
import { IDEA_COMMANDS, IDEA_NOTES } from "./ideaCommands";
import { MEDIA_COMMANDS, MEDIA_NOTES } from "./mediaCommands";
import { MEMORY_COMMANDS } from "./memoryCommands";
import { NAVIGATE_COMMANDS } from "./navigateCommands";
import { PLANNING_COMMANDS, PLANNING_NOTES } from "./planningCommands";
import { PRAYER_COMMANDS } from "./prayerCommands";
import { ATMOSPHERE_COMMANDS, SETTINGS_COMMANDS } from "./settingsCommands";
import { TIMER_COMMANDS, TIMER_NOTES } from "./timerCommands";

/** One table for three readers: the manifest, the parser, and whoever decides what may run unasked. */
export const COMMAND_DECLARATIONS: Record<ActionKind, CommandDeclaration> = {
  ...TIMER_COMMANDS,
  ...PLANNING_COMMANDS,
  ...HABIT_COMMANDS,
  ...IDEA_COMMANDS,
  ...MEDIA_COMMANDS,
  ...ATMOSPHERE_COMMANDS,
  ...SETTINGS_COMMANDS,
  ...PRAYER_COMMANDS,
  ...NAVIGATE_COMMANDS,
  ...MEMORY_COMMANDS,
  ...EXERCISE_COMMANDS,
  ...CARD_COMMANDS,
  ...ANSWER_COMMANDS,
};

/**
 * A note reaches readers of this list only once it is entered here. Unlike the table above, the
 * type cannot tell that one was forgotten, and groups without a note are simply absent.
 */
export const COMMAND_NOTES: readonly CommandNote[] = [
  TIMER_NOTES,
  PLANNING_NOTES,
  IDEA_NOTES,
  MEDIA_NOTES,
  CARD_NOTES,
];
