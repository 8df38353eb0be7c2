import { openUserDatabase } from "@/core/storage/userDatabase";
import { PLANNING_DATA_VERSION, type PlanningData } from "@/planning/model/planningData";
import type { Database, SqlRunner, SqlValue } from "@/platform/sql";
import { migratePlanningDatabase } from "./migratePlanningDatabase";
import { getPlanningPersistenceChanges } from "./planningChanges";
import {
  INTENTION_COLUMNS,
  type IntentionValues,
  mapIntentionRow,
  mapOccurrenceStateRow,
  STATE_COLUMNS,
  type StateValues,
  toIntentionRow,
  toStateRow,
} from "./planningRows";
import { recoverStoredPlanningData } from "./recoverStoredPlanningData";

export const PLANNING_DATABASE_NAME = "ostrel-planning.db";
const PAGE_ROWS = 2500;
const ROWS_PER_INSERT = 50;

export type PlanningRepository = ReturnType<typeof createPlanningRepository>;

/** The plan's own file: read whole at the start, then written by differences. */
export function createPlanningRepository(open = () => openUserDatabase(PLANNING_DATABASE_NAME)) {
  let opening: Promise<Database> | null = null;
  /** The stored `sort_order` of each place in the list; damaged rows that stay in the file leave gaps. */
  let places: number[] = [];

  function getDatabase(): Promise<Database> {
    opening ??= open().catch((error: unknown) => {
      opening = null;
      throw error;
    });
    return opening;
  }

  function sortOrderAt(index: number): number {
    return places[index] ?? (places.at(-1) ?? -1) + 1 + index - places.length;
  }

  /** Invalid rows are left out, and stay in the file as they are. */
  async function loadPlanningData(): Promise<PlanningData> {
    const database = await getDatabase();
    const [intentionRows, stateRows] = await Promise.all([
      readPlanningRowsInPages<IntentionValues>(
        database,
        INTENTION_COLUMNS,
        "SELECT * FROM planned_intentions ORDER BY sort_order, created_at, id",
      ),
      readPlanningRowsInPages<StateValues>(
        database,
        STATE_COLUMNS,
        "SELECT * FROM planning_occurrence_states ORDER BY occurrence_date, intention_id",
      ),
    ]);
    const recovery = recoverStoredPlanningData({
      version: PLANNING_DATA_VERSION,
      intentions: intentionRows.map(mapIntentionRow),
      occurrenceStates: stateRows.map(mapOccurrenceStateRow),
    });
    if (!recovery) throw new Error("Invalid planning database envelope");
    places = [];
    for (const [id, sortOrder] of intentionRows) {
      if (id === recovery.data.intentions[places.length]?.id) places.push(sortOrder);
    }
    return recovery.data;
  }

  return {
    loadPlanningData,

    async initializePlanningRepository(): Promise<PlanningData> {
      await migratePlanningDatabase(await getDatabase());
      return loadPlanningData();
    },

    /** All or nothing. `previous` is what was last loaded or saved. */
    async savePlanningData(previous: PlanningData, next: PlanningData): Promise<void> {
      const changes = getPlanningPersistenceChanges(previous, next);
      if (Object.values(changes).every((list) => list.length === 0)) return;
      let index = 0;
      const intentionRows = changes.intentionsToUpsert.map((intention) => {
        index = next.intentions.indexOf(intention, index);
        return { ...toIntentionRow(intention), sort_order: sortOrderAt(index) };
      });
      const database = await getDatabase();
      await database.transaction(async (runner) => {
        for (const id of changes.intentionIdsToDelete) {
          await runner.run("DELETE FROM planned_intentions WHERE id = ?", [id]);
        }
        for (const { intentionId, occurrenceDate } of changes.occurrenceStatesToDelete) {
          await runner.run(
            "DELETE FROM planning_occurrence_states WHERE intention_id = ? AND occurrence_date = ?",
            [intentionId, occurrenceDate],
          );
        }
        await putRows(runner, "planned_intentions", intentionRows);
        await putRows(runner, "planning_occurrence_states", changes.occurrenceStatesToUpsert.map(toStateRow));
      });
    },
  };
}

/**
 * Between two pages the interface gets its turn, while the database is at the next one already. The
 * start waits for this, so a page comes as one text: several times faster than its rows one by one.
 */
async function readPlanningRowsInPages<Row>(
  database: Database,
  columns: readonly string[],
  query: string,
): Promise<Row[]> {
  const rows: Row[] = [];
  const sql = `SELECT json_group_array(json_array(${columns.join()})) AS page FROM (${query} LIMIT ? OFFSET ?)`;
  async function readPage() {
    const answer = await database.first<{ page: string }>(sql, [PAGE_ROWS, rows.length]);
    return JSON.parse(answer!.page) as Row[];
  }
  for (let page = await readPage(); ; [page] = await Promise.all([readPage(), yieldToEventLoop()])) {
    rows.push(...page);
    if (page.length < PAGE_ROWS) return rows;
  }
}

function yieldToEventLoop(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, 0));
}

async function putRows(runner: SqlRunner, table: string, rows: readonly Record<string, SqlValue>[]) {
  const columns = Object.keys(rows[0] ?? {});
  const marks = `(${columns.map(() => "?").join()})`;
  for (let start = 0; start < rows.length; start += ROWS_PER_INSERT) {
    const some = rows.slice(start, start + ROWS_PER_INSERT);
    await runner.run(
      `INSERT OR REPLACE INTO ${table} (${columns.join()}) VALUES ${some.map(() => marks).join()}`,
      some.flatMap((row) => Object.values(row)),
    );
  }
}
