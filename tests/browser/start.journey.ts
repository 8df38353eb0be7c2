import { journey } from "./journey";

journey(
  "the app opens, again after a reload, and beside itself in a second tab",
  async ({ page, step, reload, openTab }) => {
    const timer = { name: /^المؤقت/ };
    await step("open", () => page.goto("/"));
    await page.getByRole("tab", timer).click();
    await reload();
    await page.getByRole("tab", timer).click();
    const second = await openTab();
    await second.getByRole("tab", timer).click();
  },
);
