import { clamp } from "@/core/clamp";

export const GRID_GAP = 4;
/** After every so many columns the gap is doubled, for counting at a glance. */
export const GROUP_COLUMNS = 5;

const ROWS_AHEAD = 3;
const SMALLEST_DAY_BUTTON = 44;

interface GridRows {
  cell: number;
  stride: number;
  /** The rows to draw; `last` is the one after them. */
  first: number;
  last: number;
  height: number;
}

function visibleRows(rows: number, cell: number, offset: number, height: number): GridRows {
  const stride = cell + GRID_GAP;
  const first = clamp(Math.floor(offset / stride) - ROWS_AHEAD, 0, Math.max(0, rows - 1));
  const last = Math.max(first + 1, Math.min(rows, Math.ceil((offset + height) / stride) + ROWS_AHEAD));
  return { cell, stride, first, last, height: rows * stride - GRID_GAP };
}

export function habitDayRows(
  count: number,
  columns: number,
  width: number,
  offset: number,
  height: number,
  top: number,
  aside = 0,
): GridRows {
  const cell = Math.max(
    columns === 7 ? SMALLEST_DAY_BUTTON : 1,
    (width - (columns - 1) * GRID_GAP - aside) / columns,
  );
  return visibleRows(Math.ceil(count / columns), cell, offset - top, height);
}

export function habitGroupGap(columns: number): number {
  return Math.floor((columns - 1) / GROUP_COLUMNS) * GRID_GAP;
}

/** One square for each step of a journey. */
export function habitGridRows(
  target: number,
  width: number,
  offset: number,
  height: number,
  top: number,
  columns = target >= 90 ? 15 : 10,
): GridRows & { columns: number } {
  return { columns, ...habitDayRows(target, columns, width, offset, height, top, habitGroupGap(columns)) };
}

/** A box of this ratio, plus the correction, has the grid's full height at any width, before it is measured. */
export function habitGridReservation(target: number, columns: number, groupGap = 0, minCell = 1) {
  const rows = Math.max(1, Math.ceil(target / columns));
  return {
    aspectRatio: columns / rows,
    correction: (rows * (GRID_GAP - groupGap)) / columns - GRID_GAP,
    minHeight: rows * (minCell + GRID_GAP) - GRID_GAP,
  };
}
