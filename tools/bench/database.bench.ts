/*
 * Compares a read of one row by its key through plain better-sqlite3 with the same read through
 * the app's database layer. Both sides get the same table, the same row and the same number of
 * reads, so the two printed figures can be set side by side.
 */
import SQLite from "better-sqlite3";
import { openDatabase } from "@/platform/database.fake";
import type { Database } from "@/platform/sql";
import { print, time } from "./figures";

const STATEMENTS = 1000;
const RUNS = 15;
/**
 * Turns a run's milliseconds into microseconds for one read: 2 ms for 1,000 reads gives 2.0 µs.
 */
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
    // Awaited one at a time, so each read bears the full cost of its own promise.
    await database.first("SELECT name FROM item WHERE id = ?", [1]);
  }
}
const database = await openDatabase("bench.db");
await database.exec(
  "CREATE TABLE item (id INTEGER PRIMARY KEY, name TEXT); INSERT INTO item (name) VALUES ('one')",
);
const layered = await time(RUNS, () => read(database));

console.log("\nDatabase, each of 1,000 reads one after another");
print("one read, plain SQLite", perStatement(bare));
print("the same through the app's layer", perStatement(layered));
