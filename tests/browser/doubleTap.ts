import type { Page } from "playwright-core";

/** For a moment after a layer has come or gone, a touch counts as the second half of a double tap. */
export const settle = (page: Page) =>
  page.waitForFunction(() => !document.querySelector("[data-testid=double-tap-guard]"));

/** Holds the clock meanwhile, so that two taps are a double tap on a busy machine too. */
export async function inOneMoment(page: Page, tap: () => Promise<unknown>): Promise<void> {
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 2000);
  await tap();
  await page.clock.resume();
}
