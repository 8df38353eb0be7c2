/*
 * Checks the figures that the repository derives from stored sessions together with one that still
 * runs and is handed in by the caller. The clock stands still at three in the afternoon of 10 May
 * 2026, so ranges, comparisons and the current day come out the same whenever the tests run.
 * Sessions are mostly stored by finalizing them directly, which also fills the rollups.
 */
import { finishedSession, testSession } from "@/intentions/records/testSession";
import { resetDatabases } from "@/platform/database.fake";
import { createIntentionRepository } from "./createIntentionRepository";
import type { IntentionRepository } from "./repository";

let repository: IntentionRepository;
beforeEach(() => {
  repository = createIntentionRepository();
  // `at` is declared further down, which works because this callback runs after the module has
  // been evaluated.
  jest.spyOn(Date, "now").mockReturnValue(at(10, 15));
});
afterEach(() => {
  resetDatabases();
  jest.restoreAllMocks();
});

/**
 * Local time on a day of May 2026, so that day keys and hours do not depend on the zone of the
 * machine.
 */
const at = (day: number, hour: number, minute = 0) => new Date(2026, 4, day, hour, minute).getTime();
const add = (id: string, seconds: number, startedAt: number, fields = {}) =>
  repository.finalizeIntentionSession(finishedSession(seconds, { id, startedAt, ...fields }));

test("a period shows its finished focus and the session that runs", async () => {
  await add("a", 600, at(10, 9), { categoryId: "work" });
  await add("b", 300, at(10, 9, 30), { categoryId: "reading" });
  // Starts five minutes before midnight and lasts fifteen. Its 900 seconds belong entirely to the
  // 9th and to hour 23, because the start decides.
  await add("c", 900, at(9, 23, 55), { categoryId: "work" });
  await add("d", 120, at(9, 12), { kind: "meditation", status: "abandoned" });
  // Lies outside the seven days from the 4th to the 10th but within the seven before them, and so
  // supplies the 60 seconds of the comparison.
  await add("early", 60, at(1, 12));
  const running = testSession({
    id: "run",
    startedAt: at(10, 14),
    actualDurationSeconds: 400,
    categoryId: "reading",
  });
  await repository.insertIntentionSession(running);

  // The 10th has 600 + 300 + 400 = 1300 seconds in three sessions, but two rounds, since the
  // running one has not completed any. "reading" gets 300 + 400 = 700. The abandoned meditation
  // appears under calm and not among the sessions.
  expect(await repository.getStoredStatistics({ preset: "last-seven" }, running, 0)).toMatchObject({
    range: { from: "2026-05-04", to: "2026-05-10" },
    days: [
      { day: "2026-05-09", seconds: 900, rounds: 1, sessions: 1 },
      { day: "2026-05-10", seconds: 1300, rounds: 2, sessions: 3 },
    ],
    categories: [
      { id: "work", seconds: 1500 },
      { id: "reading", seconds: 700 },
    ],
    hours: [
      { hour: 9, sessions: 2 },
      { hour: 14, sessions: 1 },
      { hour: 23, sessions: 1 },
    ],
    seconds: 2200,
    sessions: 4,
    calmSeconds: 120,
    comparison: { current: 2200, previous: 60 },
  });
  expect(await repository.getStoredStatistics({ preset: "all" }, null, 0)).toMatchObject({
    range: { from: "2026-05-01" },
    comparison: null,
  });
  // The running session follows as an entry of its own, so the 10th occurs twice and is not summed
  // here.
  expect(await repository.getStoredStatisticsJourneyDays(running)).toEqual([
    { day: "2026-05-01", seconds: 60, rounds: 1 },
    { day: "2026-05-09", seconds: 900, rounds: 1 },
    { day: "2026-05-10", seconds: 900, rounds: 2 },
    { day: "2026-05-10", seconds: 400, rounds: 0 },
  ]);
});

test("yesterday counts up to the same time of day", async () => {
  // From 14:40 to 15:00 are twenty minutes, so 1200 of the 3600 seconds count. The next session
  // began at 15:01 and adds nothing.
  await add("across", 3600, at(9, 14, 40));
  await add("after", 600, at(9, 15, 1));
  const { comparison } = await repository.getStoredStatistics({ preset: "today" }, null, 0);
  expect(comparison).toMatchObject({ current: 0, previous: 1200 });
});

