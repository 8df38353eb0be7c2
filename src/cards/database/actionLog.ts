/*
 * Keeps a log of changes so that they can be undone later and so that none runs twice under the
 * same operation id. A change and its log entry are written in one transaction, with the states
 * around it stored as JSON text. Readers turn the rows back into actions. Undoing only sets a time
 * on the entry here; restoring the state is left to the caller.
 */
import { withCardImageFiles } from "@/cards/images/cardImages";
import { parseJson } from "@/core/parse";
import type { SqlRunner } from "@/platform/sql";
import { getDatabase } from "./cardsDatabase";

/**
 * Subtracted from the `createdAt` of the action being logged, so it has the same unit.
 */
const KEPT_FOR = 604_800_000;

/** A change that can be undone, with the states around it as its kind defines them. */
export interface LoggedAction {
  /**
   * The primary key of the log: a caller that retries must pass the same id to be recognised.
   */
  operationId: string;
  kind: string;
  createdAt: number;
  before: unknown;
  after: unknown;
  /**
   * Null until the action is marked as undone. An undone entry still blocks its operation id.
   */
  undoneAt: number | null;
}

/**
 * The row as SQLite returns it, with both states still as JSON text.
 */
interface ActionRow {
  operation_id: string;
  kind: string;
  created_at: number;
  before_state: string | null;
  after_state: string | null;
  undone_at: number | null;
}

/** Runs the change and logs it in one transaction; false when that operation ran before. */
export function runLoggedAction(
  entry: Pick<LoggedAction, "operationId" | "kind" | "createdAt"> &
    Partial<Pick<LoggedAction, "before" | "after">>,
  change: (runner: SqlRunner) => Promise<unknown>,
): Promise<boolean> {
  return withCardImageFiles(async () => {
    const database = await getDatabase();
    const ran = await database.transaction(async (runner) => {
      // The lookup shares the transaction with the change. `change` has to write through the given
      // runner, or its writes would not be rolled back with the entry.
      const logged = await runner.first("SELECT 1 FROM action_log WHERE operation_id = ?", [
        entry.operationId,
      ]);
      if (logged) return false;
      await change(runner);
      // The values go in by position, so they must follow the column order of action_log in the
      // schema; the final NULL is `undone_at`. A state left out is stored as the text "null".
      await runner.run("INSERT INTO action_log VALUES (?, ?, ?, ?, ?, NULL)", [
        entry.operationId,
        entry.kind,
        entry.createdAt,
        JSON.stringify(entry.before ?? null),
        JSON.stringify(entry.after ?? null),
      ]);
      return true;
    });
    // Old entries go after the transaction, and a failure here is swallowed, since the change is
    // already stored and must not be reported as failed.
    await database
      .run("DELETE FROM action_log WHERE created_at < ?", [entry.createdAt - KEPT_FOR])
      .catch(() => undefined);
    return ran;
  });
}

export async function readAction(operationId: string): Promise<LoggedAction | null> {
  const database = await getDatabase();
  const row = await database.first<ActionRow>("SELECT * FROM action_log WHERE operation_id = ?", [
    operationId,
  ]);
  return row && mapActionRow(row);
}

/**
 * Oldest first, including an action logged exactly at `since`; undone ones are returned too.
 */
export async function loadRecentActions(since: number): Promise<LoggedAction[]> {
  const database = await getDatabase();
  const rows = await database.all<ActionRow>(
    "SELECT * FROM action_log WHERE created_at >= ? ORDER BY created_at",
    [since],
  );
  return rows.map(mapActionRow);
}

/**
 * An unknown id changes nothing and raises no error.
 */
export async function markActionUndone(operationId: string, time: number): Promise<void> {
  const database = await getDatabase();
  await database.run("UPDATE action_log SET undone_at = ? WHERE operation_id = ?", [time, operationId]);
}

function mapActionRow(row: ActionRow): LoggedAction {
  return {
    operationId: row.operation_id,
    kind: row.kind,
    createdAt: row.created_at,
    before: parseState(row.before_state),
    after: parseState(row.after_state),
    undoneAt: row.undone_at,
  };
}

function parseState(text: string | null): unknown {
  // An empty column, a stored "null" and a parse result of undefined all come out as null.
  return text === null ? null : (parseJson(text) ?? null);
}
