/*
 * Checks how a study day is planned: the target of each deck, the shares of new cards, the queue,
 * the summary and the pace before an exam. Small builders make decks, cards and schedules around
 * one fixed moment. Planning returns a study record instead of changing the view, so the tests put
 * that record into the next view to play a later hour of the same day. Several tests compare by
 * identity, because an unchanged plan must come back as the same object.
 */
import { testCard, testDeck } from "@/cards/content/testCards";
import type { Card, CardSchedule, Deck } from "@/cards/content/types";
import { examPaceLine } from "@/cards/progress/studyLines";
import { dailyTarget, examDailyNew, prepareStudyDay } from "./dailyTarget";
import { deckDueCount, nextDueDay } from "./dueCards";
import { freeDayPlan, freeDayRoom } from "./freeDayPlan";
import { orderNewCards } from "./newCardOrder";
import { preparePlannedDay } from "./plannedDay";
import { estimatedMinutes, examPace, newCardsPerDay } from "./studyPace";
import { deferNewCards, EMPTY_STUDY_STATE, type StudyPreferences, type StudyView } from "./studyState";
import { studySummary } from "./studySummary";
import { buildTodayQueue } from "./todayQueue";

const DAY = 86_400_000;
const NOW = new Date("2026-03-02T10:00").getTime();
/**
 * Even empty exclusions make preparePlannedDay work out the shares of new cards; with null it
 * would keep the stored ones.
 */
const NOBODY = { archived: new Set<string>(), pausedNew: new Set<string>() };

/**
 * The padded index makes the order of the ids as text match the order of creation, and ids of
 * different decks never collide. Fields in `rest` win over the counted creation time.
 */
function cards(deckId: string, count: number, rest: Partial<Card> = {}): Card[] {
  return Array.from({ length: count }, (_, index) =>
    testCard(`${deckId}-${String(index).padStart(3, "0")}`, deckId, { createdAt: index, ...rest }),
  );
}

/**
 * Gives a map entry, ready for `new Map` or to be spread into `set`. By default the card was last
 * seen six days ago and has been due since yesterday.
 */
function due(card: Card, rest: Partial<CardSchedule> = {}): [string, CardSchedule] {
  const schedule: CardSchedule = {
    cardId: card.id,
    state: "review",
    due: NOW - DAY,
    stability: 5,
    difficulty: 5,
    reps: 2,
    lapses: 0,
    lastReview: NOW - 6 * DAY,
    ...rest,
  };
  return [card.id, schedule];
}

/**
 * The empty lists matter: a defined `introducedCardIds` says that today's activity is known, so
 * new cards are counted for each deck and not drawn from one common pool.
 */
function view(decks: Deck[], all: Card[], rest: Partial<StudyView> = {}): StudyView {
  return { decks, cards: all, schedules: new Map(), introducedCardIds: [], reviewedCardIds: [], ...rest };
}

/**
 * The preferences belong to deck "a" alone; another deck in the same view falls back to the
 * defaults.
 */
const prefer = (preferences: Partial<StudyPreferences>) => ({
  ...EMPTY_STUDY_STATE,
  preferences: {
    a: {
      minutes: null,
      chapters: null,
      order: "sequence",
      review: "mixed",
      ...preferences,
    } as StudyPreferences,
  },
});

test.each<[string, Partial<Deck>, Partial<StudyPreferences>, Record<string, number>]>([
  ["no exam", {}, {}, { newTarget: 15, requiredNew: 0, reviewDays: 0 }],
  ["a fixed number", {}, { newPerDay: 5 }, { newTarget: 5 }],
  [
    "an exam in 12 days",
    { examDate: "2026-03-14" },
    { newPerDay: 5 },
    { newTarget: 10, requiredNew: 10, reviewDays: 2 },
  ],
  ["an exam today", { examDate: "2026-03-02" }, {}, { newTarget: 15, requiredNew: 0 }],
  ["half an hour", {}, { minutes: 30 }, { newTarget: 31 }],
])("the day's target with %s", (_, deck, preferences, expected) => {
  const all = cards("a", 120);
  // Of 120 cards the last 20 are due, which leaves 100 new. With an exam in 12 days and 2 of them
  // kept for review, 100 / 10 gives the 10 a day that outweighs the chosen 5.
  const reviews = all.slice(100).map((card) => due(card));
  const study = prefer(preferences);
  const seen = view([testDeck("a", deck)], all, { schedules: new Map(reviews), study });
  expect(dailyTarget(seen, seen.decks[0]!, NOW)).toMatchObject(expected);
});

