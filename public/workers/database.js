/**
 * The app's databases in a browser. Only a worker may use the private file system this fast,
 * and only one page at a time: a lock tells whose turn it is.
 */
import initSqlite from "./sqlite/index.js";

/** A page that is just being reloaded gives its lock back within this time: a busy worker is ended after 2 seconds. */
const LOCK_WAIT_MS = 3000;
const FILES_RETRY_MS = 100;
const QUIET_MS = 500;

const open = new Map();
/** What is just being opened: statements that were sent right behind wait for it. */
const opening = new Map();
let releaseLock = null;
let library = null;
let quiet = 0;
let ready = start();
// Told to whoever calls; until then nobody waits for it.
ready.catch(() => undefined);

onmessage = async ({ data: { id, name, action, sql, params } }) => {
  try {
    ready ??= start();
    const { sqlite, pool } = await ready;
    if (action !== "open") await opening.get(name);
    postMessage({ id, result: await ACTIONS[action]({ sqlite, pool, name, sql, params }) });
  } catch (error) {
    postMessage({ id, error: await describe(error) });
  }
  clearTimeout(quiet);
  quiet = setTimeout(emptyLogs, QUIET_MS);
};

/** The next start reads each write-ahead log from end to end before it can answer. */
function emptyLogs() {
  for (const { database } of open.values()) {
    try {
      database.exec("PRAGMA wal_checkpoint(TRUNCATE)");
    } catch {
      // A transaction goes on, or the disk is full: the log stays whole, and there is a next time.
    }
  }
}

const ACTIONS = {
  /** Answers whether an earlier page has made it. */
  open({ pool, name }) {
    if (open.has(name)) return open.get(name).isOld;
    if (!opening.has(name)) opening.set(name, openFile(pool, name).finally(() => opening.delete(name)));
    return opening.get(name);
  },
  close({ name }) {
    const entry = open.get(name);
    if (!entry) return;
    for (const statement of entry.statements.values()) statement.finalize();
    entry.database.close();
    open.delete(name);
  },
  exec({ name, sql }) {
    entryOf(name).database.exec(sql);
  },
  run({ sqlite, name, sql, params }) {
    withStatement(name, sql, params, (statement) => {
      while (statement.step());
    });
    const { database } = entryOf(name);
    return {
      changes: database.changes(),
      lastInsertRowId: Number(sqlite.capi.sqlite3_last_insert_rowid(database)),
    };
  },
  first: ({ name, sql, params }) =>
    withStatement(name, sql, params, (statement) => (statement.step() ? statement.get({}) : null)),
  all: ({ name, sql, params }) =>
    withStatement(name, sql, params, (statement) => {
      const rows = [];
      while (statement.step()) rows.push(statement.get({}));
      return rows;
    }),
};

async function openFile(pool, name) {
  // A new one needs a place for its log too, and at first for a journal. More would hold up every start.
  const files = pool.getFileNames();
  const isOld = files.includes(`/${name}`);
  const isWhole = isOld && files.includes(`/${name}-wal`);
  if (!isWhole && pool.getCapacity() - files.length < 3) await pool.addCapacity(3);
  const database = new pool.OpfsSAHPoolDb(`/${name}`);
  try {
    // With a write-ahead log a write need not wait for the disk; like everything a browser keeps,
    // it can lose its last seconds when the power fails, but not its order. Here SQLite can keep
    // such a log only for itself alone, and must hear that first.
    database.exec(
      "PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL",
    );
  } catch (error) {
    database.close();
    throw error;
  }
  open.set(name, { database, statements: new Map(), isOld });
  return isOld;
}

function entryOf(name) {
  const entry = open.get(name);
  if (!entry) throw new Error(`Access to closed resource: ${name}`);
  return entry;
}

