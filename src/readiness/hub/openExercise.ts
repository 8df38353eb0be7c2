import type { Href } from "expo-router";
import { openPage } from "@/core/kit/pageNavigation";
import { beginChromelessEntry } from "@/timer/session/chromelessEntry";

/** Hides the tab bar while the exercise opens. After a refusal nothing would bring the bar back. */
export function openExercise(route: `/readiness/${string}`): void {
  if (openPage(route as Href)) beginChromelessEntry();
}
