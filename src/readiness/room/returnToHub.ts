import { router } from "expo-router";

/** Closes the exercise. Going to the tab instead would put a second hub on top of it. */
export function returnToHub(): void {
  router.dismissTo("/readiness");
}
