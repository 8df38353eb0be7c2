import assert from "node:assert/strict";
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

journey(
  "A screen's code is fetched when it is first opened, and once more when that failed",
  async ({ page, step }) => {
    const code = /FocusAtmospheresScreen-.*\.js$/;
    let attempts = 0;
    await page.route(code, (route) => ((attempts += 1) <= 2 ? route.abort() : route.continue()));
    const sheet = page.getByRole("button", { name: "فتح لوحة الجلسة" });
    async function open() {
      await sheet.click();
      await page.getByRole("button", { name: /^الأجواء/ }).click();
    }
    const retry = page.getByRole("button", { name: "إعادة المحاولة" });
    await page.goto("/");
    await sheet.waitFor();
    assert.equal(attempts, 0);

    await open();
    await step("failed", () => retry.waitFor());
    await page.getByRole("button", { name: "رجوع" }).click();
    await open();
    await retry.click();
    await step("loaded", () => page.getByRole("heading", { name: "أجواء التركيز" }).waitFor());
    assert.equal(attempts, 3);
  },
  { expectedErrors: /Failed to load resource/ },
);
