import { formatClock } from "@/core/time/formatTime";
import type { StatisticsSessionRow } from "@/intentions/records/statistics";

const LINES_PER_CHUNK = 250;
/** Without it, spreadsheets read Arabic as another encoding. */
const BYTE_ORDER_MARK = "\uFEFF";
const FORMULA_START = /^[\s\uFEFF]*[=+\-@]/;

/** A text that a spreadsheet would run as a formula gets an apostrophe in front. */
export function statisticsCsvCell(value: string | number): string {
  if (typeof value === "number") return `"${value}"`;
  return `"${FORMULA_START.test(value) ? "'" : ""}${value.replaceAll('"', '""')}"`;
}

/** The file in pieces, each made when it is asked for. */
export function* buildStatisticsCsvChunks(
  rows: readonly StatisticsSessionRow[],
  includeText: boolean,
  headers: readonly string[],
  statusLabels: Readonly<Record<string, string>>,
): Generator<string> {
  const columns = includeText ? 7 : 6;
  const line = (cells: readonly (string | number)[]) =>
    `${cells.slice(0, columns).map(statisticsCsvCell).join(",")}\r\n`;
  yield BYTE_ORDER_MARK + line(headers);
  for (let start = 0; start < rows.length; start += LINES_PER_CHUNK) {
    yield rows
      .slice(start, start + LINES_PER_CHUNK)
      .map(({ day, startedAt, seconds, rounds, categoryName, status, text }) =>
        line([
          day,
          formatClock(startedAt),
          seconds,
          rounds,
          categoryName,
          statusLabels[status] ?? status,
          text,
        ]),
      )
      .join("");
  }
}
