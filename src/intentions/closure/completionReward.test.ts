/*
 * Runs resolveIntentionCompletionReward through a table of path activities and compares the reward
 * given. In every row the review closes session "last" at noon on the 10th.
 */
import { resolveIntentionCompletionReward } from "./completionReward";

const at = (day: number, hour = 9) => new Date(2026, 4, day, hour).getTime();
const review = { closedAt: at(10, 12), pathId: "path", sessionId: "last" };
const session = (id: string, startedAt: number, actualDurationSeconds = 1500) => ({
  id,
  startedAt,
  actualDurationSeconds,
});
const last = session("last", at(10));

// The zero-second session on the 1st must drop out, or "a day" would span ten days. From the 7th
// at 23:00 to the 10th is four calendar days, both ends counted.
test.each([
  ["no record", null, at(10), { kind: "single", focusSeconds: null }],
  [
    "another path",
    { path: { id: "other" }, sessions: [last] },
    at(10),
    { kind: "single", focusSeconds: null },
  ],
  ["one session", { path: { id: "path" }, sessions: [last] }, at(10), { kind: "single", focusSeconds: 1500 }],
  [
    "a moment",
    { path: { id: "path" }, sessions: [session("last", at(10), 59)] },
    at(10),
    { kind: "single", focusSeconds: null },
  ],
  [
    "a day, answered on the next",
    { path: { id: "path" }, sessions: [last, session("first", at(10, 8)), session("empty", at(1), 0)] },
    at(11),
    { kind: "sameDay", focusSeconds: 3000, sessionCount: 2, isToday: false },
  ],
  [
    "several days",
    { path: { id: "path" }, sessions: [last, session("first", at(7, 23))] },
    at(10),
    { kind: "acrossDays", focusSeconds: 3000, sessionCount: 2, spanDays: 4 },
  ],
])("rewards %s", (_, activity, now, expected) => {
  // toMatchObject lets noteIndex pass unmentioned.
  expect(
    resolveIntentionCompletionReward({ activity, now, review, showsSessionDuration: true }),
  ).toMatchObject(expected);
});
