/*
 * Measures two exercises in a phone-sized page: the time from the tap on a mood to the quick
 * exercise's pause button, and the frames a second that each exercise reaches on a slowed
 * processor. The starts come first, and the last of them is left running because the ring is
 * watched in that same round. Slowing goes through a DevTools session tied to the one page that
 * all the steps share.
 */
import { chromium } from "playwright-core";
import { appStrings } from "@/core/texts/appStrings";
import { skipOnboarding } from "../../tests/pastOnboarding";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";

const { quick, visualFocus } = appStrings.mentalExercises;
const ROUNDS = 3;
/** Longer than a page takes to settle. */
const PAUSE_MS = 1500;
const WATCHED_MS = 5000;

const app = await serveApp({});
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const context = await browser.newContext({
  baseURL: app.origin,
  viewport: { width: 390, height: 844 },
});
await skipOnboarding(context);
// Functions given to `evaluate` travel as source text, and a build that keeps function names wraps
// them in calls to `__name`; without this the page would not know that helper.
await context.addInitScript("globalThis.__name = (value) => value");
const page = await context.newPage();
const devTools = await context.newCDPSession(page);

async function framesWhenSlowed(): Promise<string> {
  await devTools.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const frames = await page.evaluate(async (ms) => {
    let count = 0;
    // Ends with the first frame past the deadline; 150 frames in 5,000 ms come out as 30 a second.
    for (const end = performance.now() + ms; performance.now() < end; count += 1)
      await new Promise(requestAnimationFrame);
    return count;
  }, WATCHED_MS);
  // Back to full speed, so that loading the next page is not slowed as well.
  await devTools.send("Emulation.setCPUThrottlingRate", { rate: 1 });
  return `${Math.round((frames * 1000) / WATCHED_MS)} frames a second`;
}

console.log("\nThe two minutes, in a browser (a start within 300 ms, and 30 frames a second)");
const starts: number[] = [];
for (let round = 0; round < ROUNDS; round += 1) {
  // Loads the page anew, since the pass before left it in a running exercise.
  await page.goto("/readiness/quick-start");
  const card = page.getByRole("button", { name: quick.moods.anxious.title });
  await card.waitFor();
  await page.waitForTimeout(PAUSE_MS);
  starts.push(
    await card.evaluate(async (element, pause) => {
      const tappedAt = performance.now();
      (element as HTMLElement).click();
      while (!document.querySelector(`[aria-label="${pause}"]`)) await new Promise(requestAnimationFrame);
      return performance.now() - tappedAt;
    }, quick.pause),
  );
}
print("quick minute: from the tap to its start", `${Math.round(median(starts))} ms`);

// The ring's first breath begins after twenty seconds.
await page.waitForTimeout(20_000);
print("quick minute: the ring, processor slowed fourfold", await framesWhenSlowed());

await page.goto("/readiness/visual-focus");
await page.getByRole("button", { name: visualFocus.start }).click();
await page.waitForTimeout(8000);
print("visual minute: lens, tunnel and lights, processor slowed fourfold", await framesWhenSlowed());

await browser.close();
app.close();
