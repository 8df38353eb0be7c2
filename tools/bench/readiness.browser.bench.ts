/*
 * Measures opening the mind dump, saving one more thought and opening the review, with 500
 * thoughts stored. The thoughts are written into the page's storage and the page is loaded again,
 * so the app starts with them. The three measurements build on each other: the save needs the
 * field that the first one opened.
 */
import { chromium, type Locator } from "playwright-core";
import { storedRecord } from "../../tests/browser/storedRecord";
import { skipOnboarding } from "../../tests/pastOnboarding";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { print } from "./figures";

const thoughts = Array.from({ length: 500 }, (_, index) => ({
  id: `thought-${index}`,
  text: `فكرة أعود إليها بعد الجلسة، رقمها ${index}`,
  savedAt: index,
}));

const app = await serveApp({});
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const page = await browser.newPage({
  baseURL: app.origin,
  viewport: { width: 390, height: 844 },
  // The lake's film would count as work.
  reducedMotion: "reduce",
});
await skipOnboarding(page);
const session = await page.context().newCDPSession(page);
const button = (name: string | RegExp) => page.getByRole("button", { name }).first();

/** What the page's main thread works from the press to the first frame with `selector`. */
async function measure(label: string, target: Locator, selector: string) {
  const read = async () => {
    const { metrics } = await session.send("Performance.getMetrics");
    return metrics.find(({ name }) => name === "TaskDuration")!.value * 1000;
  };
  // The element is found before the first reading, so the lookup is not counted.
  const element = (await target.elementHandle())!;
  await page.waitForTimeout(1600);
  const before = await read();
  // The press and the waiting run inside the page in one call, so no message from the test's side
  // falls between them.
  await element.evaluate(async (pressed, wanted) => {
    (pressed as HTMLElement).click();
    while (!document.querySelector(wanted)) await new Promise(requestAnimationFrame);
    // A frame's callbacks run before it is painted, so one more frame lets the found view be drawn
    // within the figure.
    await new Promise(requestAnimationFrame);
  }, selector);
  print(label, `${((await read()) - before).toFixed(0)} ms`);
}

await page.goto("/readiness");
// Storage belongs to an origin, so the app's page has to be open before the record is written.
await storedRecord(page, "@vererazu/mental-exercises/thought-vault-v1", JSON.stringify({ thoughts }));
await page.reload();
await session.send("Performance.enable", { timeDomain: "threadTicks" });
console.log("\nWith 500 thoughts (300 ms to open and 100 ms to save, at the most)");
await measure("opening the mind dump", button(/^تفريغ الذهن/), "textarea");
// Typing happens between two measurements and counts for neither.
await page.getByLabel("ما يشغلك الآن").fill("فكرة أخرى");
// The 500 stored thoughts and the new one make 501, so the label shows that the save has arrived.
await measure("a save", button("احفظها لما بعد الجلسة"), '[aria-label*="501"]');
await measure("opening the review", button(/^خزنة ما بعد الجلسة/), "[role=listitem]");
await browser.close();
app.close();
