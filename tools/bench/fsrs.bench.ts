/*
 * Measures how many reviews a second the app's scheduler works out, without and with an exam date,
 * beside the ts-fsrs library. Both take the same number of new cards through the same grades, and
 * every answer falls exactly on the card's due time. Each figure comes from the median of five
 * passes.
 */
import { createEmptyCard, fsrs, Rating } from "ts-fsrs";
import { newSchedule, type ReviewGrade, reviewSchedule } from "@/cards/scheduling/fsrs";
import { print, time } from "./figures";

const CARDS = 10_000;
const REVIEWS = 10;
const START = Date.UTC(2026, 0, 1);
const DAY = 86_400_000;
const ids = Array.from({ length: CARDS }, (_, index) => `c-${index}`);

/** Every card is answered when it is due, and forgotten now and then. */
const gradeOf = (card: number, review: number): ReviewGrade =>
  (card + review) % 9 === 0 ? 1 : (card + review) % 4 === 0 ? 2 : 3;

function ours(examDate: string | null): void {
  for (const [index, id] of ids.entries()) {
    let schedule = newSchedule(id, START);
    for (let review = 0; review < REVIEWS; review += 1) {
      // The due time that one review sets is the moment of the next, so the reviews of a card
      // depend on each other and must run in order.
      schedule = reviewSchedule(schedule, gradeOf(index, review), schedule.due, { examDate });
    }
    // A card that ends with fewer than ten reviews would make the speed count work that was not
    // done.
    if (schedule.reps !== REVIEWS) throw new Error("A review was lost");
  }
}

/**
 * `gradeOf` gives only 1, 2 and 3, so the library's Easy needs no entry.
 */
const RATINGS = { 1: Rating.Again, 2: Rating.Hard, 3: Rating.Good } as const;
const library = fsrs({ enable_fuzz: true });

function published(): void {
  for (const index of ids.keys()) {
    let card = createEmptyCard(new Date(START));
    for (let review = 0; review < REVIEWS; review += 1) {
      card = library.next(card, card.due, RATINGS[gradeOf(index, review)]).card;
    }
    if (card.reps !== REVIEWS) throw new Error("A review was lost");
  }
}

/**
 * One pass makes 100,000 reviews; if it takes 500 ms, that is 200,000 a second.
 */
const perSecond = (ms: number) => Math.round((CARDS * REVIEWS * 1000) / ms).toLocaleString("en");
const examDate = new Date(START + 400 * DAY).toISOString().slice(0, 10);

console.log("\nSchedules a second (aim: 100,000)");
print("without an exam", perSecond(await time(5, () => ours(null))));
print("with an exam ahead", perSecond(await time(5, () => ours(examDate))));
print("a published FSRS library, without an exam", perSecond(await time(5, published)));
