import { execFileSync } from "node:child_process";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { type Browser, chromium, type Page } from "playwright-core";
import { pastOnboarding } from "../../tests/pastOnboarding";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";

const RUNS = 9;

/** Milliseconds since the address was asked for. */
interface Start {
  /** A tab can be tapped. */
  usable: number;
  /** The launch screen has faded away too. */
  uncovered: number;
}

/** What a start costs, however busy the machine is. */
interface Visit extends Start {
  /** Processor time of the page's main thread, in ms. */
  work: number;
  scriptBytes: number;
}

/** Runs in the page: Playwright's own waiting would add pauses of up to half a second. */
function watchStart() {
  const start = new Promise<Start>((resolve) => {
    let usable = 0;
    (function look() {
      const tab = document.querySelector('[role="tab"]');
      if (tab && !usable) {
        const { x, y, width, height } = tab.getBoundingClientRect();
        if (tab.contains(document.elementFromPoint(x + width / 2, y + height / 2)))
          usable = performance.now();
      }
      if (usable && !tab?.closest('[aria-hidden="true"]')) resolve({ usable, uncovered: performance.now() });
      else requestAnimationFrame(look);
    })();
  });
  Object.assign(globalThis, { start });
}

function countScriptBytes(): number {
  const sizeOf = ({ src }: HTMLScriptElement) =>
    (performance.getEntriesByName(src)[0] as PerformanceResourceTiming | undefined)?.decodedBodySize ?? 0;
  return [...document.scripts].reduce((sum, script) => sum + sizeOf(script), 0);
}

async function open(page: Page): Promise<Visit> {
  await page.goto("about:blank");
  const session = await page.context().newCDPSession(page);
  await session.send("Performance.enable", { timeDomain: "threadTicks" });
  await page.goto("/");
  const start = await page.evaluate<Start>("start");
  const { metrics } = await session.send("Performance.getMetrics");
  await session.detach();
  const work = metrics.find(({ name }) => name === "TaskDuration")!.value * 1000;
  return { ...start, work, scriptBytes: await page.evaluate(countScriptBytes) };
}

async function visitTwice(browser: Browser, baseURL: string) {
  const context = await browser.newContext({
    baseURL,
    viewport: { width: 390, height: 844 },
    storageState: pastOnboarding(baseURL),
  });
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
const runs: Record<"app" | "empty", { first: Visit; later: Visit }>[] = [];
for (let run = 0; run < RUNS; run += 1) {
  runs.push({ app: await visitTwice(browser, app.origin), empty: await visitTwice(browser, empty.origin) });
}
await browser.close();
app.close();
empty.close();
rmSync(emptyBuild, { recursive: true });

const ms = (times: number[]) => `${Math.round(median(times))} ms`;
const ratio = (figure: keyof Visit) =>
  median(runs.map((run) => run.app.later[figure] / run.empty.later[figure])).toFixed(1);
console.log("\nOpening the app in a browser, until it answers a tap");
print("first visit", ms(runs.map((run) => run.app.first.usable)));
print("later visit", ms(runs.map((run) => run.app.later.usable)));
print(
  "later visit to an empty app on the same toolkit and router",
  ms(runs.map((run) => run.empty.later.usable)),
);
print("the one to the other (aim: 4 at the most)", ratio("usable"));
print("the same until the launch screen has faded away", ratio("uncovered"));
print("the same by the main thread's processor time", ratio("work"));
print("the same by the size of the scripts", ratio("scriptBytes"));
print("scripts of a start", `${Math.round(runs[0]!.app.later.scriptBytes / 1000)} KB`);
