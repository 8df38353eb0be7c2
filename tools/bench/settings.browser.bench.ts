/*
 * Measures the main thread's work for opening the settings and each of their sections for the
 * first time, then for each key in the search for a city. The app's server is played by a route
 * that hands out the list of cities from the tests. The search comes last, because it needs that
 * list to be downloaded through the app's own page.
 */
import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";
import { chromium, type Locator } from "playwright-core";
import { skipOnboarding } from "../../tests/pastOnboarding";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";

const SECTIONS = [
  "المؤقت والهدف",
  "بيئة التركيز",
  "التنبيهات",
  "وسوم النوايا",
  "وايلا",
  "المظهر",
  "البطاقات",
  "الخصوصية والبيانات",
  "المساعدة والتواصل",
  "عن التطبيق",
];
/**
 * One search in Arabic and one in Latin letters, the latter with a blank.
 */
const SEARCHES = ["الإسكندرية", "san jose"];
/** Longer than two taps count as one. */
const PAUSE_MS = 800;

const SERVER = "https://server.test";

const app = await serveApp({ servers: SERVER });
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const context = await browser.newContext({
  baseURL: app.origin,
  viewport: { width: 390, height: 844 },
  // The lake's film would count as work.
  reducedMotion: "reduce",
});
await skipOnboarding(context);
const cities = readFileSync(new URL("../../tests/servers/prayer/cities.json", import.meta.url));
/**
 * The size and the digest are worked out from the very bytes that are served, so that the
 * announcement and the file agree.
 */
const sha256 = createHash("sha256").update(cities).digest("hex");
const media = {
  prayerCities: { url: `${SERVER}/wp-content/uploads/cities.json`, bytes: cities.length, sha256, version: 1 },
};
/**
 * Becomes true with the first request that reaches the route. A build that asks no such server
 * leaves it false, and the part about cities is skipped.
 */
let hasServer = false;
await context.route(`${SERVER}/**`, (route) => {
  hasServer = true;
  const { pathname } = new URL(route.request().url());
  if (pathname.endsWith("/cities.json")) return route.fulfill({ body: cities });
  // Only the list of media is answered besides the cities; other requests to the server fail at
  // once.
  return pathname.endsWith("/app-media")
    ? route.fulfill({ json: { schemaVersion: 1, media } })
    : route.abort();
});
const page = await context.newPage();
page.setDefaultTimeout(120_000);
const session = await context.newCDPSession(page);
await session.send("Performance.enable", { timeDomain: "threadTicks" });
const button = (name: string) => page.getByRole("button", { name }).last();

/** What the page's main thread works for it, whatever else the machine does. */
async function measure(action: () => Promise<unknown>): Promise<number> {
  const read = async () => {
    const { metrics } = await session.send("Performance.getMetrics");
    return metrics.find(({ name }) => name === "TaskDuration")!.value * 1000;
  };
  const before = await read();
  await action();
  return (await read()) - before;
}

/** Until the first frame that has the page's title. */
async function open(row: Locator, title: string): Promise<number> {
  await page.waitForTimeout(PAUSE_MS);
  // Finding the row happens before the first reading, so it adds nothing to the figure.
  const element = (await row.elementHandle())!;
  // The press and the wait run in one call inside the page. A heading must match the title
  // exactly, so one that merely contains it does not end the wait.
  return measure(() =>
    element.evaluate(async (pressed, wanted) => {
      (pressed as HTMLElement).click();
      while (
        ![...document.querySelectorAll("[role=heading]")].some(({ textContent }) => textContent === wanted)
      ) {
        await new Promise(requestAnimationFrame);
      }
      // The heading is found before its frame is painted, so one more frame takes the drawing in.
      await new Promise(requestAnimationFrame);
    }, title),
  );
}

await page.goto("/");
const home = await open(button("فتح الإعدادات"), "الإعدادات");
const sections: number[] = [];
// Each section is opened once, so the figure is that of a first opening. Going back is not
// measured, and the pauses keep two presses from being taken for one.
for (const title of SECTIONS) {
  sections.push(await open(button(title), title));
  await page.waitForTimeout(PAUSE_MS);
  await button("رجوع").click();
}
console.log("\nOpening the settings for the first time (200 ms at the most)");
print("their home", `${home.toFixed(0)} ms`);
print("a section, median", `${median(sections).toFixed(0)} ms`);
print("the slowest section", `${Math.max(...sections).toFixed(0)} ms`);

// This opening only leads to the city search, and its figure is dropped.
await open(button("وايلا"), "وايلا");
await page.getByRole("switch", { name: "ذكّرني بالصلاة" }).click();
await button("اختر مدينتك").click();
// Only a build with the test settings has a server to get the cities from.
if (hasServer) {
  await button("تنزيل قائمة المدن").click();
  const keys: number[] = [];
  for (const search of SEARCHES) {
    // Emptying the field is left out of the figures; without it the second search would be typed
    // after the first.
    await page.getByLabel("ابحث عن مدينة").fill("");
    for (const key of search) {
      // What the key before set off gets time to end, so that it does not count for this one.
      await page.waitForTimeout(200);
      keys.push(
        await measure(async () => {
          await page.keyboard.insertText(key);
          // The frame after the key is waited for, so that its work is in the second reading.
          await page.evaluate(() => new Promise(requestAnimationFrame));
        }),
      );
    }
  }
  console.log("\nA key in the search for a city (50 ms at the most)");
  print("median", `${median(keys).toFixed(0)} ms`);
  print("the slowest", `${Math.max(...keys).toFixed(0)} ms`);
}
await browser.close();
app.close();
