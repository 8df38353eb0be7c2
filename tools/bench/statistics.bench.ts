/*
 * Times the statistics of a ten-year history in a database that is filled by restoring a backup.
 * `read` runs the queries, `compute` derives the journey, the chart and the goals from their
 * answers, and `open` does both; `exportAll` turns the sessions into CSV. The last two also push
 * readings to `openings` and `longestSteps`, so those medians can be printed only after the
 * matching call of `time`.
 */
import { existsSync, readFileSync } from "node:fs";
import { setImmediate as nextTurn } from "node:timers/promises";
import { statisticsStrings } from "@/core/texts/app/statistics";
import { toLocalDayKey } from "@/core/time/days";
import { createIntentionRepository } from "@/intentions/database/createIntentionRepository";
import { openRepository } from "@/intentions/database/openRepository";
import { statisticsGoalConsistency } from "@/statistics/analysis/dayFigures";
import { statisticsTagChart } from "@/statistics/chart/statisticsTagChart";
import { shareStatisticsCsv } from "@/statistics/export/shareStatistics";
import { buildStatisticsCsvChunks } from "@/statistics/export/statisticsCsv";
import type { FocusGoalPreferences } from "@/statistics/goal/focusGoal";
import { buildStatisticsJourney } from "@/statistics/journey/buildStatisticsJourney";
import { statisticsBuckets } from "@/statistics/period/statisticsBuckets";
import { median, print, time } from "./figures";
import { createHistory, DAY, NOW, SESSION_COUNT } from "./sessionHistory";

// On a device every query is answered from another thread, in a turn of its own; this database answers at once.
const repository = createIntentionRepository(async () => {
  const database = await openRepository();
  // Only `all` waits for a turn; the other members are handed on as they are.
  return { ...database, all: (sql, params) => nextTurn().then(() => database.all(sql, params)) };
});
await repository.initializeIntentionRepository();
await repository.restoreIntentionBackupData({
  calmActivities: [],
  categories: [],
  defaultCategoryOverrides: [],
  paths: [],
  sessions: createHistory(),
  version: 6,
});

const today = toLocalDayKey(NOW);
/**
 * Fifty revisions, 73 days apart, span the ten years: the first takes effect 3,650 days before
 * NOW, the last 73 days before it. The goal goes round 1, 2 and 3 hours.
 */
const goals: FocusGoalPreferences = {
  version: 1,
  revisions: Array.from({ length: 50 }, (_, index) => ({
    activeWeekdays: [0, 1, 2, 3, 4],
    effectiveFromDayKey: toLocalDayKey(NOW - (50 - index) * 73 * DAY),
    enabled: true,
    goalHours: 1 + (index % 3),
  })),
};

function read() {
  return Promise.all([
    repository.getStoredStatistics({ preset: "all" }, null, 6),
    repository.getStoredStatisticsJourneyDays(null),
    repository.getStoredAchievementSnapshot(null),
  ]);
}

function compute([{ days, range, categories, dayCategories }, journeyDays]: Awaited<
  ReturnType<typeof read>
>) {
  buildStatisticsJourney(journeyDays, today);
  statisticsTagChart(statisticsBuckets(days, range), categories, dayCategories);
  statisticsGoalConsistency(goals, days, range, today);
}

/**
 * Read once beforehand, so that `compute` can be timed without its queries and the export has a
 * range to ask for.
 */
const figures = await read();
const longestSteps: number[] = [];
const openings: number[] = [];

/** On a busy machine the clock also counts the time in which other programs ran; Linux tells the thread's own. */
const THREAD_TIMES = "/proc/thread-self/schedstat";
/**
 * The first number in the file is the time on the processor in nanoseconds, hence the division to
 * get milliseconds; parsing stops at the blank after it. Where the file does not exist, the clock
 * has to do.
 */
const threadTime = existsSync(THREAD_TIMES)
  ? () => Number.parseInt(readFileSync(THREAD_TIMES, "latin1"), 10) / 1e6
  : () => performance.now();

/** A timer that always waits for its turn tells how long the thread was held. */
async function exportAll() {
  let last = threadTime();
  let longest = 0;
  // The callback runs only when the export lets go of the thread, so the gap between two calls
  // holds the step that kept it waiting. Readings of 10, 12 and 45 ms give a longest step of 33
  // ms.
  const watch = setInterval(() => {
    const now = threadTime();
    longest = Math.max(longest, now - last);
    last = now;
  }, 0);
  const rows = await repository.getStoredStatisticsExport(figures[0].range, {}, null);
  await shareStatisticsCsv(
    buildStatisticsCsvChunks(rows, true, statisticsStrings.exportHeaders, statisticsStrings.statuses),
  );
  clearInterval(watch);
  longestSteps.push(longest);
}

async function open() {
  const start = threadTime();
  compute(await read());
  openings.push(threadTime() - start);
}

const ms = (value: number) => `${value.toFixed(0)} ms`;
console.log(`\nStatistics of ${SESSION_COUNT} sessions in ten years`);
print("opening on all of it (aim 150 ms)", ms(await time(11, open)));
print("  in the thread's own time", ms(median(openings)));
print("  of that the journey, the chart and 50 goals", ms(await time(11, () => compute(figures))));
print("all sessions as a CSV file (aim 1,500 ms)", ms(await time(5, exportAll)));
print("  its longest step, in the thread's own time (aim 50 ms)", ms(median(longestSteps)));
