/*
 * Compares the start of the app with that of an empty one, which is first exported into a
 * temporary folder. Both are served side by side and opened in one browser, with three visits in a
 * fresh context for each run. The visits gather in `runs`; the medians and ratios are taken from
 * it once the servers are closed and the folder is gone.
 */
import { execFileSync } from "node:child_process";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { type Browser, chromium } from "playwright-core";
import { storeBeforeStart } from "../../tests/browser/storedRecord";
import { PAST_ONBOARDING } from "../../tests/pastOnboarding";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";
import { type Visit, visit, watchStart } from "./visit";

const RUNS = 9;
const PAUSE_MS = 2000;

/**
 * After each the app and the browser put away what makes the next one shorter. At the second the
 * browser also writes down the compiled code, which the third is spared.
 */
async function visitThrice(browser: Browser, baseURL: string) {
  // A new context brings no cache or storage from the run before, so the first visit really is
  // one.
  const context = await browser.newContext({
    baseURL,
    viewport: { width: 390, height: 844 },
  });
  // On a page of its own, or it would count as the start's work.
  const before = await context.newPage();
  await storeBeforeStart(before, [PAST_ONBOARDING.key, PAST_ONBOARDING.value]);
  await before.close();
  // Has to come before the page below is opened: the script leaves the promise `start` in it,
  // which `visit` awaits.
  await context.addInitScript(watchStart);
  const page = await context.newPage();
  const first = await visit(page);
  await page.waitForTimeout(PAUSE_MS);
  const second = await visit(page);
  await page.waitForTimeout(PAUSE_MS);
  const third = await visit(page);
  await context.close();
  return { first, second, third };
}

const emptyBuild = mkdtempSync(join(tmpdir(), "ostrel-empty-"));
// On Windows npx is a command script, which can be started only through a shell.
execFileSync("npx", ["expo", "export", "--platform", "web", "--output-dir", emptyBuild], {
  cwd: "tools/bench/emptyApp",
  shell: process.platform === "win32",
});

const app = await serveApp();
const empty = await serveApp({ folder: emptyBuild });
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
// In turn, so that whatever else the machine does weighs on both alike.
const runs: Record<"app" | "empty", Record<"first" | "second" | "third", Visit>>[] = [];
for (let run = 0; run < RUNS; run += 1) {
  runs.push({ app: await visitThrice(browser, app.origin), empty: await visitThrice(browser, empty.origin) });
}
await browser.close();
app.close();
empty.close();
rmSync(emptyBuild, { recursive: true });

const ms = (times: number[]) => `${Math.round(median(times))} ms`;
/**
 * Divides within each run and only then takes the median, so a slow spell that hit both apps alike
 * cancels out. A run with 900 ms against 300 ms counts as 3.
 */
const ratio = (figure: keyof Visit, which: "second" | "third") =>
  median(runs.map(({ app, empty }) => app[which][figure] / empty[which][figure])).toFixed(1);
console.log("\nOpening the app in a browser, until it answers a tap");
print("first visit", ms(runs.map((run) => run.app.first.usable)));
print("second visit", ms(runs.map((run) => run.app.second.usable)));
print("an empty app on the same toolkit and router", ms(runs.map((run) => run.empty.second.usable)));
print("the one to the other (aim: 3 at the most)", ratio("usable", "second"));
print("the same by the main thread's processor time", ratio("work", "second"));
print("third visit", ms(runs.map((run) => run.app.third.usable)));
print("an empty app, whose compiled code is now there whole", ms(runs.map((run) => run.empty.third.usable)));
print("scripts of a start", `${Math.round(runs[0]!.app.third.scriptBytes / 1000)} KB`);
