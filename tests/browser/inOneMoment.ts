import type { Page } from "playwright-core";

/** Holds the clock meanwhile, so that two taps are a double tap on a busy machine too. */
export async function inOneMoment(page: Page, tap: () => Promise<unknown>): Promise<void> {
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 2000);
  await tap();
  await page.clock.resume();
}
