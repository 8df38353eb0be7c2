import type { AppActivity } from "./appState";

let activity: AppActivity = "active";
const activityListeners = new Set<(activity: AppActivity) => void>();
const focusListeners = new Set<(focused: boolean) => void>();

export const getAppActivity = () => activity;

/** Those of the unit tests do; `tests/phone` stops them as Android does. */
export const doTimersRun = () => true;

export function onAppActivityChange(listener: (activity: AppActivity) => void): () => void {
  activityListeners.add(listener);
  return () => void activityListeners.delete(listener);
}

export function onWindowFocusChange(listener: (focused: boolean) => void): () => void {
  focusListeners.add(listener);
  return () => void focusListeners.delete(listener);
}

export function moveApp(next: AppActivity): void {
  activity = next;
  for (const listener of [...activityListeners]) listener(next);
}
