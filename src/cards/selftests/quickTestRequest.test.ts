/*
 * Checks which cards a quick test samples and in what order, what a card's question side shows,
 * which returned questions survive parsing and which issue a refusal leads to. The sampling cases
 * share one helper that numbers the cards, so the expected lists read as ranks.
 */
import { testCard } from "@/cards/content/testCards";
import { newSchedule } from "@/cards/scheduling/fsrs";
import { DAY, noon } from "@/cards/store/testStore";
import { quickTestIssue } from "./quickTestClient";
import {
  cardSides,
  parseQuickTestResponse,
  quickTestRequest,
  sampleQuickTestCards,
} from "./quickTestRequest";

/** The lower its number the weaker a card, and the higher the more recently studied. */
function sample(count: number, tested: Record<string, number> = {}) {
  const cards = Array.from({ length: count }, (_, index) => testCard(String(index), "d"));
  const schedules = new Map(
    cards.map(({ id }, index) => [
      id,
      { ...newSchedule(id, noon), lapses: count - index, lastReview: noon + index },
    ]),
  );
  // A length of 5 asks for up to 9 cards.
  return sampleQuickTestCards({ cards, schedules, tested, length: 5, now: noon }).map(({ id }) => Number(id));
}

test("the weakest and the latest cards are taken by turns, and those just tested only fill up", () => {
  expect(sample(20)).toEqual([0, 19, 1, 18, 2, 17, 3, 16, 4]);
  // Card 0 was tested too recently, and the other five already cover the five questions, so it
  // stays out.
  expect(sample(6, { 0: noon - DAY })).toEqual([1, 5, 2, 4, 3]);
  // Card 2 sits exactly on the retest limit and counts as rested. The four rested cards are too
  // few for five questions, so 1 and 0 follow, the one tested longest ago first.
  expect(sample(6, { 0: noon - 1, 1: noon - DAY, 2: noon - 2 * DAY })).toEqual([2, 5, 3, 4, 1, 0]);
});

test("the question side of a card with gaps does not give its answer away", () => {
  const card = testCard("c", "d", { kind: "cloze", front: "{{القاهرة}} عاصمة\nمصر", back: "" });
  expect(cardSides(card)).toEqual({ q: "… عاصمة مصر", a: "القاهرة" });
});

test.each([
  ["five options", { o: [..."12345"] }],
  ["two equal options", { o: ["أ", " أ", "ب"] }],
  ["an answer beyond its options", { a: 3 }],
  ["a card that was not sent", { k: "other" }],
  ["the words of an earlier one", { t: " أول " }],
])("a question with %s is left out", (_name, change) => {
  const request = quickTestRequest("id", 5, [testCard("c", "d")], "");
  const good = { k: "c", t: "أول", o: ["أ", "ب", "ج"], a: 0, e: "" };
  // The second question has words of its own, so only the change can cost it its place.
  const q = [good, { ...good, t: "ثانٍ", ...change }];
  expect(parseQuickTestResponse({ v: 1, id: "id", q }, request)).toEqual([good]);
  expect(parseQuickTestResponse({ v: 1, id: "another", q }, request)).toBeNull();
});

test.each([
  ["balance", 426, undefined, "update"],
  ["rate", 429, "day", "dailyCap"],
  ["rate", 429, "minute", "busy"],
  ["http_503", 503, undefined, "connection"],
  ["http_404", 404, undefined, "unavailable"],
  ["constructor", 400, undefined, "unavailable"],
])("the refusal %s with %i (%s) is told as %s", (code, status, limit, issue) => {
  expect(quickTestIssue(code, status, limit)).toBe(issue);
});
