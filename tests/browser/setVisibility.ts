import type { Page } from "playwright-core";

/** What the app notices when the user goes to another tab of the browser, or comes back. */
export function setVisibility(page: Page, state: "hidden" | "visible") {
  return page.evaluate((value) => {
    Object.defineProperty(document, "visibilityState", { value, configurable: true });
    document.dispatchEvent(new Event("visibilitychange"));
  }, state);
}
