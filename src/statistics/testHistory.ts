/** A Monday; the week began on Saturday. */
export const TODAY = "2026-03-02";

const TURNS = ["work", "reading", "creative-work", "health-and-fitness", "worship-and-remembrance"];

/**
 * The days before today, as an earlier version of the app stored them, so that any test can plant them
 * before the first start. Each has 50 minutes of one intention, 10 to 40 under a changing tag, and
 * 20 without an intention; yesterday also has two untagged sessions of 25.
 * The last six make 10 hours and 20 minutes.
 */
export function testHistory(days: number, zone = ""): [key: string, text: string] {
  function session(
    ago: number,
    hour: number,
    minutes: number,
    categoryId: string,
    originalText: string,
    fields = {},
  ) {
    const startedAt = new Date(`${TODAY}T00:00:00${zone}`).getTime() + (hour - 24 * ago) * 3_600_000;
    return {
      id: `session-${ago}-${hour}`,
      kind: "focus",
      status: "completed",
      analysisStatus: "complete",
      categoryId,
      originalText,
      startedAt,
      endedAt: startedAt + minutes * 60_000,
      plannedDurationSeconds: minutes * 60,
      actualDurationSeconds: minutes * 60,
      completedFocusRoundCount: 1,
      completedFocusSeconds: minutes * 60,
      currentFocusRoundSeconds: 0,
      hasSkippedFocusRound: false,
      ...fields,
    };
  }
  const sessions = Array.from({ length: days }, (_, index) => index + 1).flatMap((ago) => [
    session(ago, 7, 50, "learning-and-study", "مراجعة الفيزياء", { intentionPathId: "physics" }),
    session(ago, 9, 10 + (ago % 4) * 10, TURNS[ago % TURNS.length]!, `مهمة اليوم ${ago}`),
    session(ago, 20, 20, "focus-free", "", {
      plannedDurationSeconds: 3000,
      status: "abandoned",
      completedFocusRoundCount: 0,
    }),
  ]);
  sessions.push(
    session(1, 13, 25, "unclassified", '=حل "تمارين" الجبر'),
    session(1, 15, 25, "unclassified", "تلخيص المحاضرة"),
  );
  return [
    "@vererazu/intentions-v2",
    JSON.stringify({ version: 2, categories: [], calmActivities: [], sessions }),
  ];
}

/** Hours a day, on every weekday, from each of the days on. */
export function testGoals(hoursFrom: Record<string, number>): [key: string, text: string] {
  const revisions = Object.entries(hoursFrom).map(([effectiveFromDayKey, goalHours]) => ({
    activeWeekdays: [0, 1, 2, 3, 4, 5, 6],
    effectiveFromDayKey,
    enabled: true,
    goalHours,
  }));
  return ["@vererazu/daily-focus-goal-v1", JSON.stringify({ version: 1, revisions })];
}
