import { type Href, router } from "expo-router";
import { claimPageOpen } from "./pageOpenGuard";

/** Opens a page unless another one is just opening; tells whether it did. */
export function openPage(href: Href, mode: "push" | "navigate" | "replace" = "push"): boolean {
  if (!claimPageOpen()) return false;
  if (mode === "navigate") router.navigate(href);
  // Home lies beneath already: a second one would run a second timer.
  else if (mode === "replace" && isHome(href)) router.dismissTo(href);
  else if (mode === "replace") router.replace(href);
  else router.push(href);
  return true;
}

export function navigateBack(fallback: Href = "/"): void {
  if (router.canGoBack()) router.back();
  else router.replace(fallback);
}

function isHome(href: Href): boolean {
  return (typeof href === "string" ? href : href.pathname) === "/";
}
