import type { StatisticsSessionRow } from "@/intentions/records/statistics";
import type {
  StatisticsFilter,
  StatisticsPeriod,
  StatisticsRange,
} from "@/intentions/records/statisticsPeriod";

export interface TagReference {
  id: string;
  name: string;
}

/** What the log lists. */
export interface StatisticsSessionSelection {
  range: StatisticsRange;
  period: StatisticsPeriod;
  /** In the order chosen; none means all. */
  tags: readonly TagReference[];
}

/** A day becomes a range of one day, and a single tag a list of one. */
export function initialStatisticsSessionSelection(
  range: StatisticsRange,
  { day, categoryId, categoryIds }: StatisticsFilter,
  label: string,
  period?: StatisticsPeriod,
): StatisticsSessionSelection {
  const days = { from: day || range.from, to: day || range.to };
  return {
    range: days,
    period: day || !period ? { preset: "custom", ...days } : period,
    tags: (categoryIds ?? (categoryId ? [categoryId] : [])).map((id) => ({ id, name: label })),
  };
}

/** The sessions of one intention always change their tag together. */
export function isTaggedWith(target: StatisticsSessionRow, row: StatisticsSessionRow): boolean {
  return target.pathId ? row.pathId === target.pathId : row.id === target.id;
}
