/*
 * Times single-row reads through the app's database inside a real browser page. The database is
 * opened and filled once, outside the timing, and each timed call then runs a whole batch of reads
 * on it within the page.
 */
import { chromium } from "playwright-core";
import type { Database } from "@/platform/sql";
import type { device as Device } from "../../tests/browser/devicePage";
import { openDevice } from "../../tests/browser/openDevice";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { print, time } from "./figures";

declare const device: typeof Device;

const STATEMENTS = 1000;
const RUNS = 15;

const server = await serveApp();
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const page = await browser.newPage({ baseURL: server.origin });
await openDevice(page);
await page.evaluate(async () => {
  const opened = await device.openDatabase("bench.db");
  await opened.exec(
    "CREATE TABLE item (id INTEGER PRIMARY KEY, name TEXT); INSERT INTO item (name) VALUES ('one')",
  );
  // An open database cannot be handed back to Node, since `evaluate` returns only what can be
  // serialized; it stays on the page's global object for the later calls.
  Object.assign(globalThis, { opened });
});
/**
 * The clock runs in Node, so a run includes one round trip to the page, shared out over its 1,000
 * reads.
 */
const inBrowser = await time(RUNS, () =>
  page.evaluate(async (statements) => {
    const { opened } = globalThis as unknown as { opened: Database };
    for (let count = 0; count < statements; count += 1) {
      await opened.first("SELECT name FROM item WHERE id = ?", [1]);
    }
  }, STATEMENTS),
);
await browser.close();
server.close();

console.log("\nDatabase in a browser, each of 1,000 reads one after another");
print("one read, worker included", `${((inBrowser / STATEMENTS) * 1000).toFixed(1)} µs`);
