/*
 * Measures the script time that each pointer move costs during a drag, in two scenes of the
 * component page. That page is built first, then served, and one browser page and one DevTools
 * session do for both scenes. A measurement reads the script counter before and after a drag there
 * and back, and the median of three goes to print.
 */
import { chromium, type Locator, type Page } from "playwright-core";
import { require } from "tsx/cjs/api";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";

const MOVES = 60;

// It finds the component page by its own place, so it cannot be bundled.
require("../../tests/browser/components/build.ts", import.meta.url);
const app = await serveApp();
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const page = await browser.newPage({ baseURL: app.origin, viewport: { width: 390, height: 844 } });
const devTools = await page.context().newCDPSession(page);
// The processor's own time, which a busy machine does not stretch.
await devTools.send("Performance.enable", { timeDomain: "threadTicks" });

async function scriptMs(): Promise<number> {
  const { metrics } = await devTools.send("Performance.getMetrics");
  // The metric is a running total in seconds, so only a difference of two readings tells anything.
  return metrics.find(({ name }) => name === "ScriptDuration")!.value * 1000;
}

async function measure(scene: string, find: (page: Page) => Locator, dx: number, dy: number) {
  await page.goto(`/?section=scenes&scene=${scene}`);
  const box = (await find(page).boundingBox())!;
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
  await page.mouse.move(x, y);
  // The button stays down over all three runs, which keeps the press and the release out of the
  // figures.
  await page.mouse.down();
  const runs: number[] = [];
  for (let run = 0; run < 3; run += 1) {
    const before = await scriptMs();
    // The browser takes one move in each frame.
    await page.mouse.move(x + dx, y + dy, { steps: MOVES / 2 });
    // Coming back to the start gives the next run the same path. Thirty moves each way make 60, so
    // 120 ms of script come to 2.0 ms a move.
    await page.mouse.move(x, y, { steps: MOVES / 2 });
    runs.push(((await scriptMs()) - before) / MOVES);
  }
  await page.mouse.up();
  return `${median(runs).toFixed(1)} ms`;
}

console.log("\nThe script's work for a frame of the onboarding's drags (8 ms at the most)");
print("the lock", await measure("shield", (on) => on.getByTestId("lock-handle"), -240, 0));
print("the file", await measure("file", (on) => on.getByRole("button", { name: "ملخص الدرس" }), 20, -140));
await browser.close();
await app.close();
