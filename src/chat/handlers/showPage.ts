/*
 * Returns to a tab when the path is one, and opens any other page as its own.
 */
import type { Href } from "expo-router";
import { isTabPath, openPage, returnToTab } from "@/core/kit/pageNavigation";

/** Tells whether the page opened. */
export function showPage(href: Href): boolean {
  if (!isTabPath(typeof href === "string" ? href : href.pathname)) return openPage(href);
  returnToTab(href);
  return true;
}
