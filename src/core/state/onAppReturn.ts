import { onAppActivityChange } from "@/platform/appState";

/** Calls back each time the app comes to the front. */
export function onAppReturn(listener: () => void): () => void {
  return onAppActivityChange((activity) => {
    if (activity === "active") listener();
  });
}
