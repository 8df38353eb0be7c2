/*
 * Ties one habits sync to a component, which listens while mounted and refreshes when readiness,
 * data or day changes.
 */
import { useEffect, useState } from "react";
import { useSignal } from "@/core/state/signal";
import { useHabitsAtOnce, useHabitsSignal } from "@/habits/HabitsProvider";
import { createWatchHabitsSync } from "./watchHabitsSync";
import type { WatchNative } from "./watchNative";

export function useWatchHabitsSync(watch: WatchNative) {
  const habits = useHabitsSignal();
  // The initializer runs for the first render only, so a different watch passed later is not taken
  // up.
  const [sync] = useState(() => createWatchHabitsSync(watch, habits));
  const { ready, data, today } = useHabitsAtOnce();
  useEffect(() => sync.start(), [sync]);
  useEffect(() => void sync.refresh(), [sync, ready, data, today]);
  return { refresh: sync.refresh, error: useSignal(sync.state).error };
}
