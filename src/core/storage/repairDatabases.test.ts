/*
 * Damages real SQLite files at the level of bytes and checks what a repair saves from them. Each
 * test writes a file into a temporary folder, spoils it while no connection is open, hands it to
 * the fake platform under one of two database names, runs `repairDatabases`, and looks at the
 * result through `openUserDatabase`. The names are shared between tests, so the databases and the
 * list of damaged ones are reset before each.
 */
import SQLite from "better-sqlite3";
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { openDatabase, resetDatabases } from "@/platform/database.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { repairDatabases } from "./repairDatabases";
import { damagedDatabases, openUserDatabase } from "./userDatabase";

const folder = mkdtempSync(join(tmpdir(), "damaged-"));
const NOTES = "ostrel-planning.db";
const CARDS = "ostrel-cards-v1.db";
const ROWS = 20_000;

/**
 * The tables cover the ways a copy has to go: by `rowid`, by primary key where there is none,
 * through a search index that is rebuilt, and with a trigger. The column `order` is an SQL
 * keyword, so the copy must quote it as well.
 */
function storeRows(file: string) {
  const database = new SQLite(file);
  database.exec(`
    CREATE TABLE notes (id TEXT PRIMARY KEY NOT NULL, "order" INTEGER, text TEXT NOT NULL);
    CREATE TABLE days (day TEXT, id TEXT, note TEXT, PRIMARY KEY (day, id)) WITHOUT ROWID;
    CREATE VIRTUAL TABLE notes_fts USING fts5(text, content = 'notes', content_rowid = 'rowid');
    CREATE TRIGGER notes_fts_insert AFTER INSERT ON notes BEGIN
      INSERT INTO notes_fts (rowid, text) VALUES (NEW.rowid, NEW.text);
    END;
    CREATE TABLE lists (name TEXT);
    INSERT INTO lists VALUES ('قائمة1'), ('قائمة 12'), ('قائمة3');
    PRAGMA user_version = 3;
  `);
  const note = database.prepare("INSERT INTO notes VALUES (?, ?, ?)");
  const day = database.prepare("INSERT INTO days VALUES (?, ?, ?)");
  database.transaction(() => {
    for (let n = 0; n < ROWS; n += 1) {
      // Six digits make text order equal number order, and give the id the fixed length on which
      // `misnumber` counts.
      const id = String(n).padStart(6, "0");
      note.run(id, n, `ملاحظة${n}`);
      day.run(id, "x", "يوم");
    }
  })();
  database.close();
}

/** Overwrites one page in the middle of the rows that hold the text, or only its second half. */
function damage(file: string, text: string, isHalf = false) {
  const bytes = readFileSync(file);
  const at = bytes.indexOf(text);
  // Rounds down to the start of a 4096-byte page: a text at 10000 gives 8192, so bytes 8192 to
  // 12287 are overwritten, or only those from 10240 on for a half.
  const page = at - (at % 4096);
  writeFileSync(file, bytes.fill("junk", isHalf ? page + 2048 : page, page + 4096));
}

/** Turns one bit in the number of the row that holds the text: it now claims to lie thousands of rows further on. */
function misnumber(file: string, text: string) {
  const bytes = readFileSync(file);
  // The number's first byte, before its second, the four of the row's form, and the two columns before the text.
  const at = bytes.indexOf(text) - 14;
  // Note 6000 is row 6001, stored as the bytes 0xAE 0x71. The flip makes them 0xEE 0x71, which
  // reads as 14193, 8192 too many.
  writeFileSync(file, bytes.fill(bytes[at]! ^ 0x40, at, at + 1));
}

beforeEach(() => {
  keyValueStore.reset();
  // A repair opens them all.
  resetDatabases();
  damagedDatabases.set([]);
});

afterAll(() => rmSync(folder, { recursive: true }));

test("a repair keeps all rows but those of the damaged pages, and the damaged file", async () => {
  const file = join(folder, NOTES);
  storeRows(file);
  for (const part of [0.25, 0.5, 0.9]) damage(file, `ملاحظة${ROWS * part}`);
  misnumber(file, `ملاحظة${ROWS * 0.3}`);
  // What is left of this one leads back to where the reading came from.
  damage(file, "قائمة1", true);
  const before = readFileSync(file);
  await openDatabase(NOTES, file);
  const damaged = await openUserDatabase(NOTES);
  // A full scan has to meet a damaged page, and its failure puts the name on the list checked
  // next.
  await expect(damaged.all("SELECT * FROM notes")).rejects.toThrow();
  expect(damagedDatabases.get()).toEqual([NOTES]);

  await repairDatabases();
  const repaired = await openUserDatabase(NOTES);
  const rows = await repaired.all<{ order: number }>('SELECT "order" FROM notes ORDER BY rowid');
  // A row takes about 34 bytes, so a page holds some 120 and the three overwritten pages some 360;
  // 900 leaves room.
  expect(rows.length).toBeGreaterThan(ROWS - 900);
  expect(rows.map(({ order }) => order)).toEqual(rows.map(({ order }) => order).sort((a, b) => a - b));
  expect(await repaired.first("SELECT count(*) AS count FROM days")).toEqual({ count: ROWS });
  // The new word is found below only if the trigger was created again; the old one needs the
  // rebuilt index.
  await repaired.run("INSERT INTO notes VALUES ('new', -1, 'جديد')");
  for (const word of ["ملاحظة7", "جديد"]) {
    expect(await repaired.all("SELECT text FROM notes_fts WHERE notes_fts MATCH ?", [word])).toEqual([
      { text: word },
    ]);
  }
  expect(await repaired.first("PRAGMA user_version")).toEqual({ user_version: 3 });
  expect(readFileSync(file).equals(before)).toBe(true);
});

test("a repair finds damage that nothing has read yet", async () => {
  const file = join(folder, "unread");
  storeRows(file);
  damage(file, `ملاحظة${ROWS / 2}`);
  await openDatabase(NOTES, file);
  // No query has failed yet, so the list of damaged databases is still empty and the repair has to
  // look for itself.
  await repairDatabases();
  expect(await (await openUserDatabase(NOTES)).all("SELECT * FROM notes")).not.toHaveLength(ROWS);
});

test("a database that has lost its tables' names begins anew, with its first version", async () => {
  const file = join(folder, CARDS);
  storeRows(file);
  const bytes = readFileSync(file);
  // The header, with the version, lies before them.
  writeFileSync(file, bytes.fill(0xff, 100, 4096));
  await openDatabase(CARDS, file);
  await repairDatabases();
  // The 3 in the header is not carried over when no table was found; with it, an empty database
  // would pass for one already set up.
  expect(await (await openUserDatabase(CARDS)).first("PRAGMA user_version")).toEqual({ user_version: 0 });
});

test("a file that is no database any more gives way to an empty one, also before a page has needed it", async () => {
  const file = join(folder, CARDS);
  writeFileSync(file, "junk".repeat(2048));
  await openDatabase(CARDS, file);
  await repairDatabases();
  await (await openUserDatabase(CARDS)).exec("CREATE TABLE a (b)");
});