function withStatement(name, sql, params, work) {
  const { database, statements } = entryOf(name);
  let statement = statements.get(sql);
  if (!statement) {
    statement = database.prepare(sql);
    statements.set(sql, statement);
    if (statements.size > 200) {
      const [oldest, unused] = statements.entries().next().value;
      statements.delete(oldest);
      unused.finalize();
    }
  }
  try {
    if (params.length > 0) statement.bind(params);
    return work(statement);
  } finally {
    // Also after an error; what the statement holds would block others.
    try {
      statement.reset();
    } catch {
      // Tells the error of the last step a second time.
    }
    statement.clearBindings();
  }
}

async function start() {
  if (!navigator.storage?.getDirectory || !navigator.locks) {
    throw coded("unsupported", "This browser has no private file system for the app's databases.");
  }
  try {
    // Not only once it is this page's turn: by then a new version of the app may have taken the file's place.
    library ??= loadSqlite();
    library.then(
      () => postMessage({ hasCode: true }),
      () => (library = null),
    );
    await askForFiles();
    await takeLock();
    const sqlite = await library;
    return { sqlite, pool: await openPool(sqlite) };
  } catch (error) {
    // The next call tries again: the other page may be closed by then.
    ready = null;
    releaseLock?.();
    throw error;
  }
}

/** A private window may have files that it opens for nobody. Any other may fail once, by the same error. */
async function askForFiles() {
  const ask = () => navigator.storage.getDirectory();
  await ask()
    .catch(() => pause(FILES_RETRY_MS).then(ask))
    .catch(() => {
      throw coded("unsupported", "This window keeps no files.");
    });
}

function pause(duration) {
  return new Promise((resolve) => setTimeout(resolve, duration));
}

/** A worker that `start.js` has not begun fetches all of SQLite itself; so does one whose try failed. */
async function loadSqlite() {
  const code = await self.sqliteCode?.catch(() => null);
  if (!code) return initSqlite();
  return initSqlite({ instantiateWasm: (imports, use) => use(new WebAssembly.Instance(code, imports)) });
}

/** The page before can hold its files a moment longer than its lock. */
async function openPool(sqlite) {
  const deadline = performance.now() + LOCK_WAIT_MS;
  for (;;) {
    try {
      return await sqlite.installOpfsSAHPoolVfs({
        name: "ostrel",
        directory: "databases",
        initialCapacity: 7,
        // Without it, a failure here deletes every database.
        preserveOnInitFailure: true,
        forceReinitIfPreviouslyFailed: true,
        // Its errors reach us as well; a wait for the files is none.
        verbosity: 0,
      });
    } catch (error) {
      if (error?.name !== "NoModificationAllowedError") throw error;
      if (performance.now() > deadline) throw heldElsewhere();
      await pause(FILES_RETRY_MS);
    }
  }
}

function takeLock() {
  return new Promise((resolve, reject) => {
    navigator.locks
      .request("ostrel-databases", { signal: AbortSignal.timeout(LOCK_WAIT_MS) }, () => {
        resolve();
        return new Promise((release) => (releaseLock = release));
      })
      .catch(() => reject(heldElsewhere()));
  });
}

function heldElsewhere() {
  return coded("elsewhere", "The app is open in another tab or window.");
}

function coded(code, message) {
  return Object.assign(new Error(message), { code });
}

async function describe(error) {
  const message = error instanceof Error ? error.message : String(error);
  if (error?.name === "QuotaExceededError") return { code: "full", message };
  if (error?.code) return { code: error.code, message };
  // A full disk is reported like any other failed write.
  if (/SQLITE_IOERR/.test(message) && !(await hasRoom())) return { code: "full", message };
  return { code: null, message };
}

/** Tries it out: the browser's own figures are rounded so far that they say nothing. */
async function hasRoom() {
  const sample = new Uint8Array(1024 * 1024);
  try {
    const folder = await navigator.storage.getDirectory();
    const handle = await folder.getFileHandle("room", { create: true });
    const file = await handle.createSyncAccessHandle();
    const written = file.write(sample);
    file.truncate(0);
    file.close();
    return written === sample.length;
  } catch {
    return false;
  }
}
