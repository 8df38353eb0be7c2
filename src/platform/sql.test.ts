/*
 * Checks that a shared connection keeps a transaction apart from a statement sent meanwhile.
 */
import { openDatabase, resetDatabases } from "./database.fake";

afterEach(resetDatabases);

test("statements of others wait for a transaction and survive its rollback", async () => {
  const database = await openDatabase("test.db");
  await database.exec("CREATE TABLE item (name TEXT UNIQUE)");
  const failing = database.transaction(async (runner) => {
    await runner.run("INSERT INTO item VALUES (?)", ["inside"]);
    // Keeps the transaction open while the statement below is sent; were that one not queued, the
    // rollback would take "outside" too.
    await new Promise((resolve) => setTimeout(resolve, 5));
    // Breaks UNIQUE, which fails the transaction.
    await runner.run("INSERT INTO item VALUES (?)", ["inside"]);
  });
  const outside = database.run("INSERT INTO item VALUES (?)", ["outside"]);
  await expect(failing).rejects.toMatchObject({ name: "DatabaseError", code: "failed" });
  expect(await outside).toMatchObject({ changes: 1 });
  expect(await database.all("SELECT name FROM item")).toEqual([{ name: "outside" }]);
});
