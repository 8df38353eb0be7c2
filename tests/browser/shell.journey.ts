import assert from "node:assert/strict";
import { appStrings } from "@/core/texts/appStrings";
import { listRoutes } from "../routes";
import { journey } from "./journey";

journey("Every tab opens, and a page leads back to the tab below it", async ({ page, step }) => {
  await step("home", async () => {
    await page.goto("/");
    await page.getByRole("tab", { name: /^المؤقت/ }).waitFor();
  });
  const positions = await page
    .getByRole("tab")
    .evaluateAll((tabs) => tabs.map((tab) => [tab.textContent, tab.getBoundingClientRect().x] as const));
  const fromTheRight = positions
    .toSorted((a, b) => b[1] - a[1])
    .map(([text]) => text?.replaceAll(/[^ء-ي]/g, ""));
  assert.deepEqual(fromTheRight, ["المؤقت", "التخطيط", "البطاقات", "العادات", "الاستعداد"]);
  for (const tab of ["التخطيط", "البطاقات", "العادات", "الاستعداد"]) {
    await step(tab, () => page.getByRole("tab", { name: tab }).click());
    // The cards' page is headed by what is being studied.
    await page.getByRole("heading", { name: tab }).waitFor();
  }
});

journey("A link to a card pack opens the pack above the tabs", async ({ page, step }) => {
  await step("pack", () => page.goto("/cards/42?chapter=ch-0123abcd"));
  await page.getByRole("button", { name: "رجوع" }).waitFor();
  assert.equal(new URL(page.url()).search, "?id=cp-42&chapter=ch-0123abcd");
  await step("back", () => page.getByRole("button", { name: "رجوع" }).click());
  await page.getByRole("tab", { name: /^البطاقات/, selected: true }).waitFor();
});

journey(
  "The app starts on every page by its address",
  async ({ page }) => {
    for (const address of listRoutes()) {
      await page.goto(address, { waitUntil: "commit" });
      // What the launch screen covers is no button yet.
      await page.getByRole("button").first().waitFor();
      const failure = page.getByText(appStrings.common.fatalErrorTitle);
      assert.equal(await failure.count(), 0, `the app does not start on ${address}`);
    }
  },
  { isLong: true },
);

// With a content server the library would stay, and say that it is empty.
for (const path of ["/no/such/page", "/_sitemap", "/library", "/dev-lake-presence"]) {
  journey(
    `A link that leads nowhere opens the one home: ${path}`,
    async ({ page }) => {
      await page.goto(path);
      await page.getByRole("tab", { name: /^المؤقت/, selected: true }).waitFor();
      assert.equal(new URL(page.url()).pathname, "/");
      assert.equal(await page.locator("[role=tablist]").count(), 1);
    },
    { withoutServers: true },
  );
}

journey(
  "Without its fonts the app says that it could not start, and starts when asked again",
  async ({ page, step }) => {
    await page.route(/\.ttf$/, (route) => route.abort());
    const retry = page.getByRole("button", { name: "إعادة المحاولة" });
    await step("failed", async () => {
      await page.goto("/");
      await retry.waitFor();
    });
    await page.unroute(/\.ttf$/);
    await step("again", () => retry.click());
    await page.getByRole("tab", { name: /^المؤقت/ }).click();
  },
  { expectedErrors: /Failed to load resource|font|network error/i },
);
