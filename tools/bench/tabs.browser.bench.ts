import { type CDPSession, chromium } from "playwright-core";
import { skipOnboarding } from "../../tests/pastOnboarding";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";

const ROUNDS = 15;
const FRAME_MS = 1000 / 60;
const TABS = ["المؤقت", "التخطيط", "العادات"];

/** What the page's main thread has worked, whatever else the machine does. */
async function readWork(session: CDPSession): Promise<number> {
  const { metrics } = await session.send("Performance.getMetrics");
  return metrics.find(({ name }) => name === "TaskDuration")!.value * 1000;
}

const server = await serveApp();
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const context = await browser.newContext({
  baseURL: server.origin,
  viewport: { width: 390, height: 844 },
  // The lake's film would count as work.
  reducedMotion: "reduce",
});
await skipOnboarding(context);
const page = await context.newPage();
const session = await context.newCDPSession(page);
await session.send("Performance.enable", { timeDomain: "threadTicks" });
await page.goto("/");

/** Answers with the first frame that shows the tab's screen: both change in one drawing. */
async function open(tab: string): Promise<number> {
  const button = page.getByRole("tab", { name: tab });
  const before = await readWork(session);
  await button.evaluate(async (element) => {
    (element as HTMLElement).click();
    while (element.ariaSelected !== "true") await new Promise(requestAnimationFrame);
    await new Promise(requestAnimationFrame);
  });
  return (await readWork(session)) - before;
}

const work: number[] = [];
for (let round = -1; round < ROUNDS; round += 1) {
  for (const tab of TABS) {
    const spent = await open(tab);
    // Each tab's content is made ready by its first opening.
    if (round >= 0) work.push(spent);
    await page.waitForTimeout(300);
  }
}
await browser.close();
server.close();

console.log("\nPressing a tab");
print("work until its screen shows", `${median(work).toFixed(1)} ms`);
print("in frames (two at the most)", (median(work) / FRAME_MS).toFixed(1));
