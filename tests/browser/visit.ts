import type { Page } from "playwright-core";

/**
 * Goes to an address while the app is open, as the browser's own arrows do. `page.goto` also starts the app anew,
 * which costs as much as ten steps: it is for the first page, and for journeys that are about a new start.
 */
export async function visit(page: Page, address: string): Promise<void> {
  // Right after a start nobody listens yet, and the app would stay where it is.
  await page.getByRole("button", { includeHidden: true }).first().waitFor({ state: "attached" });
  await page.evaluate((to) => {
    history.pushState(null, "", to);
    dispatchEvent(new PopStateEvent("popstate"));
  }, address);
}
