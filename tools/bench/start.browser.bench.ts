import { chromium, type Page } from "playwright-core";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";

const RUNS = 7;

/** Until the timer's tab can be tapped, which the launch screen prevents before. */
async function open(page: Page): Promise<number> {
  const start = performance.now();
  await page.goto("/");
  await page.getByRole("tab", { name: "المؤقت" }).click({ trial: true });
  return performance.now() - start;
}

const server = await serveApp();
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const first: number[] = [];
const later: number[] = [];
for (let run = 0; run < RUNS; run += 1) {
  const context = await browser.newContext({ baseURL: server.origin, viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  first.push(await open(page));
  later.push(await open(page));
  await context.close();
}
await browser.close();
server.close();

console.log("\nOpening the app in a browser");
print("first visit, to the first screen", `${Math.round(median(first))} ms`);
print("later visit", `${Math.round(median(later))} ms`);
