/*
 * Checks the levels of mastery, the pace of new cards, and the counts and wording of a study day.
 * A fixed local morning serves as `now`, and the tests pass it on instead of reading the clock, so
 * days and midnights come out the same on every run.
 */
import { testCard, testDeck } from "@/cards/content/testCards";
import type { CardSchedule } from "@/cards/content/types";
import { newSchedule } from "@/cards/scheduling/fsrs";
import { studySummary } from "@/cards/scheduling/studySummary";
import { buildTodayQueue } from "@/cards/scheduling/todayQueue";
import { DAY_MS } from "@/core/time/days";
import { type Mastery, masteryOf } from "./mastery";
import { deckStatusLine } from "./statusLines";
import { dayShare, nextStudyChange, studyDay } from "./studyDay";
import { studyTodayLine, withinQueue } from "./studyLines";
import type { StudySnapshot } from "./studySnapshot";
import { subjectPace } from "./subjectPace";

const now = new Date(2024, 2, 10, 9).getTime();
/**
 * By default a card in review, last seen a day ago and far from mastered; a case names only the
 * fields it is about, which override these.
 */
const schedule = (cardId: string, rest: Partial<CardSchedule>): CardSchedule => ({
  ...newSchedule(cardId, now),
  state: "review",
  stability: 3,
  difficulty: 5,
  lastReview: now - DAY_MS,
  ...rest,
});

test.each<[Partial<CardSchedule>, Mastery]>([
  [{ stability: 20.9 }, "learning"],
  [{ stability: 21 }, "mastered"],
  [{ stability: 40, state: "relearning" }, "learning"],
  [{ stability: 40, lastReview: null }, "new"],
])("%j is %s", (rest, level) => {
  expect(masteryOf(schedule("a", rest))).toBe(level);
});

// 440 cards in 5 days are 88 a day, which is still on track; one card more tips it to "plan". With
// no days left there is no status.
test.each([
  [400, 5, 0, "onTrack"],
  [440, 5, 0, "onTrack"],
  [441, 5, 0, "plan"],
  [100, 5, 90, "busy"],
  [400, 0, 0, undefined],
])("%i new cards in %i days, %i of them today: %s", (fresh, days, today, status) => {
  const deck = { fresh, overdue: 0, minutes: null };
  const pace = subjectPace({
    days,
    decks: [
      { ...deck, id: "m", mistakes: true },
      { ...deck, id: "d", fresh: 0, mistakes: false },
    ],
    today: { fresh: today, reviews: 0 },
    seconds: { new: 45, review: 20 },
  });
  // Deck "m" holds all the new cards but is marked as mistakes, so the focus must still be "d".
  // The fallback lets the row without a status pass the same check.
  expect([pace?.status, pace?.focusDeckId ?? "d"]).toEqual([status, "d"]);
});

describe("the day", () => {
  // "due" falls 14 hours after nine in the morning, so at 23:00 of the same day. "new" has no
  // schedule, and "old" belongs to a deck that is not listed.
  const snapshot: StudySnapshot = {
    decks: [testDeck("d", { examDate: "2024-03-15" })],
    cards: [testCard("due", "d"), testCard("known", "d"), testCard("new", "d"), testCard("old", "archived")],
    schedules: new Map([
      ["due", schedule("due", { due: now + 14 * 3_600_000 })],
      ["known", schedule("known", { due: now + 30 * DAY_MS, stability: 300 })],
    ]),
    introducedCardIds: [],
    reviewedCardIds: ["known", "old"],
    activityDay: "2024-03-10",
  };

  test("counts nothing of archived decks, and nothing of yesterday as done", () => {
    // One new card and one review make two left. Only "known" counts as done, because the review
    // of "old" lies outside the decks; the two cards with a schedule are the learned ones.
    expect(dayShare(studyDay(snapshot, now), null)).toEqual({
      fresh: 1,
      reviews: 1,
      left: 2,
      done: 1,
      learned: 2,
      total: 3,
    });
    // A day later the activity day no longer matches, so the same reviewed cards count for
    // nothing.
    expect(dayShare(studyDay(snapshot, now + DAY_MS), null).done).toBe(0);
  });

  test("names in a deck's plan only what is left of it", () => {
    const plan = studySummary(snapshot, "d", now)!;
    const line = studyTodayLine(withinQueue(plan, buildTodayQueue(snapshot, now, 0, "d")));
    // Non-breaking spaces are replaced first so that the expected text can use plain ones. "known"
    // was reviewed today and is not named again.
    expect(line.replaceAll("\u00A0", " ")).toMatch(/^خطة اليوم: بطاقة جديدة واحدة ومراجعة واحدة ·/);
  });

  test("words a deck by what is due until midnight", () => {
    // The card due at 23:00 already counts in the morning, the one with stability 300 is mastered,
    // and the exam is 15 - 10 = 5 days away.
    expect(deckStatusLine(snapshot, snapshot.decks[0]!, now).replaceAll("\u00A0", " ")).toBe(
      "بطاقة واحدة لليوم · أتقنت بطاقة واحدة · الامتحان بعد 5 أيام",
    );
  });

  test("changes at midnight, or when a card in learning comes due", () => {
    const learning = (due: number) => new Map([["a", schedule("a", { state: "learning", due })]]);
    // Five minutes ahead comes before midnight and wins. A card due a millisecond ago brings no
    // further change, so midnight is next.
    expect(nextStudyChange(learning(now + 300_000), now)).toBe(now + 300_000);
    expect(nextStudyChange(learning(now - 1), now)).toBe(new Date(2024, 2, 11).getTime());
  });
});
