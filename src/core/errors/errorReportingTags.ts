/*
 * Turns raw values into a small set of tags for error reports: a route into a screen name, a font
 * scale into quarter steps, an environment into one of three names. The functions hold no state,
 * and each has a fallback for input it does not know.
 */
import type { TabPath } from "@/core/kit/tabs";

/** Screens by route, so that a report never carries a path with an identifier in it. */
const SCREENS: Readonly<Record<TabPath, string> & Record<string, string>> = {
  "/": "home",
  "/planning": "planning",
  "/habits": "habits",
  "/breathing": "breathing",
  "/readiness": "readiness",
  "/readiness/breathing": "breathing",
  "/readiness/mind-dump": "mind-dump",
  "/readiness/disconnect": "disconnect",
  "/readiness/visual-focus": "visual-focus",
  "/readiness/recall": "recall",
  "/meditations": "meditations",
  "/library": "library",
  "/achievements": "achievements",
  "/content-player": "content-player",
  "/library-course": "library-course",
  "/campaign": "campaign",
  "/friends": "friends",
  "/focus-atmospheres": "focus-atmospheres",
  "/focus-protection": "focus-protection",
  "/focus-protection-apps": "focus-protection-apps",
  "/settings": "settings",
  "/settings-section": "settings-section",
  "/settings-custom-timer": "settings-custom-timer",
  "/readiness/quick-start": "quick-start",
  "/account": "account",
  "/account/apple": "account-apple",
  "/cards": "cards",
  "/cards-deck": "cards-deck",
  "/cards-drafts": "cards-drafts",
  "/cards-library": "cards-library",
  "/cards-pack": "cards-pack",
  "/cards-paste": "cards-paste",
  "/cards-recite": "cards-recite",
  "/cards-review": "cards-review",
  "/focus-room": "focus-room",
  "/focus-room-manage": "focus-room-manage",
  "/focus-rooms": "focus-rooms",
  "/wyla-usage": "wyla-usage",
  "/wyla-wallet": "wyla-wallet",
  "/focus-protection-schedule": "focus-protection-schedule",
};

export function errorReportingScreen(pathname: string): string {
  // Looks at own keys only, since a plain lookup of "toString" would find the inherited method. An
  // unknown path is never passed on; it becomes "other".
  return Object.hasOwn(SCREENS, pathname) ? SCREENS[pathname]! : "other";
}

/** Coarse, so that the scale can't tell one phone from another. */
export function errorReportingFontScale(scale: number): string {
  // Without this, NaN would end up as the tag "NaN" and 0 as "0.00".
  if (!Number.isFinite(scale) || scale <= 0) return "unknown";
  // The cap comes first, then the rounding: 1.13 × 4 = 4.52 becomes 5, and 5 / 4 gives "1.25".
  return (Math.round(Math.min(scale, 4) * 4) / 4).toFixed(2);
}

const ENVIRONMENTS = ["development", "preview", "production"];

export function resolveErrorReportingEnvironment(value: string | undefined, isDevelopment: boolean): string {
  const named = value?.trim() ?? "";
  // The comparison is exact after trimming: " preview " is accepted, "Preview" is not and takes
  // the fallback below.
  if (ENVIRONMENTS.includes(named)) return named;
  return isDevelopment ? "development" : "production";
}
