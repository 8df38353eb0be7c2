/*
 * Times, in a phone-sized page, how long a course and then a long lesson take to show their
 * headings after a click. A route handler plays the server: it answers catalog and lesson requests
 * and aborts the others to that address. Each round goes from the library into the course, on into
 * the lesson and back again, so that the next one starts where this one did.
 */
import { chromium, type Locator } from "playwright-core";
import { catalogOf, lesson } from "@/guided/catalog/sampleCatalog";
import { skipOnboarding } from "../../tests/pastOnboarding";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";

const ROUNDS = 5;
/** Longer than a page takes to settle, and than two taps count as one. */
const PAUSE_MS = 1200;
const SERVER = "https://server.test";

const catalog = catalogOf(Array.from({ length: 200 }, (_, index) => lesson(`p-${index + 1}`, "text")));
const runs = Array.from({ length: 6 }, (_, index) => ({ text: "كلمات من الشرح ", bold: index % 2 === 1 }));
/**
 * 500 paragraphs of six runs make the 3,000 runs named in the result. Every lesson request gets
 * this same body, whichever lesson it asks for.
 */
const details = {
  version: 1,
  id: "p-1",
  blocks: Array(500).fill({ type: "paragraph", runs }),
  resources: [],
};

const app = await serveApp({ servers: SERVER });
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const context = await browser.newContext({
  baseURL: app.origin,
  viewport: { width: 390, height: 844 },
  reducedMotion: "reduce",
});
await skipOnboarding(context);
// Set up before the page exists, so that even its first catalog request is answered here.
await context.route(`${SERVER}/**`, (route) => {
  const { pathname } = new URL(route.request().url());
  const json = pathname.endsWith("/catalog") ? catalog : pathname.includes("/lessons/") ? details : null;
  // The app is served from another origin than `SERVER`; without this header the browser would
  // keep the answer from it.
  return json ? route.fulfill({ json, headers: { "access-control-allow-origin": "*" } }) : route.abort();
});
const page = await context.newPage();
await page.goto("/library");

/** From the press to the first frame that shows the heading. */
async function open(button: Locator, heading: string): Promise<number> {
  await button.waitFor();
  await page.waitForTimeout(PAUSE_MS);
  // The click and the wait both happen inside the page, so messages between Node and the browser
  // stay out of the time.
  return button.evaluate(async (element, text) => {
    const start = performance.now();
    (element as HTMLElement).click();
    const headings = () => [...document.querySelectorAll("[role=heading]")];
    while (!headings().some((shown) => shown.textContent === text)) await new Promise(requestAnimationFrame);
    // A frame's callbacks run before it is painted, so one more frame is awaited to let the one
    // with the heading reach the screen.
    await new Promise(requestAnimationFrame);
    return performance.now() - start;
  }, heading);
}

const courseTimes: number[] = [];
const lessonTimes: number[] = [];
for (let round = 0; round < ROUNDS; round += 1) {
  courseTimes.push(await open(page.getByRole("button", { name: "فتح دورة" }), "الدروس"));
  // The label may say start or continue, since later rounds come back to a course that has been
  // opened before.
  lessonTimes.push(await open(page.getByRole("button", { name: /^(ابدأ|أكمل) الدورة$/ }), "الشرح"));
  // The first step back leads from the lesson to the course, the second to the library.
  for (let pages = 0; pages < 2; pages += 1) {
    await page.waitForTimeout(PAUSE_MS);
    await page.getByRole("button", { name: "رجوع" }).click();
  }
}
await browser.close();
app.close();

console.log("\nCourses, in a browser (300 ms each at the most)");
print("a course of 200 lessons opens", `${median(courseTimes).toFixed(0)} ms`);
print("a lesson of 3,000 runs opens", `${median(lessonTimes).toFixed(0)} ms`);
