/*
 * Binds the focus goal preferences to one storage key: loading falls back to the defaults when
 * nothing is stored, and stored data passes through the goal module's parser.
 */
import { createRecord } from "@/core/storage/record";
import { DEFAULT_FOCUS_GOAL_PREFERENCES, parseFocusGoalPreferences } from "./focusGoal";

export const FOCUS_GOAL_STORAGE_KEY = "@vererazu/daily-focus-goal-v1";

const record = createRecord({
  key: FOCUS_GOAL_STORAGE_KEY,
  empty: () => DEFAULT_FOCUS_GOAL_PREFERENCES,
  parse: parseFocusGoalPreferences,
});

export const loadFocusGoalPreferences = record.read;
export const saveFocusGoalPreferences = record.write;
