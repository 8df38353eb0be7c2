/*
 * Leads to the place a link names: planning with a date opens that day, tabs are returned to, and
 * other routes open as pages. Without a place nothing happens.
 */
import type { Href } from "expo-router";
import { WYLA_PLACE_ROUTES } from "@/chat/commands/wylaPlaces";
import type { WylaLink } from "@/chat/workflow/chatCards";
import { isTabPath, openPage, returnToTab } from "@/core/kit/pageNavigation";

export function openLinkedPlace({ to, date }: WylaLink): void {
  if (!to) return;
  const route = WYLA_PLACE_ROUTES[to];
  if (to === "planning" && date) returnToTab({ pathname: "/planning", params: { day: date } });
  else if (isTabPath(route)) returnToTab(route as Href);
  else openPage(route as Href, "navigate");
}
