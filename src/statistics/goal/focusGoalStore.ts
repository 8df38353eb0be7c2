import { createQueue } from "@/core/async/queue";
import { changeFields, createSignal } from "@/core/state/signal";
import {
  DEFAULT_FOCUS_GOAL_PREFERENCES,
  type FocusGoalPreferences,
  type FocusGoalRevision,
  getLatestFocusGoalRevision,
  type ResolvedFocusGoal,
  resolveFocusGoalForDay,
  upsertFocusGoalRevision,
} from "./focusGoal";
import { loadFocusGoalPreferences, saveFocusGoalPreferences } from "./focusGoalStorage";

export interface FocusGoal {
  /** The first read has ended, well or not. */
  isReady: boolean;
  preferences: FocusGoalPreferences;
  latestRevision: FocusGoalRevision | null;
  resolveGoalForDay(day: string): ResolvedFocusGoal | null;
  /** Never rejects: false when the input is unusable, or the storage failed. */
  saveRevision(input: FocusGoalRevision): Promise<boolean>;
}

export type FocusGoalStore = ReturnType<typeof createFocusGoalStore>;

export function createFocusGoalStore() {
  const queue = createQueue();
  const goal = createSignal<FocusGoal>({
    ...published(DEFAULT_FOCUS_GOAL_PREFERENCES),
    isReady: false,
    saveRevision: (input) => queue(() => save(input)).catch(() => false),
  });
  /** Null until a read succeeds: a save must not write over a history that it has not seen. */
  let current: FocusGoalPreferences | null = null;

  async function save(input: FocusGoalRevision): Promise<boolean> {
    current ??= await loadFocusGoalPreferences();
    const next = upsertFocusGoalRevision(current, input);
    if (next === current) return false;
    await saveFocusGoalPreferences(next);
    current = next;
    changeFields(goal, published(next));
    return true;
  }

  async function load() {
    current = await loadFocusGoalPreferences().catch(() => current);
    changeFields(goal, { ...(current && published(current)), isReady: true });
  }

  return { goal, start: () => queue(load) };
}

function published(preferences: FocusGoalPreferences) {
  return {
    preferences,
    latestRevision: getLatestFocusGoalRevision(preferences),
    resolveGoalForDay: (day: string) => resolveFocusGoalForDay(preferences, day),
  };
}
