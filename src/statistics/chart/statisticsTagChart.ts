/*
 * Splits the time of each bucket among the leading tags of the period and one series for the rest.
 * The series are ranked once from the totals, then the day rows are summed by bucket and tag, and
 * each bucket reads its segments from those sums in series order.
 */
import type { StatisticsCategory, StatisticsSnapshot } from "@/intentions/records/statistics";
import type { StatisticsBucket } from "@/statistics/period/statisticsBuckets";

const LEADING_TAGS = 3;

export interface StatisticsTagSeries {
  key: string;
  /** Null for all other tags together. */
  category: StatisticsCategory | null;
}

export interface StatisticsTagBucket extends StatisticsBucket {
  categories: StatisticsCategory[];
  /** One for each series, in their order. */
  segments: { key: string; seconds: number }[];
}

export interface StatisticsTagChart {
  series: StatisticsTagSeries[];
  buckets: StatisticsTagBucket[];
}

/** Splits each bucket by the leading tags of the whole period, so that a colour means the same in every column. */
export function statisticsTagChart(
  buckets: readonly StatisticsBucket[],
  tags: readonly StatisticsCategory[],
  dayRows: Readonly<StatisticsSnapshot["dayCategories"]>,
): StatisticsTagChart {
  const ranked = tags.filter((tag) => tag.seconds > 0).sort(mostFirst);
  const leading = ranked.slice(0, LEADING_TAGS);
  const series: StatisticsTagSeries[] = leading.map((category) => ({ key: `tag:${category.id}`, category }));
  // Four tags with time give three series and "other"; three give no "other".
  if (ranked.length > LEADING_TAGS) series.push({ key: "other", category: null });

  const sums = buckets.map(() => new Map<string, StatisticsCategory>());
  let place = 0;
  for (const { day, id, name, color, seconds } of [...dayRows].sort((a, b) => compare(a.day, b.day))) {
    // Rows are sorted by day, so place only moves forward. This needs buckets in ascending order
    // without overlap. A day in a gap between buckets is skipped below.
    while (place < buckets.length && buckets[place]!.to < day) place += 1;
    if (place === buckets.length) break;
    if (day < buckets[place]!.from || seconds <= 0) continue;
    const sum = sums[place]!.get(id);
    // The map holds objects made here, so adding to them leaves the caller's rows unchanged.
    if (sum) sum.seconds += seconds;
    else sums[place]!.set(id, { id, name, color, seconds });
  }

  return {
    series,
    buckets: buckets.map((bucket, index) => {
      const categories = [...sums[index]!.values()].sort(mostFirst);
      // Sums the tags of this bucket that do not lead the whole period, even if they lead here.
      const rest = categories
        .filter(({ id }) => !leading.some((tag) => tag.id === id))
        .reduce((sum, { seconds }) => sum + seconds, 0);
      const segments = series.map(({ key, category }) => ({
        key,
        seconds: category ? (sums[index]!.get(category.id)?.seconds ?? 0) : rest,
      }));
      return { ...bucket, categories, segments };
    }),
  };
}

function mostFirst(a: StatisticsCategory, b: StatisticsCategory): number {
  return b.seconds - a.seconds || compare(a.id, b.id);
}

function compare(a: string, b: string): number {
  return a < b ? -1 : a > b ? 1 : 0;
}
