import SQLite from "better-sqlite3";
import { chromium } from "playwright-core";
import type { Database } from "@/platform/sql";
import { openDatabase } from "@/platform/database.fake";
import type { device as Device } from "../../tests/browser/devicePage";
import { openDevice } from "../../tests/browser/openDevice";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { print, time } from "./figures";

declare const device: typeof Device;

const STATEMENTS = 1000;
const RUNS = 15;
const perStatement = (ms: number) => `${((ms / STATEMENTS) * 1000).toFixed(1)} µs`;

const plain = new SQLite(":memory:");
plain.exec("CREATE TABLE item (id INTEGER PRIMARY KEY, name TEXT)");
plain.exec("INSERT INTO item (name) VALUES ('one')");
const statement = plain.prepare("SELECT name FROM item WHERE id = ?");
const bare = await time(RUNS, () => {
  for (let count = 0; count < STATEMENTS; count += 1) statement.get(1);
});

async function read(database: Database): Promise<void> {
  for (let count = 0; count < STATEMENTS; count += 1) {
    await database.first("SELECT name FROM item WHERE id = ?", [1]);
  }
}
const database = await openDatabase("bench.db");
await database.exec(
  "CREATE TABLE item (id INTEGER PRIMARY KEY, name TEXT); INSERT INTO item (name) VALUES ('one')",
);
const layered = await time(RUNS, () => read(database));

const server = await serveApp();
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const page = await browser.newPage({ baseURL: server.origin });
await openDevice(page);
await page.evaluate(async () => {
  const opened = await device.openDatabase("bench.db");
  await opened.exec(
    "CREATE TABLE item (id INTEGER PRIMARY KEY, name TEXT); INSERT INTO item (name) VALUES ('one')",
  );
  Object.assign(globalThis, { opened });
});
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

console.log("\nDatabase, each of 1,000 reads one after another");
print("one read, plain SQLite", perStatement(bare));
print("the same through the app's layer", perStatement(layered));
print("the same in a browser, worker included", perStatement(inBrowser));
