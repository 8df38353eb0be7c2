import { createQueue } from "@/core/async/queue";

export type SqlValue = string | number | null | Uint8Array;
export type SqlParams = readonly SqlValue[];

export interface SqlChange {
  changes: number;
  lastInsertRowId: number;
}

export interface SqlRunner {
  /** One or more statements without values. */
  exec(sql: string): Promise<void>;
  run(sql: string, params?: SqlParams): Promise<SqlChange>;
  first<T>(sql: string, params?: SqlParams): Promise<T | null>;
  all<T>(sql: string, params?: SqlParams): Promise<T[]>;
}

export interface Database extends SqlRunner {
  /**
   * Everything that `work` does through its runner happens or none of it; statements of
   * all other callers wait. Inside `work`, use only the runner it is given: the database
   * itself would wait for ever.
   */
  transaction<T>(work: (runner: SqlRunner) => Promise<T>): Promise<T>;
  close(): Promise<void>;
}

/**
 * - `elsewhere`: another tab or window holds the data
 * - `damaged`: the file is no database or is malformed
 * - `full`: no space left
 * - `unsupported`: this browser has nowhere to keep it
 * - `failed`: anything else, a refused statement included
 */
export type DatabaseErrorCode = "elsewhere" | "damaged" | "full" | "unsupported" | "failed";

export class DatabaseError extends Error {
  override name = "DatabaseError";
  constructor(
    readonly code: DatabaseErrorCode,
    message: string,
    options?: ErrorOptions,
  ) {
    super(message, options);
  }
}

export function toDatabaseError(error: unknown): DatabaseError {
  if (error instanceof DatabaseError) return error;
  const message = error instanceof Error ? error.message : String(error);
  return new DatabaseError(codeOf(message), message, { cause: error });
}

function codeOf(message: string): DatabaseErrorCode {
  if (/not a database|malformed|SQLITE_(CORRUPT|NOTADB)/i.test(message)) return "damaged";
  if (/is full|SQLITE_FULL|quota/i.test(message)) return "full";
  return "failed";
}

interface Connection extends SqlRunner {
  close(): Promise<void>;
  /** It runs statements one by one as they were sent, so the next can be sent before an answer is back. */
  keepsOrder?: boolean;
}

/** One connection that many callers share: one statement or one whole transaction at a time. */
export function shareConnection(connection: Connection): Database {
  const queue = createQueue();
  function send<T>(statement: () => Promise<T>): Promise<T> {
    if (!connection.keepsOrder) return queue(statement);
    return new Promise((resolve) => void queue(async () => resolve(statement())));
  }
  const runner: SqlRunner = {
    exec: (sql) => translated(connection.exec(sql)),
    run: (sql, params) => translated(connection.run(sql, params)),
    first: (sql, params) => translated(connection.first(sql, params)),
    all: (sql, params) => translated(connection.all(sql, params)),
  };
  return {
    exec: (sql) => send(() => runner.exec(sql)),
    run: (sql, params) => send(() => runner.run(sql, params)),
    first: (sql, params) => send(() => runner.first(sql, params)),
    all: (sql, params) => send(() => runner.all(sql, params)),
    close: () => queue(() => translated(connection.close())),
    transaction: (work) =>
      queue(async () => {
        await runner.exec("BEGIN IMMEDIATE");
        try {
          const result = await work(runner);
          await runner.exec("COMMIT");
          return result;
        } catch (error) {
          // SQLite may have rolled back by itself; the first error is the one to tell.
          await runner.exec("ROLLBACK").catch(() => undefined);
          throw error;
        }
      }),
  };
}

async function translated<T>(work: Promise<T>): Promise<T> {
  try {
    return await work;
  } catch (error) {
    throw toDatabaseError(error);
  }
}
