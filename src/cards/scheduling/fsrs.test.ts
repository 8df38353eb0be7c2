/*
 * Pins the scheduler's memory arithmetic and due dates to fixed numbers. Answers are applied at
 * one constant moment, either to a fresh schedule or to variants of one learned card, and the
 * results are compared after rounding to four decimals or as days from that moment. Further tests
 * cover the exam cap, the ten-year limit, the spread between cards and the check of unknown
 * records.
 */
import type { CardSchedule } from "@/cards/content/types";
import { examIntervalCap, isValidSchedule, newSchedule, type ReviewGrade, reviewSchedule } from "./fsrs";

const DAY = 86_400_000;
/**
 * Text without an offset is read as local time, so the calendar day is 2 March in whatever zone
 * the tests run.
 */
const NOW = new Date("2026-03-02T10:00").getTime();
const learned: CardSchedule = {
  cardId: "a",
  state: "review",
  due: NOW,
  stability: 10,
  difficulty: 5,
  reps: 4,
  lapses: 0,
  lastReview: NOW - 10 * DAY,
};
const days = (schedule: CardSchedule) => (schedule.due - NOW) / DAY;
const rounded = ({ stability, difficulty }: CardSchedule) =>
  [stability, difficulty].map((n) => +n.toFixed(4));

test.each<[ReviewGrade, number[], string, number]>([
  [1, [0.4026, 7.1949], "learning", 600_000 / DAY],
  [2, [1.1839, 6.4883], "review", 1],
])("a first answer %d", (grade, memory, state, due) => {
  const next = reviewSchedule(newSchedule("a", NOW), grade, NOW);
  expect([rounded(next), next.state, days(next), next.reps]).toEqual([memory, state, due, 1]);
});

// Worked out apart from this code with the published formulas, at a recall of exactly 0.9.
test.each<[ReviewGrade, number[], string, number]>([
  [1, [2.1077, 6.607], "relearning", 1],
  [2, [15.3139, 5.7994], "review", 0],
  [3, [32.9543, 4.9918], "review", 0],
])("an answer %d to a known card on its day", (grade, memory, state, lapses) => {
  const next = reviewSchedule(learned, grade, NOW);
  expect([rounded(next), next.state, next.lapses]).toEqual([memory, state, lapses]);
});

test("an answer within a day changes the memory less, and a lapse while relearning is not counted again", () => {
  // Ten minutes is under a day, so stability is just multiplied by exp(w[17] * (grade - 3 +
  // w[18])); for a 1 that is exp(0.51655 * -1.3379) = 0.501.
  const soon = { ...learned, state: "relearning", lastReview: NOW - 600_000 } as const;
  const factors = ([1, 2, 3] as const).map((grade) => reviewSchedule(soon, grade, NOW).stability / 10);
  expect(factors.map((factor) => +factor.toFixed(4))).toEqual([0.501, 0.8398, 1.4078]);
  expect(reviewSchedule(soon, 1, NOW)).toMatchObject({ state: "relearning", lapses: 0 });
});

test("intervals end before the exam, and shorten in its last two weeks", () => {
  // A good answer lifts this stability to about 990 days, so the exam cap and not the memory
  // decides the 1 and the 29 below.
  const stable = { ...learned, stability: 400, lastReview: NOW - 400 * DAY };
  const until = (examDate: string | null) => days(reviewSchedule(stable, 3, NOW, { examDate }));
  expect([until("2026-03-03"), until("2026-04-01")]).toEqual([1, 29]);
  expect(until("2026-03-02")).toBeLessThan(until("2026-03-01"));
  expect(until("2026-03-01")).toBe(until(null));
  expect([examIntervalCap("2026-03-02", NOW), examIntervalCap("2026-03-03", NOW)]).toEqual([null, 1]);
});

test("no interval passes ten years, and each card keeps its own spread", () => {
  const old = { ...learned, stability: 36_000, lastReview: NOW - 3650 * DAY };
  expect(days(reviewSchedule(old, 3, NOW))).toBeLessThanOrEqual(3650);
  // A first good answer gives a stability of 3.173, rounded to 3 days, which the spread of one day
  // turns into 2, 3 or 4.
  const first = (cardId: string) => days(reviewSchedule(newSchedule(cardId, NOW), 3, NOW));
  const spread = new Set(Array.from({ length: 40 }, (_, index) => first(`card-${index}`)));
  expect([...spread].sort()).toEqual([2, 3, 4]);
  expect(first("card-1")).toBe(first("card-1"));
});

test("only whole records are schedules", () => {
  expect(isValidSchedule({ ...learned, stability: 0 })).toBe(true);
  const broken = [{ reps: 1.5 }, { lapses: -1 }, { due: Infinity }, { state: "known" }, { lastReview: "1" }];
  expect(broken.map((part) => isValidSchedule({ ...learned, ...part }))).toEqual(broken.map(() => false));
});
