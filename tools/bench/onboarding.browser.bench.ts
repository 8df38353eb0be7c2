/*
 * Times first visits to the served app, seven with the onboarding and seven past it, and compares
 * their medians. A watcher goes into each page before its scripts run and leaves a promise there,
 * which the measurement awaits from outside. The same visits count requests for the onboarding's
 * files.
 */
import { chromium } from "playwright-core";
import { skipOnboarding } from "../../tests/pastOnboarding";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";

const RUNS = 7;

/** Runs in the page, and gives the moment at which the launch screen has left it to be seen. */
function watchFor(selector: string) {
  const shown = new Promise<number>((resolve) => {
    (function look() {
      const view = document.querySelector(selector);
      // A view that is still under a hidden ancestor does not count, so the look is repeated once
      // a frame.
      if (view && !view.closest('[aria-hidden="true"]')) resolve(performance.now());
      else requestAnimationFrame(look);
    })();
  });
  // On the global object, `evaluate("shown")` can find the promise and wait for its number.
  Object.assign(globalThis, { shown });
}

const app = await serveApp();
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });

async function firstVisit(isNewcomer: boolean) {
  // A page from the browser itself has its own context, so no visit finds the storage of an
  // earlier one.
  const page = await browser.newPage({
    viewport: { width: 390, height: 844 },
  });
  if (!isNewcomer) await skipOnboarding(page);
  let files = 0;
  page.on("request", (request) => void (files += Number(/onboarding|\/flows-/.test(request.url()))));
  await page.addInitScript(watchFor, isNewcomer ? '[aria-label^="كل يوم"]' : '[role="tab"]');
  await page.goto(app.origin);
  const ms = await page.evaluate<number>("shown");
  await page.close();
  return { ms, files };
}

// In turn, so that whatever else the machine does weighs on both alike.
const runs = [];
for (let run = 0; run < RUNS; run += 1)
  runs.push({ story: await firstVisit(true), home: await firstVisit(false) });
await browser.close();
app.close();

console.log("\nA first visit in a browser, until the launch screen has faded away");
print("to the story", `${Math.round(median(runs.map(({ story }) => story.ms)))} ms`);
print("to home, past the onboarding", `${Math.round(median(runs.map(({ home }) => home.ms)))} ms`);
// The ratio is taken within each pair: 900 ms beside 1,000 ms gives 0.90.
print(
  "the one to the other (aim: 1 at the most)",
  median(runs.map(({ story, home }) => story.ms / home.ms)).toFixed(2),
);
print(
  "files of the onboarding that home fetches (aim: 0)",
  String(Math.max(...runs.map(({ home }) => home.files))),
);
