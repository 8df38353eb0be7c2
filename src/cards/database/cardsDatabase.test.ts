/*
 * Tests the opening of the cards database against a fake platform: the version check, the retry
 * after a failure, and the added column.
 */
import { openDatabase, resetDatabases } from "@/platform/database.fake";
import { CARDS_DATABASE_NAME, getDatabase, initializeCardsDatabase } from "./cardsDatabase";

afterEach(resetDatabases);

test("a file of a newer app is refused untouched, and tried again by the next caller", async () => {
  const file = await openDatabase(CARDS_DATABASE_NAME);
  // One above the version that this code writes, so the opening must fail.
  await file.exec("PRAGMA user_version = 2");
  await expect(getDatabase()).rejects.toThrow("Cards database was created by a newer app version");
  // No table exists, which shows that the version is checked before the schema runs.
  expect(await file.all("SELECT name FROM sqlite_master")).toEqual([]);
  await file.exec("PRAGMA user_version = 0");
  const database = await getDatabase();
  expect(await database.first("PRAGMA user_version")).toEqual({ user_version: 1 });
  expect(await getDatabase()).toBe(database);
});

test("a file from before answers had a day is brought up to date, once", async () => {
  const file = await openDatabase(CARDS_DATABASE_NAME);
  await initializeCardsDatabase(file);
  // Recreates the older table. The schema's IF NOT EXISTS would leave it as it is, so the column
  // has to come from the separate step.
  await file.exec("ALTER TABLE review_log DROP COLUMN day");
  await initializeCardsDatabase(file);
  await initializeCardsDatabase(file);
  // The query would fail without the column; the empty result only means that there are no
  // answers.
  expect(await file.all("SELECT day FROM review_log")).toEqual([]);
});
