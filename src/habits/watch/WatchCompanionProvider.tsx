/*
 * Connects the app's preferences, intentions, planning and focus goal to the watch and offers the
 * state of that connection to the screens below. The sync object is made once and reads its
 * sources from outside React: each render hands it the newest ones, and a change in the values
 * that matter asks for a refresh. Habits sync on their own beside it, and both are joined in one
 * error and one `refresh`.
 */
import { type PropsWithChildren, useEffect, useLayoutEffect, useState } from "react";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { useSignal } from "@/core/state/signal";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { usePlanning } from "@/planning/PlanningProvider";
import { useFocusGoal, useTodayFocusGoal } from "@/statistics/goal/FocusGoalProvider";
import { useWatchHabitsSync } from "./useWatchHabitsSync";
import { NO_WATCH, WatchCompanionContext } from "./watchCompanion";
import { createWatchFocusSync } from "./watchFocusSync";
import { EMPTY_WATCH_STATUS, getWatchNative, type WatchNative } from "./watchNative";

/** A connection that is starting up may never tell that it has finished. */
const LOOK_AGAIN_MS = 16_000;

/** Without a watch connection it follows nothing and never draws again. */
export function WatchCompanionProvider({ children }: PropsWithChildren) {
  // Looked up once, so the choice between the two branches holds while this is mounted and the
  // children are not remounted.
  const [watch] = useState(getWatchNative);
  if (!watch) return <WatchCompanionContext value={NO_WATCH}>{children}</WatchCompanionContext>;
  return <ConnectedWatch watch={watch}>{children}</ConnectedWatch>;
}

function ConnectedWatch({ watch, children }: PropsWithChildren<{ watch: WatchNative }>) {
  const preferences = useAppPreferences();
  const intentions = useIntentions();
  const planning = usePlanning();
  const goal = { isReady: useFocusGoal().isReady, todaySeconds: useTodayFocusGoal() ?? 0 };
  const sources = { preferences, intentions, planning, goal };
  const [sync] = useState(() => createWatchFocusSync(watch, sources));
  const habitsSync = useWatchHabitsSync(watch);
  const status = useSignal(sync.status);
  const { syncing, error } = useSignal(sync.state);
  const statusLoaded = status !== null;
  const isInitializing = status?.initializing ?? false;

  // Runs after each render and, as a layout effect, before the effects below, so `start` and
  // `refresh` meet the current sources and not those of the first render.
  useLayoutEffect(() => sync.setSources(sources));
  useEffect(() => sync.start(), [sync]);
  // The values listed are triggers: the effect reads none of them but `sync`.
  useEffect(
    () => void sync.refresh(),
    [
      sync,
      preferences.isPreferencesReady,
      preferences.vererazuSettings,
      preferences.notificationsEnabled,
      intentions.isReady,
      intentions.achievementProgressPulseId,
      planning.isReady,
      planning.data,
      goal.isReady,
      goal.todaySeconds,
    ],
  );
  // Waits while the status is unknown or starting; a settled status cancels the timer.
  useEffect(() => {
    if (statusLoaded && !isInitializing) return;
    const timer = setTimeout(sync.refresh, LOOK_AGAIN_MS);
    return () => clearTimeout(timer);
  }, [sync, statusLoaded, isInitializing]);

  const companion = {
    status: status ?? EMPTY_WATCH_STATUS,
    statusLoaded,
    syncing,
    error: error || habitsSync.error,
    refresh: () => Promise.all([sync.refresh(), habitsSync.refresh()]),
  };
  return <WatchCompanionContext value={companion}>{children}</WatchCompanionContext>;
}
