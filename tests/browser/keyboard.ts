import type { Page } from "playwright-core";

/** A phone's keyboard leaves a shorter part of the page in sight; null takes it away. */
export async function setKeyboardTop(page: Page, top: number | null): Promise<void> {
  await page.evaluate((height) => {
    if (height === null) Reflect.deleteProperty(visualViewport!, "height");
    else Object.defineProperty(visualViewport!, "height", { configurable: true, get: () => height });
    visualViewport!.dispatchEvent(new Event("resize"));
  }, top);
}
