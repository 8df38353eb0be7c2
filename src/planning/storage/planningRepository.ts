import { createHeadStart } from "@/core/async/headStart";
import { openUserDatabase } from "@/core/storage/userDatabase";
import type { LocalDayKey } from "@/core/time/days";
import type { PlanningData } from "@/planning/model/planningData";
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
import { createPlanCollector } from "./recoverStoredPlanningData";

export const PLANNING_DATABASE_NAME = "ostrel-planning.db";
const PAGE_ROWS = 2500;
const ROWS_PER_INSERT = 50;

export const planningDatabase = createHeadStart(() => openUserDatabase(PLANNING_DATABASE_NAME));

export type PlanningRepository = ReturnType<typeof createPlanningRepository>;

/** The plan's own file: read whole once, then written by differences. */
export function createPlanningRepository(open = planningDatabase.take) {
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

  return {
    initializePlanningRepository: async () => migratePlanningDatabase(await getDatabase()),

    /** Invalid rows are left out, and stay in the file as they are. */
    async loadPlanningData(): Promise<PlanningData> {
      const database = await getDatabase();
      const plan = createPlanCollector();
      const found: number[] = [];
      await readRowsInPages<IntentionValues>(
        database,
        INTENTION_COLUMNS,
        "SELECT * FROM planned_intentions ORDER BY sort_order, created_at, id",
        (row) => plan.addIntention(mapIntentionRow(row)) && found.push(row[1]),
      );
      await readRowsInPages<StateValues>(
        database,
        STATE_COLUMNS,
        "SELECT * FROM planning_occurrence_states ORDER BY occurrence_date, intention_id",
        (row) => plan.addState(mapOccurrenceStateRow(row)),
      );
      places = found;
      return plan.data;
    },

    /**
     * What can fall on that day or later, or on no day, with its states: of ten years that is little. The sign
     * before `sort_order` keeps SQLite from looking up each row of the table by that order's index.
     */
    async loadPlanFrom(day: LocalDayKey): Promise<PlanningData> {
      const database = await getDatabase();
      const plan = createPlanCollector();
      const read = <Row>(columns: readonly string[], query: string) =>
        database.first<{ page: string }>(pageOf(columns, query), [day]).then(readPage<Row>);
      const [intentions, states] = await Promise.all([
        read<IntentionValues>(
          INTENTION_COLUMNS,
          `SELECT * FROM planned_intentions WHERE archived_at IS NULL
            AND (scheduled_date IS NULL OR scheduled_date >= ? OR recurrence_kind <> 'none')
            ORDER BY +sort_order, created_at, id`,
        ),
        read<StateValues>(
          STATE_COLUMNS,
          // The key that stands for no day comes after all days.
          "SELECT * FROM planning_occurrence_states WHERE occurrence_date >= ?",
        ),
      ]);
      for (const row of intentions) plan.addIntention(mapIntentionRow(row));
      for (const row of states) plan.addState(mapOccurrenceStateRow(row));
      return plan.data;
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

/** The rows as one text: several times faster than one by one. */
function pageOf(columns: readonly string[], query: string): string {
  return `SELECT json_group_array(json_array(${columns.join()})) AS page FROM (${query})`;
}

function readPage<Row>(answer: { page: string } | null): Row[] {
  return JSON.parse(answer!.page) as Row[];
}

/** Between two pages the interface gets its turn, while the database is at the next one already. */
async function readRowsInPages<Row>(
  database: Database,
  columns: readonly string[],
  query: string,
  take: (row: Row) => unknown,
): Promise<void> {
  const sql = pageOf(columns, `${query} LIMIT ? OFFSET ?`);
  const ask = (offset: number) => database.first<{ page: string }>(sql, [PAGE_ROWS, offset]);
  let asked = ask(0);
  for (let offset = PAGE_ROWS; ; offset += PAGE_ROWS) {
    const page = readPage<Row>(await asked);
    const isLast = page.length < PAGE_ROWS;
    if (!isLast) asked = ask(offset);
    page.forEach(take);
    if (isLast) return;
    await Promise.all([asked, yieldToEventLoop()]);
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