test("a target holds while cards are studied, and changes with the deck", () => {
  const all = cards("a", 20);
  const before = view([testDeck("a")], all);
  const study = prepareStudyDay(before, NOW);
  // One card has moved from new to studied, which must not lower the target that was fixed in the
  // morning.
  const later = { ...before, study, schedules: new Map([due(all[0]!)]), introducedCardIds: [all[0]!.id] };
  expect(prepareStudyDay(later, NOW)).toBe(study);
  expect(prepareStudyDay({ ...later, cards: [...all, testCard("new", "a")] }, NOW)).not.toBe(study);
  // Deferring sets today's target to 0 although the deck still has 20 new cards.
  const deferred = deferNewCards(study, "a", NOW);
  expect(dailyTarget({ ...before, study: deferred }, before.decks[0]!, NOW).newTarget).toBe(0);
});

test("two decks share the day's 15 new cards, and a deck that comes at noon takes none from them", () => {
  const decks = [testDeck("a"), testDeck("b", { sortOrder: 1 })];
  const all = [...cards("a", 100), ...cards("b", 100)];
  const morning = view(decks, all);
  const study = preparePlannedDay(morning, EMPTY_STUDY_STATE, NOW, NOBODY);
  // Fifteen does not divide evenly, so the first deck gets the odd card.
  expect(study.freeDay?.shares).toEqual({ a: 8, b: 7 });
  const queue = buildTodayQueue({ ...morning, study }, NOW, 0);
  // Both decks start at 0 of 100; the tie goes to the first, whose progress then rises, so the
  // decks take turns.
  expect(queue.cardIds.slice(0, 4)).toEqual(["a-000", "b-000", "a-001", "b-001"]);

  // Five are learned, the app starts again, and a third deck arrives.
  const learned = queue.cardIds.slice(0, 5);
  // The five learned cards are three of "a" and two of "b". That leaves 8 - 3 and 7 - 2, the 10
  // new cards expected below, while "c" gets 0 since the day's 15 are already given out.
  const noon = view([...decks, testDeck("c", { sortOrder: 2 })], [...all, ...cards("c", 50)], {
    introducedCardIds: learned,
    reviewedCardIds: learned,
    schedules: new Map(
      all.filter((card) => learned.includes(card.id)).map((card) => due(card, { due: NOW + 3 * DAY })),
    ),
  });
  const afternoon = preparePlannedDay(noon, study, NOW, NOBODY);
  expect(afternoon.freeDay?.shares).toEqual({ a: 8, b: 7, c: 0 });
  expect(buildTodayQueue({ ...noon, study: afternoon }, NOW, 5).newCount).toBe(10);
  // The identity check shows that planning again with nothing changed creates no new record.
  expect(preparePlannedDay(noon, afternoon, NOW, NOBODY)).toBe(afternoon);
});

test.each<[string, number, Partial<Deck>, Partial<StudyPreferences>]>([
  ["few cards", 3, {}, {}],
  ["more cards than a day has", 40, {}, {}],
  ["an exam", 40, { examDate: "2026-03-14" }, {}],
  ["a number of its own", 40, {}, { newPerDay: 10 }],
])("beside a deck with %s a new one gets what was promised", (_, count, deck, preferences) => {
  const before = view([testDeck("a", deck)], cards("a", count), { study: prefer(preferences) });
  const study = preparePlannedDay(before, before.study!, NOW, NOBODY);
  const decks = [...before.decks, testDeck("b", { sortOrder: 1 })];
  const after = view(decks, [...before.cards, ...cards("b", 40)], { study });
  // The room that was announced before deck "b" existed has to equal the share it really gets once
  // it is there.
  expect(freeDayPlan(after, NOW)?.shares.b).toBe(freeDayRoom({ ...before, study }, NOW));
});

test("archived decks take no share of the new cards", () => {
  const seen = view([testDeck("a"), testDeck("b", { sortOrder: 1 })], [...cards("a", 40), ...cards("b", 40)]);
  const study = preparePlannedDay(seen, EMPTY_STUDY_STATE, NOW, { ...NOBODY, archived: new Set(["a"]) });
  // Without the exclusion the two decks would split the 15; here the remaining deck gets them all
  // and the archived one has no entry.
  expect(study.freeDay?.shares).toEqual({ b: 15 });
});

// These are the two sides of the limit: 25 due reviews still allow a full share, and one more
// stops new cards for the day. At least 34 cards stay new, so a lack of cards cannot be the cause
// of the 0.
test.each([
  [25, false, 15],
  [26, true, 0],
])("%d due reviews: backlog %s", (count, backlog, share) => {
  const all = cards("a", 60);
  const seen = view([testDeck("a")], all, {
    schedules: new Map(all.slice(0, count).map((card) => due(card))),
  });
  expect(freeDayPlan(seen, NOW)).toEqual({ day: "2026-03-02", backlog, shares: { a: share } });
});

