/*
 * Checks what an answer does to a card's schedule, to the day's activity and to the number of new
 * cards left for today. The cases cover restarts, midnight, undo, edits in between and storage
 * that fails. Each test starts with a loaded store and a deck "d" of forty new cards, and time
 * stands still unless the test moves the clock.
 */
import { localDayKey } from "@/cards/content/cardDays";
import { getDatabase } from "@/cards/database/cardsDatabase";
import { buildTodayQueue } from "@/cards/scheduling/todayQueue";
import { keyValueStore } from "@/platform/keyValue.fake";
import type { Cards } from "./cards";
import { createCardsStore } from "./cardsStore";
import type { GradeResult } from "./grading";
import { addDeck, clock, DAY, emptyDevice, noon } from "./testStore";

let store: ReturnType<typeof createCardsStore>;
const now = (): Cards => store.cards.get();
const newToday = () => buildTodayQueue(now(), clock.now, now().introducedToday).newCount;

/**
 * A fresh store has nothing in memory, so whatever it shows after this was read from storage.
 */
async function restart() {
  store = createCardsStore(() => clock.now);
  await now().load();
}

beforeEach(async () => {
  await emptyDevice();
  await addDeck("d", 40);
  await restart();
});

test("two quick answers to one card build on each other", async () => {
  // Both answers are given before either is recorded. They have to take turns, or the second would
  // also start from an empty schedule.
  const [first, second] = await Promise.all([now().grade("d-0", 3), now().grade("d-0", 3)]);
  expect(first.previous).toBeNull();
  expect(second.previous).toEqual(first.next);
  expect(second.next.reps).toBe(2);
  // Two answers to one card list it once and count as one introduced card.
  expect(now()).toMatchObject({ introducedCardIds: ["d-0"], reviewedCardIds: ["d-0"], introducedToday: 1 });
  await restart();
  expect(now().schedules.get("d-0")).toEqual(second.next);
});

test("a day's amount is not filled up again, not even by a restart", async () => {
  expect(newToday()).toBe(15);
  // Five of the fifteen cards for today are used up, which leaves ten.
  for (let index = 0; index < 5; index += 1) await now().grade(`d-${index}`, 3);
  expect(newToday()).toBe(10);
  await restart();
  expect(newToday()).toBe(10);
  // Forty more new cards arrive during the day, and the amount for today still stays at ten.
  await addDeck("late", 40);
  await now().reload();
  expect(newToday()).toBe(10);
});

test("the first answer after midnight begins a new day", async () => {
  await now().grade("d-0", 3);
  // Only the clock moves here. The full fifteen must be back before any answer or reload has begun
  // the new day.
  clock.now = noon + DAY;
  expect(newToday()).toBe(15);
  await now().grade("d-1", 3);
  const today = localDayKey(clock.now);
  expect(now()).toMatchObject({ activityDay: today, introducedCardIds: ["d-1"], reviewedCardIds: ["d-1"] });
  // The share is the whole amount of the day, fixed before this answer counts. One card is then
  // used, so fourteen remain.
  expect(now().study.freeDay).toMatchObject({ day: today, shares: { d: 15 } });
  expect(newToday()).toBe(14);
});

test("taking an answer back leaves what an earlier one of today did", async () => {
  const first = await now().grade("d-0", 1);
  const second = await now().grade("d-0", 3);
  // Only the later answer is undone. The earlier one is still in today's log, so the card stays
  // introduced and reviewed.
  await now().undoGrade(second);
  expect(now().schedules.get("d-0")).toEqual(first.next);
  expect(now()).toMatchObject({ introducedCardIds: ["d-0"], reviewedCardIds: ["d-0"] });
  await now().undoGrade(first);
  // Before the first answer there was no schedule, so undoing it removes the entry altogether.
  expect(now().schedules.has("d-0")).toBe(false);
  expect(now()).toMatchObject({ introducedCardIds: [], reviewedCardIds: [], introducedToday: 0 });
  expect(newToday()).toBe(15);
});

test.each<[string, (first: GradeResult) => Promise<unknown>]>([
  ["its card is deleted", () => now().removeCard("d-0")],
  ["its deck is deleted", () => now().removeDeck("d")],
  ["it is taken back", (first) => now().undoGrade(first)],
  ["another follows", () => now().grade("d-0", 3)],
])("what a page has been shown keeps an answer when %s", async (_name, change) => {
  const first = await now().grade("d-0", 3);
  // Stands for a page that still holds an older state while the store moves on.
  const shown = now();
  await change(first);
  // Makes sure that the change really reached the store; otherwise the next check would prove
  // nothing.
  expect(now().schedules.get("d-0")).not.toEqual(first.next);
  expect(shown.schedules.get("d-0")).toEqual(first.next);
});

test("an answer to a card that changed under it is refused", async () => {
  const [card] = now().cards;
  const content = { ...card!, front: "سؤال آخر" };
  // The edit gets its turn first. The answer has noted the card's version before waiting, so it
  // finds a newer one when its own turn comes. `allSettled` is used because one of the two is
  // meant to fail.
  const [edited, graded] = await Promise.allSettled([
    now().editCard(card!, content, ""),
    now().grade("d-0", 3),
  ]);
  expect(edited).toMatchObject({ status: "fulfilled", value: null });
  expect(graded).toMatchObject({ reason: new Error("stale_card") });
  expect(now().schedules.size).toBe(0);
  await expect(now().grade("unknown", 3)).rejects.toThrow("missing_card");
});

test("an answer that could not be saved is not shown", async () => {
  const database = await getDatabase();
  // Without its table the log can't be written, so recording the answer fails.
  await database.exec("ALTER TABLE review_log RENAME TO away");
  await expect(now().grade("d-0", 3)).rejects.toThrow();
  await database.exec("ALTER TABLE away RENAME TO review_log");
  expect(now().schedules.size).toBe(0);
  expect(now().reviewedCardIds).toEqual([]);
  // The same answer goes through once the table is back, so a failed turn does not block the ones
  // after it.
  await now().grade("d-0", 3);
  expect(now().schedules.size).toBe(1);
});

test("a study plan that can't be stored or read stops neither loading nor grading", async () => {
  keyValueStore.failWrites = new Error("full");
  // On another day a new plan is due, and it can't be written.
  clock.now += DAY;
  await restart();
  await now().grade("d-0", 3);
  expect(
    await now().setStudyPreferences("d", { minutes: 5, chapters: null, order: "sequence", review: "mixed" }),
  ).toBe(false);
  keyValueStore.failWrites = null;
  keyValueStore.failReads = new Error("locked");
  await restart();
  // The reviewed card is known although the key-value store can't be read, because the activity
  // comes from the review log in the database.
  expect(now()).toMatchObject({ status: "ready", reviewedCardIds: ["d-0"] });
});
