import { useSyncExternalStore } from "react";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";

/** True while the app is in front. */
export function useAppActive(): boolean {
  return useSyncExternalStore(onAppActivityChange, getAppActivity) === "active";
}