test("the nearest exam and the weakest memory come first, and reviews alternate with new cards", () => {
  const decks = [testDeck("a"), testDeck("b", { examDate: "2026-03-05", sortOrder: 1 })];
  const all = [...cards("a", 3), ...cards("b", 2)];
  // Index 3 is the first card of "b", so the new cards are the last one of each deck.
  const schedules = new Map([
    due(all[0]!, { stability: 5 }),
    due(all[1]!, { stability: 2 }),
    due(all[3]!, { stability: 9 }),
  ]);
  const sequence = { minutes: null, chapters: null, order: "sequence", review: "sequence" } as const;
  const study = { ...EMPTY_STUDY_STATE, preferences: { a: sequence, b: sequence } };
  const { cardIds } = buildTodayQueue(view(decks, all, { schedules, study }), NOW, 0);
  const isNew = cardIds.map((id) => !schedules.has(id));
  expect(isNew).toEqual([false, true, false, true, false]);
  // The first new card comes from "b" because its exam is ahead, although "a" stands first in the
  // deck order.
  expect(cardIds[1]).toBe("b-001");
});

test("a card that comes back in five minutes waits, and sittings are even", () => {
  const all = cards("a", 31);
  const schedules = new Map(all.map((card) => due(card)));
  // Setting the same id again replaces the entry for the last card: 300,000 ms is five minutes
  // from now. It counts as waiting and in the total of 31, but stays out of the queue.
  schedules.set(...due(all[30]!, { state: "learning", due: NOW + 300_000 }));
  const queue = buildTodayQueue(view([testDeck("a")], all, { schedules }), NOW, 0);
  expect(queue).toMatchObject({ dueCount: 30, waitingCount: 1, totalDueCount: 31, trimmed: false });
  expect(queue.cardIds).not.toContain(all[30]!.id);
  const sittings = new Set(queue.cardIds.slice(0, 6));
  expect(sittings.size).toBe(6);
});

test("new cards go first to the chapter that is least advanced", () => {
  const chapters = ["ch-0000000a", "ch-0000000b"].map((id) => ({ id, title: id }));
  const first = cards("a", 10, { chapterId: chapters[0]!.id });
  const second = Array.from({ length: 4 }, (_, n) =>
    testCard(`z-${n}`, "a", { chapterId: chapters[1]!.id, createdAt: 100 + n }),
  );
  // Half of the first chapter is begun and nothing of the second, so the balancing has a gap to
  // close.
  const schedules = new Map(first.slice(0, 5).map((card) => due(card)));
  const study = prefer({ order: "chapters" });
  const seen = view([testDeck("a", { chapters })], [...first, ...second], { schedules, study });
  const order = orderNewCards(seen, [...first.slice(5), ...second], NOW);
  // B stands at 0/4 and A at 5/10. Two B cards raise B to a half, the tie goes to A as the earlier
  // group, B follows at 0.5 against 0.6, and then A runs to 0.8 before B's last card at 0.75. The
  // rest is A.
  expect(order.map((card) => (card.id.startsWith("z") ? "B" : "A")).join("")).toBe("BBABAABAA");
});

test("the summary names what the exam asks for and the plan leaves out", () => {
  const all = cards("a", 60);
  const introduced = all.slice(0, 4).map((card) => card.id);
  const seen = view([testDeck("a", { examDate: "2026-03-10" })], all, {
    introducedCardIds: introduced,
    reviewedCardIds: introduced,
    schedules: new Map(all.slice(0, 4).map((card) => due(card, { due: NOW + 5 * DAY }))),
    study: prefer({ minutes: 5 }),
  });
  // The shortfall is what the exam requires less what the plan gives, 9 - 6 = 3; the 4 cards
  // already learned do not reduce it.
  expect(studySummary(seen, "a", NOW)).toMatchObject({
    required: 9,
    target: 6,
    learnedToday: 4,
    shortfall: 3,
  });
});

