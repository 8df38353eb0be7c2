import { journey } from "./journey";

journey(
  "a second tab says that the app is open already, and works once the first is closed",
  async ({ page, step, reload, openTab }) => {
    const start = { name: "ابدأ التركيز" };
    await step("open", () => page.goto("/"));
    await page.getByRole("button", start).waitFor();
    await reload();
    await page.getByRole("button", start).waitFor();
    const second = await openTab();
    const retry = second.getByRole("button", { name: "إعادة المحاولة" });
    await retry.waitFor();
    await second.getByText("مفتوح في نافذة أخرى").waitFor();
    await page.close();
    await retry.click();
    await retry.waitFor({ state: "detached" });
    await second.getByRole("button", start).waitFor();
  },
);
