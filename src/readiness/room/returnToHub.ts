import { router } from "expo-router";
import { endDoubleTap } from "@/core/kit/LayerGuard";

/** Closes the exercise. Going to the tab instead would put a second hub on top of it. */
export function returnToHub(): void {
  endDoubleTap();
  router.dismissTo("/readiness");
}
