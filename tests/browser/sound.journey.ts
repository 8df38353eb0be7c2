import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { journey } from "./journey";

const openSounds = (page: Page) => page.getByRole("button", { name: "فتح أصوات التركيز" }).first().click();
const soundButton = (page: Page, name: string) => page.getByRole("button", { name, exact: true });

journey("Sounds are mixed, kept over a reload and paused", async ({ page, step, reload }) => {
  const loops: string[] = [];
  page.on("request", (request) => request.url().includes("/ambient/") && loops.push(request.resourceType()));
  await page.goto("/");
  await step("open", () => openSounds(page));
  await page.getByRole("tab", { name: "الأصوات" }).waitFor();
  assert.deepEqual(loops, [], "loops are fetched before anybody wants to hear them");
  // The second half of a double tap does not turn it off again.
  await soundButton(page, "مطر على النافذة").dblclick();
  // The decoded sound takes over from the element that began it, so that it goes round without a gap.
  await page.waitForRequest(
    (request) => request.url().includes("/ambient/") && request.resourceType() === "fetch",
  );
  await step("download", () => page.getByRole("button", { name: /^مزيج صحبة هادئة/ }).click());
  await page.getByText("حلّ المزيج الجاهز محل مزيجك.").waitFor();
  await step("preset", () =>
    page.getByRole("button", { name: "يعمل الآن: مطر على النافذة، مقهى هادئ" }).click(),
  );
  const level = page.getByRole("slider", { name: "مستوى مقهى هادئ" });
  await level.press("ArrowRight");
  await level.press("ArrowRight");
  assert.equal(await level.getAttribute("aria-valuenow"), "70");
  await step("mixer", () => page.getByRole("button", { name: "إزالة مطر على النافذة" }).click());
  await page.getByRole("button", { name: "يعمل الآن: مقهى هادئ" }).waitFor();

  await reload();
  // The browser lets nothing sound before the first touch.
  await page.getByRole("button", { name: "فتح أصوات التركيز" }).waitFor();
  await page.mouse.click(195, 5);
  // It stays for a few seconds only: too few for a picture first, or for waiting until it stands still.
  await step("returned", () => page.getByText("عاد مزيجك السابق").dispatchEvent("click"));
  await page.getByRole("button", { name: "يعمل الآن: مقهى هادئ" }).click();
  assert.equal(await level.getAttribute("aria-valuenow"), "70");
  await step("paused", () => page.getByRole("button", { name: "إيقاف الصوت مؤقتًا" }).click());
  await page.getByRole("button", { name: "متابعة الصوت" }).waitFor();
  await step("stopped", () => page.getByRole("button", { name: "إيقاف كل الأصوات" }).click());
  await page.getByRole("button", { name: "مزيجك السابق: مقهى هادئ" }).waitFor();
});

journey(
  "A Quran station plays, and other sounds give way to it",
  async ({ page, servers, step, reload }) => {
    servers.failNext("GET /radio/makkah", { status: 503, times: Infinity });
    await page.goto("/");
    await openSounds(page);
    for (const name of ["نسيم الغابة", "جدول ماء", "ضجيج بني"]) await soundButton(page, name).click();
    // Even above so many levels the stations must find room in a low window.
    await page.getByRole("button", { name: /^يعمل الآن:/ }).click();
    await page.getByRole("tab", { name: "القرآن" }).click();
    await step("stations", () => page.getByText("أصوات تلائم التلاوة").waitFor());
    await soundButton(page, "تشغيل إذاعة القرآن من القاهرة").click();
    await step("playing", () => page.getByText("تعمل الآن").waitFor());

    await page.getByRole("tab", { name: "الأصوات" }).click();
    await page.getByText("تستمع إلى القرآن").waitFor();
    await step("refused", () => page.getByRole("button", { name: /^مزيج راحة/ }).click());
    await step("instead", () => page.getByText("أوقفها وشغّله").click());
    await page.getByRole("button", { name: "يعمل الآن: نسيم الغابة، جدول ماء" }).waitFor();
    await page.getByText("تستمع إلى القرآن").waitFor({ state: "hidden" });

    await page.getByRole("tab", { name: "القرآن" }).click();
    await soundButton(page, "تشغيل إذاعة القرآن من مكة").click();
    await step("lost", () => page.getByText("انقطع البث، نعيد الاتصال…").waitFor());
    await soundButton(page, "إيقاف إذاعة القرآن من مكة").first().click();
    await reload();
    await openSounds(page);
    await page.getByRole("tab", { name: "القرآن" }).click();
    await step("reloaded", () => page.getByText("آخر إذاعة سمعتها").waitFor());
  },
  { dark: true, window: "small" },
);
