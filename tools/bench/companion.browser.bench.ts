/*
 * Times, in a phone-sized page with reduced motion, how long a click on the help figure takes to
 * bring up its speech bubble, and counts the clip requests made along the way. Seven runs share
 * one page, so each closes its bubble before the next begins. The first run is also printed by
 * itself, because a median would hide what only a first opening costs.
 */
import { chromium } from "playwright-core";
import { wylaHelp } from "../../src/core/texts/app/wylaHelp";
import { skipOnboarding } from "../../tests/pastOnboarding";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";

const app = await serveApp({});
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
// The lake's film would count as work.
const page = await browser.newPage({
  viewport: { width: 390, height: 844 },
  reducedMotion: "reduce",
});
await skipOnboarding(page);
page.setDefaultTimeout(120_000);
let clips = 0;
// Listens before the page is opened, so that requests of the first load are counted too.
page.on("request", (request) => void (clips += Number(request.url().includes("wyla-video"))));

await page.goto(app.origin);
const figure = page.getByRole("button", { name: wylaHelp.help });
const times: number[] = [];
for (let run = 0; run < 7; run += 1) {
  const time = await figure.evaluate(async (button) => {
    const start = performance.now();
    (button as HTMLElement).click();
    // A bubble that is in the document but hidden from screen readers does not end the wait.
    while (!document.querySelector('[data-testid="companion-speech-bubble"]:not([aria-hidden="true"])'))
      await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });
  times.push(time);
  await figure.click();
  // A bubble still in the document could end the next run's wait before its first frame.
  await page.getByTestId("companion-speech-bubble").waitFor({ state: "detached" });
}
console.log("\nFrom a tap on Wyla to his bubble (100 ms at the most)");
print("the first", `${times[0]!.toFixed(0)} ms`);
print("median", `${median(times).toFixed(0)} ms`);
print("clips fetched by then (none)", String(clips));
await browser.close();
app.close();
