import { type Href, router, useIsFocused, useNavigation } from "expo-router";
import { useEffect, useRef } from "react";
import { endDoubleTap } from "./LayerGuard";
import { claimPageOpen } from "./pageOpenGuard";
import { TAB_ROUTES } from "./tabs";

/** Home, the other tabs, and what lies inside one of them. */
const TAB_PATH = new RegExp(`^/(${TAB_ROUTES.slice(1).join("|")})?(?=[/?#]|$)`);

let areTabsInFront = false;
/** Whether the page in front was opened by its address: the tabs lie right below it, but nobody came from them. */
let isFirstPage = () => false;

/** Called by the layout of the tabs. */
export function useTabsInFront(): void {
  const isFocused = useIsFocused();
  const stack = useNavigation();
  const wereSeen = useRef(false);
  useEffect(() => {
    areTabsInFront = isFocused;
    if (isFocused) wereSeen.current = true;
    isFirstPage = () => !wereSeen.current && stack.getState()?.index === 1;
    return () => {
      areTabsInFront = false;
      isFirstPage = () => false;
    };
  }, [isFocused, stack]);
}

/** Opens a page unless another one is just opening; tells whether it did. */
export function openPage(href: Href, mode: "push" | "navigate" | "replace" = "push"): boolean {
  if (!claimPageOpen()) return false;
  endDoubleTap();
  const options = optionsFor(href);
  if (mode === "navigate") router.navigate(href, options);
  else if (mode === "replace") replacePage(href);
  else router.push(href, options);
  return true;
}

/** Leads back to where the user came from; from a page that was opened by its address, to `fallback`. */
export function navigateBack(fallback: Href = "/"): void {
  endDoubleTap();
  goBack(fallback);
}

/** For a page that is a sheet: the touch that closed it has raised the guard already. */
export function goBack(fallback: Href): void {
  if (router.canGoBack() && !isFirstPage()) router.back();
  else replacePage(fallback);
}

/**
 * Opens a tab in the group of tabs that is there already, and closes the pages above it: a second
 * group would have a second home, and run a second timer.
 */
export function returnToTab(href: Href): void {
  endDoubleTap();
  // Among the tabs there is nothing to close, and the router would do nothing at all.
  const go = areTabsInFront ? router.navigate : router.dismissTo;
  const options = optionsFor(href);
  if (options) go(href, options);
  else go(href);
}

export function isTabPath(path: string): boolean {
  return TAB_PATH.test(path);
}

function replacePage(href: Href): void {
  if (isTabPath(pathOf(href))) returnToTab(href);
  else router.replace(href);
}

/** An exercise that is opened from elsewhere still leads back to the list of exercises. */
function optionsFor(href: Href) {
  return pathOf(href).startsWith("/readiness/") ? { withAnchor: true } : undefined;
}

function pathOf(href: Href): string {
  return typeof href === "string" ? href : href.pathname;
}