test("pages neither repeat nor skip a session, also where starts are equal", async () => {
  for (let index = 0; index < 60; index += 1) await add(`s${index}`, 60, at(10, 9));
  const range = { from: "2026-05-10", to: "2026-05-10" };
  // Its id sorts between "s2" and "s19", in the midst of the stored ones. It comes 49th, and the
  // first page ends with "s19"; the second must leave it out and holds the remaining eleven.
  const running = testSession({ id: "s1z", startedAt: at(10, 9), actualDurationSeconds: 5 });
  const first = await repository.getStoredStatisticsSessions(range, {}, null, running);
  const second = await repository.getStoredStatisticsSessions(range, {}, first.cursor, running);
  const ids = [...first.sessions, ...second.sessions].map(({ id }) => id);
  expect(first.sessions).toHaveLength(50);
  expect(second.cursor).toBeNull();
  expect(new Set(ids).size).toBe(61);
  expect(ids).toEqual([...ids].sort().toReversed());
  // None of the sessions has this category, and the filter has to keep out the running one as
  // well.
  const filtered = await repository.getStoredStatisticsExport(range, { categoryIds: ["work"] }, running);
  expect(filtered).toEqual([]);
});

test("a title that is given in a cycle's last break shows at once", async () => {
  const running = testSession({
    id: "run",
    startedAt: at(10, 14),
    actualDurationSeconds: 60,
    originalText: "",
  });
  await repository.insertIntentionSession(running);
  // The title goes to the metadata while `running` keeps its empty text, so the page has to look
  // it up for a session that still runs.
  await repository.saveRetrospectiveSessionTitle("run", "ترتيب المكتب");
  const range = { from: "2026-05-10", to: "2026-05-10" };
  const { sessions } = await repository.getStoredStatisticsSessions(range, {}, null, running);
  expect(sessions).toMatchObject([{ id: "run", text: "ترتيب المكتب" }]);
});

test("the achievements count a running focus session as far as it has come", async () => {
  await add("a", 600, at(9, 9));
  const running = testSession({
    startedAt: at(10, 14),
    actualDurationSeconds: 400,
    completedFocusRoundCount: 2,
  });
  const snapshot = await repository.getStoredAchievementSnapshot(running);
  // One stored round and two of the running session make three, and 600 + 400 seconds make 1000.
  // The finished session is from the day before, so today's finalized focus is zero while today's
  // focus is 400.
  expect(snapshot).toMatchObject({
    completedFocusSessionCount: 3,
    finalizedTodayFocusSeconds: 0,
    focusDayCount: 2,
    startedFocusSessionCount: 2,
    todayFocusSeconds: 400,
    totalFocusSeconds: 1000,
  });
  expect([snapshot.focusSessionCountsByHour[9], snapshot.focusSessionCountsByHour[14]]).toEqual([1, 1]);
  // A meditation adds nothing to these figures, so the result equals the one without a running
  // session.
  const meditation = { ...running, kind: "meditation" } as const;
  expect(await repository.getStoredAchievementSnapshot(meditation)).toEqual(
    await repository.getStoredAchievementSnapshot(null),
  );
});

test("the effect of naming an intention is news until it was seen", async () => {
  // Six sessions of each sort, with equal lengths within a sort, so the medians are plainly 1500
  // and 1000.
  for (let index = 0; index < 6; index += 1) {
    await add(`named-${index}`, 1500, at(2 + index, 9));
    await add(`free-${index}`, 1000, at(2 + index, 12), { originalText: "" });
  }
  expect((await repository.getStoredAchievementSnapshot(null)).intentionNamingInsight).toEqual({
    freeFocusMedianSeconds: 1000,
    freeFocusSessionCount: 6,
    namedIntentionMedianSeconds: 1500,
    namedIntentionSessionCount: 6,
    plannedDurationSeconds: 1500,
  });
  expect(await repository.getStoredUnseenAchievementInsightKeys()).toEqual(["intention-naming"]);
  // Marking a key that was not among the unseen ones does no harm to the other.
  await repository.markStoredAchievementInsightsSeen(["other", "intention-naming"]);
  expect(await repository.getStoredUnseenAchievementInsightKeys()).toEqual([]);
});