// Ten days less two for review leave eight, and 40 / 8 is 5 a day. Tomorrow's exam puts all 40 on
// one day. With three minutes a day the plan shows 4 instead of the needed 5, so the line advises
// starting with the most important. An exam today yields a pace of 0 and a past one null, both
// without a line.
test.each([
  ["2026-03-12", {}, { perDay: 5, newCount: 40 }, "نحو 5 منها كل يوم لتراها كلها قبل الامتحان بيومين."],
  ["2026-03-03", {}, { perDay: 40, newCount: 40 }, "نحو 40 منها كل يوم لتراها كلها قبل الامتحان."],
  [
    "2026-03-12",
    { minutes: 3 },
    { perDay: 5, newCount: 40 },
    "تعرض مراجعة اليوم 4 منها كل يوم، فابدأ بالأهم.",
  ],
  ["2026-03-02", {}, { perDay: 0, newCount: 40 }, ""],
  ["2026-03-01", {}, null, ""],
])("an exam on %s with %j and 40 new cards", (examDate, preferences, pace, line) => {
  const seen = view([testDeck("a", { examDate })], cards("a", 40), { study: prefer(preferences) });
  expect(examPace(seen, "a", NOW)).toEqual(pace);
  const told = examPaceLine(seen, seen.decks[0]!, studySummary(seen, "a", NOW)!, NOW);
  // The line opens with other text, so its end is compared. An empty expectation needs the whole
  // text, because slice(-0) would return everything and not an empty string.
  expect(line ? told.slice(-line.length) : told).toBe(line);
});

// Ten cards over eight days is 1.25, rounded up to 2. The one card left would give just 1, so the
// cards begun today still count in the day's pace until none is new.
test.each([
  [9, 2],
  [10, 0],
])("with %i of 10 cards begun today, an exam in 10 days asks for %i a day", (begun, daily) => {
  const all = cards("a", 10);
  const learned = all.slice(0, begun);
  const deck = testDeck("a");
  const seen = view([deck], all, {
    introducedCardIds: learned.map(({ id }) => id),
    schedules: new Map(learned.map((card) => due(card, { due: NOW + DAY, lastReview: NOW }))),
  });
  expect(examDailyNew(seen, deck, "2026-03-12", NOW)).toBe(daily);
});

test("chapters that are left out take none of the days before an exam", () => {
  const chapters = ["x", "y"].map((id) => ({ id, title: id }));
  // Slicing off the first ten keeps the ids of the two chapters apart. Ten new cards of "x" over
  // the ten days before the review days give 1 a day; the 50 cards of "y" would raise that if they
  // counted.
  const all = [...cards("a", 10, { chapterId: "x" }), ...cards("a", 60, { chapterId: "y" }).slice(10)];
  const seen = view([testDeck("a", { examDate: "2026-03-14", chapters })], all, {
    study: prefer({ chapters: ["x"] }),
  });
  expect(examPaceLine(seen, seen.decks[0]!, studySummary(seen, "a", NOW)!, NOW)).toBe(
    "بقيت 10 بطاقات جديدة؛ تعرض مراجعة اليوم نحو 1 منها كل يوم لتراها كلها قبل الامتحان بيومين.",
  );
});

// No cards take no time, but a single card already counts as a full minute.
test.each([
  [0, 0],
  [1, 1],
  [20, 3],
])("%i known cards take %i minutes", (count, minutes) => expect(estimatedMinutes(count)).toBe(minutes));

// With eight days for new cards, 72 ask for 9 a day and 96 for 12. Alone, 9 stays under the usual
// 15, which acts as a floor; together they make 21.
test.each([
  [[], 15],
  [[72], 15],
  [[72, 96], 21],
])("exams in 10 days with %j new cards ask for %i a day", (counts, perDay) => {
  const decks = counts.map((_count, at) => testDeck(`d${at}`, { examDate: "2026-03-12" }));
  const all = counts.flatMap((count, at) => cards(`d${at}`, count));
  expect(newCardsPerDay(view(decks, all), NOW)).toBe(perDay);
});

test("the next day with due cards counts all of that day", () => {
  const all = cards("a", 4);
  const at = (text: string) => ({ due: new Date(text).getTime() });
  // Days are calendar days: 09:00 and 23:00 on the 5th belong together, and 01:00 on the 6th does
  // not. The card for 23:00 today is part of today's count, so the search for the next day passes
  // over it.
  const schedules = new Map([
    due(all[0]!, at("2026-03-05T09:00")),
    due(all[1]!, at("2026-03-05T23:00")),
    due(all[2]!, at("2026-03-06T01:00")),
    due(all[3]!, at("2026-03-02T23:00")),
  ]);
  // A function, so that the second call sees the schedules changed in between.
  const next = () => nextDueDay(view([testDeck("a")], all, { schedules }), NOW);
  expect(next()).toEqual({ daysAhead: 3, count: 2 });
  expect(deckDueCount(view([testDeck("a")], all, { schedules }), "a", NOW)).toBe(1);
  // A restored schedule may name any number.
  for (const card of all) schedules.set(...due(card, { due: 1e15 }));
  // 1e15 ms lies over 31,000 years ahead, yet is still a valid date; the search has to give up
  // with null.
  expect(next()).toBeNull();
});
