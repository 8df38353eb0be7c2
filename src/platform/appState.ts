import { AppState } from "react-native";

export type AppActivity = "active" | "inactive" | "background";

export function getAppActivity(): AppActivity {
  return toActivity(AppState.currentState);
}

/** Android stops the script's timers in the background, and iOS the whole app once it is silent. */
export function doTimersRun(): boolean {
  return getAppActivity() !== "background";
}

export function onAppActivityChange(listener: (activity: AppActivity) => void): () => void {
  const subscription = AppState.addEventListener("change", (state) => listener(toActivity(state)));
  return () => subscription.remove();
}

/** The window gains or loses the user's attention without the app leaving the front. */
export function onWindowFocusChange(listener: (focused: boolean) => void): () => void {
  const subscriptions = [
    AppState.addEventListener("focus", () => listener(true)),
    AppState.addEventListener("blur", () => listener(false)),
  ];
  return () => subscriptions.forEach((subscription) => subscription.remove());
}

function toActivity(state: string | null | undefined): AppActivity {
  return state === "background" || state === "inactive" ? state : "active";
}
