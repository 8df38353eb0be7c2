import {
  type Database,
  DatabaseError,
  type DatabaseErrorCode,
  shareConnection,
  type SqlParams,
  toDatabaseError,
} from "./sql";

interface Answer {
  id: number;
  result?: unknown;
  error?: { code: DatabaseErrorCode | null; message: string };
}

interface Waiting {
  resolve(result: unknown): void;
  reject(error: DatabaseError): void;
}

type Action = "open" | "close" | "exec" | "run" | "first" | "all";

const waiting = new Map<number, Waiting>();
// `public/index.html` starts the first worker, so that it gets ready while the app loads.
let worker: Worker | null = connect((globalThis as { databaseWorker?: Worker }).databaseWorker);
let calls = 0;

/** The open databases, and whether a transaction goes on in them. */
const open = new Map<string, { isInTransaction: boolean; isInterrupted: boolean }>();

export async function openDatabase(name: string): Promise<Database> {
  // Asks the browser not to clear the data away when space runs short.
  void navigator.storage?.persist?.().catch(() => undefined);
  await call(name, "open");
  open.set(name, { isInTransaction: false, isInterrupted: false });
  return shareConnection({
    exec: (sql) => call(name, "exec", sql),
    run: (sql, params) => call(name, "run", sql, params),
    first: (sql, params) => call(name, "first", sql, params),
    all: (sql, params) => call(name, "all", sql, params),
    close: () => {
      open.delete(name);
      return call(name, "close");
    },
    keepsOrder: true,
  });
}

function call<T>(name: string, action: Action, sql = "", params: SqlParams = []): Promise<T> {
  const database = open.get(name);
  if (database) {
    if (sql === "ROLLBACK") database.isInterrupted = false;
    // The rest of a transaction must not be written without its beginning.
    if (database.isInterrupted)
      return Promise.reject(new DatabaseError("failed", "The transaction was lost."));
    if (sql === "BEGIN IMMEDIATE") database.isInTransaction = true;
    if (sql === "COMMIT" || sql === "ROLLBACK") database.isInTransaction = false;
  }
  return new Promise<unknown>((resolve, reject) => {
    const id = (calls += 1);
    waiting.set(id, { resolve, reject });
    worker ??= reconnect();
    worker.postMessage({ id, name, action, sql, params });
  }) as Promise<T>;
}

/** A new worker has no database open; what is sent right behind waits for them. */
function reconnect(): Worker {
  const started = connect();
  for (const name of open.keys()) started.postMessage({ id: 0, name, action: "open" });
  return started;
}

function connect(started = new Worker("/workers/database.js", { type: "module" })): Worker {
  started.onmessage = ({ data: { id, result, error } }: MessageEvent<Answer>) => {
    const call = waiting.get(id);
    waiting.delete(id);
    if (!error) call?.resolve(result);
    else
      call?.reject(
        error.code ? new DatabaseError(error.code, error.message) : toDatabaseError(error.message),
      );
  };
  started.onerror = (event) => {
    // The worker itself did not load or died, and with it everything it was asked.
    worker = null;
    started.terminate();
    for (const database of open.values()) database.isInterrupted = database.isInTransaction;
    const error = new DatabaseError("failed", event.message || "The database worker could not be started.");
    for (const call of waiting.values()) call.reject(error);
    waiting.clear();
  };
  return started;
}
