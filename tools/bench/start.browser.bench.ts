import { execFileSync } from "node:child_process";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { type Browser, chromium, type Page } from "playwright-core";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";

const RUNS = 9;

/**
 * Runs in the page: from the address being asked for until a tab can be tapped, which the launch
 * screen prevents before. Playwright's own waiting would add pauses of up to half a second.
 */
function watchStart() {
  const startedAfter = new Promise<number>((resolve) => {
    (function look() {
      const tab = document.querySelector('[role="tab"]');
      const { x = 0, y = 0, width = 0, height = 0 } = tab?.getBoundingClientRect() ?? {};
      if (tab?.contains(document.elementFromPoint(x + width / 2, y + height / 2))) resolve(performance.now());
      else requestAnimationFrame(look);
    })();
  });
  Object.assign(globalThis, { startedAfter });
}

async function open(page: Page): Promise<number> {
  await page.goto("about:blank");
  await page.goto("/");
  return page.evaluate<number>("startedAfter");
}

async function visitTwice(browser: Browser, baseURL: string) {
  const context = await browser.newContext({ baseURL, viewport: { width: 390, height: 844 } });
  await context.addInitScript(watchStart);
  const page = await context.newPage();
  const visits = { first: await open(page), later: await open(page) };
  await context.close();
  return visits;
}

const emptyBuild = mkdtempSync(join(tmpdir(), "ostrel-empty-"));
execFileSync("npx", ["expo", "export", "--platform", "web", "--output-dir", emptyBuild], {
  cwd: "tools/bench/emptyApp",
  shell: process.platform === "win32",
});

const app = await serveApp();
const empty = await serveApp({ folder: emptyBuild });
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
// In turn, so that whatever else the machine does weighs on both alike.
const runs = [];
for (let run = 0; run < RUNS; run += 1) {
  runs.push({ app: await visitTwice(browser, app.origin), empty: await visitTwice(browser, empty.origin) });
}
await browser.close();
app.close();
empty.close();
rmSync(emptyBuild, { recursive: true });

const ms = (times: number[]) => `${Math.round(median(times))} ms`;
console.log("\nOpening the app in a browser");
print("first visit, to the first screen", ms(runs.map((run) => run.app.first)));
print("later visit", ms(runs.map((run) => run.app.later)));
print("later visit to an empty app on the same toolkit and router", ms(runs.map((run) => run.empty.later)));
print(
  "the one to the other (aim: 4 at the most)",
  median(runs.map((run) => run.app.later / run.empty.later)).toFixed(1),
);
