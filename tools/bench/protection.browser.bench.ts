import { chromium } from "playwright-core";
import { skipOnboarding } from "../../tests/pastOnboarding";
import { installFakeProtection } from "../../tests/protection/installFakeProtection";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";

const app = await serveApp();
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const page = await browser.newPage({
  baseURL: app.origin,
  viewport: { width: 390, height: 844 },
  // The lake's film would count as work.
  reducedMotion: "reduce",
});
await skipOnboarding(page);
await installFakeProtection(page);
// `hangNext` makes the next request for the apps wait, and what it returns is kept as `answer`, to
// be called later. It must be in place before the page asks.
await page.addInitScript("globalThis.answer = globalThis.phone?.hangNext('getInstalledAppsAsync')");
const session = await page.context().newCDPSession(page);
await session.send("Performance.enable", { timeDomain: "threadTicks" });

/** What the page's main thread works for it, up to the next frame. */
async function measure(action: () => Promise<unknown>): Promise<number> {
  const read = async () => {
    const { metrics } = await session.send("Performance.getMetrics");
    return metrics.find(({ name }) => name === "TaskDuration")!.value * 1000;
  };
  // Work left over from the step before gets time to end, or it would count for this action.
  await page.waitForTimeout(400);
  const before = await read();
  await action();
  // An action may resolve before the page has drawn its result, so the reading waits for the next
  // frame's callback.
  await page.evaluate(() => new Promise(requestAnimationFrame));
  return (await read()) - before;
}

await page.goto("/focus-protection-apps?listId=basic");
// Once this text shows, the page is waiting for the list, and only then does the measurement
// start.
await page.getByText("جارٍ تحميل تطبيقاتك").waitFor();
const first = await measure(async () => {
  await page.evaluate("answer()");
  await page.waitForFunction(() => document.querySelector("[role=checkbox]"));
});
const presses: number[] = [];
// The first seven rows are looked up before the presses, so that finding them costs nothing in the
// figures. The median is the fourth of the seven times.
for (const row of (await page.getByRole("checkbox").elementHandles()).slice(0, 7))
  presses.push(await measure(() => row.evaluate((it) => (it as HTMLElement).click())));
const keys: number[] = [];
await page.getByLabel("ابحث عن تطبيق").focus();
// The text goes in one character at a time, the blank included, and each has its own figure.
for (const key of "اخبار ال") keys.push(await measure(() => page.keyboard.insertText(key)));
// The rows are drawn after the letter, so this waits for them.
const search = await measure(async () => {
  await page.getByLabel("ابحث عن تطبيق").fill("zing");
  await page.waitForFunction(() => document.querySelector("[role=checkbox]")?.textContent?.includes("Zing"));
});

console.log("\nThe picker with 300 apps");
print("its first rows (300 ms at the most)", `${first.toFixed(0)} ms`);
print("a press, median (50 ms at the most)", `${median(presses).toFixed(0)} ms`);
print("a key, median (50 ms at the most)", `${median(keys).toFixed(0)} ms`);
print("the slowest key", `${Math.max(...keys).toFixed(0)} ms`);
print("a search that changes every row, until they show", `${search.toFixed(0)} ms`);
await browser.close();
app.close();
