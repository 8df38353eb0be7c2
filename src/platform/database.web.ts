import { awaitArrival } from "./arrivals.web";
import {
  type Database,
  DatabaseError,
  type DatabaseErrorCode,
  shareConnection,
  type SqlParams,
  toDatabaseError,
} from "./sql";

interface Answer {
  /** Missing in what answers no call of this module. */
  id?: number;
  /** Told once, when all of the worker's code is there. */
  hasCode?: boolean;
  result?: unknown;
  error?: { code: DatabaseErrorCode | null; message: string };
}

interface Waiting {
  resolve(result: unknown): void;
  reject(error: DatabaseError): void;
}

type Action = "open" | "close" | "exec" | "run" | "first" | "all";

const waiting = new Map<number, Waiting>();
/** Whether the worker has ever answered. One that has may take its time over a long task. */
let hasAnswered = false;
/** Until this settles the worker's code is on its way, which takes long on a slow line. */
let codeArrival: Promise<void>;
// `public/index.html` starts the first worker, so that it gets ready while the app loads.
let worker: Worker | null = connect((globalThis as { databaseWorker?: Worker }).databaseWorker);
let calls = 0;

/** The app's start waits for its databases, and goes on without those that can't be opened. */
const OPENING_LIMIT_MS = 10_000;

/** The open databases, and whether a transaction goes on in them. */
const open = new Map<string, { isInTransaction: boolean; isInterrupted: boolean }>();

export async function openDatabase(name: string): Promise<Database> {
  const opening = call<boolean>(name, "open");
  const asked = worker;
  function giveUp() {
    if (asked && asked === worker && !hasAnswered) drop(asked, "The database worker does not answer.");
  }
  void codeArrival.then(() => setTimeout(giveUp, OPENING_LIMIT_MS));
  const isOld = await opening;
  // Asks the browser not to clear the data away when space runs short. Firefox passes the question on to the
  // user, and a newcomer has nothing to lose yet.
  if (isOld) void navigator.storage.persist?.().catch(() => undefined);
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
    if (sql === "COMMIT" || sql === "ROLLBACK") database.isInTransaction = false;
  }
  const answer = new Promise<unknown>((resolve, reject) => {
    const id = (calls += 1);
    waiting.set(id, { resolve, reject });
    worker ??= reconnect();
    worker.postMessage({ id, name, action, sql, params });
  }) as Promise<T>;
  // Only now: of a transaction that never began nothing is lost.
  if (database && sql === "BEGIN IMMEDIATE")
    answer.then(
      () => (database.isInTransaction = true),
      () => undefined,
    );
  return answer;
}

/** A new worker has no database open; what is sent right behind waits for them. */
function reconnect(): Worker {
  const started = connect();
  for (const name of open.keys()) started.postMessage({ id: 0, name, action: "open" });
  return started;
}

function connect(
  started: Worker & { hasCode?: boolean } = new Worker("/workers/database.js", { type: "module" }),
): Worker {
  hasAnswered = false;
  let noteArrival = () => {};
  codeArrival = awaitArrival(new Promise<void>((resolve) => (noteArrival = resolve)));
  if (started.hasCode) noteArrival();
  started.onmessage = ({ data: { id, hasCode, result, error } }: MessageEvent<Answer>) => {
    // An answer may also tell that its code has not come.
    if (hasCode || id !== undefined) noteArrival();
    if (id === undefined) return;
    hasAnswered = true;
    const call = waiting.get(id);
    waiting.delete(id);
    if (!error) call?.resolve(result);
    else
      call?.reject(
        error.code ? new DatabaseError(error.code, error.message) : toDatabaseError(error.message),
      );
  };
  started.onerror = (event) => {
    noteArrival();
    drop(started, event.message || "The database worker could not be started.");
  };
  return started;
}

/** The worker did not load or has died, and with it everything it was asked. */
function drop(dead: Worker, reason: string): void {
  worker = null;
  dead.terminate();
  for (const database of open.values()) database.isInterrupted = database.isInTransaction;
  const error = new DatabaseError("failed", reason);
  for (const call of waiting.values()) call.reject(error);
  waiting.clear();
}
