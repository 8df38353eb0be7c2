import type { AppActivity } from "./appState";

export function getAppActivity(): AppActivity {
  return document.visibilityState === "hidden" ? "background" : "active";
}

/** A hidden page's timers are slowed down, but they run. */
export function doTimersRun(): boolean {
  return true;
}

export function onAppActivityChange(listener: (activity: AppActivity) => void): () => void {
  const report = () => listener(getAppActivity());
  document.addEventListener("visibilitychange", report);
  return () => document.removeEventListener("visibilitychange", report);
}

export function onWindowFocusChange(listener: (focused: boolean) => void): () => void {
  const focus = () => listener(true);
  const blur = () => listener(false);
  window.addEventListener("focus", focus);
  window.addEventListener("blur", blur);
  return () => {
    window.removeEventListener("focus", focus);
    window.removeEventListener("blur", blur);
  };
}
