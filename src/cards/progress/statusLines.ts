/*
 * Turns the state of some cards into short phrases for the user. Each card is counted as new or
 * due and, separately, as mastered; deckStatusLine then joins those phrases with the number of
 * chapters and the exam countdown.
 */
import { cardsInDeck } from "@/cards/content/cardCollection";
import { daysUntil, endOfLocalDay } from "@/cards/content/cardDays";
import { deckChapters } from "@/cards/content/chapters";
import type { Card, Deck } from "@/cards/content/types";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { joinCardLine, keepNumbersWithUnits } from "@/core/texts/joining";
import { masteryOf } from "./mastery";
import type { StudySnapshot } from "./studySnapshot";

const { counts, mastery } = cardsStrings;

/** What some cards ask for, and how many of them are mastered. */
export function cardsStatusLine({ schedules }: StudySnapshot, cards: readonly Card[], now: number): string[] {
  const dayEnd = endOfLocalDay(now);
  let due = 0;
  let fresh = 0;
  let mastered = 0;
  for (const card of cards) {
    const schedule = schedules.get(card.id);
    // A card without a schedule counts as new. Due runs to the end of the local day, so a card due
    // this evening counts already in the morning.
    if (!schedule || schedule.state === "new") fresh += 1;
    else if (schedule.due < dayEnd) due += 1;
    if (masteryOf(schedule) === "mastered") mastered += 1;
  }
  // Due cards hide this phrase: with 10 cards, 3 new and 2 due, the line says 2 due; with none
  // due, it says 3 new.
  const waiting = fresh > 0 ? counts.fresh(fresh) : counts.cards(cards.length);
  return [
    due > 0 ? counts.dueToday(due) : waiting,
    ...(mastered > 0 ? [mastery.masteredCount(mastered)] : []),
  ];
}

export function deckStatusLine(snapshot: StudySnapshot, deck: Deck, now: number): string {
  // The second entry is absent when no card is mastered, so mastered can be undefined.
  const [first, mastered] = cardsStatusLine(snapshot, cardsInDeck(snapshot.cards, deck.id), now);
  const chapters = deckChapters(deck).length;
  return keepNumbersWithUnits(
    joinCardLine([first, chapters > 0 && counts.chapters(chapters), mastered, deckExamWords(deck, now)]),
  );
}

/** Null without an exam ahead. */
export function deckExamWords({ examDate }: Deck, now: number): string | null {
  // The -1 sends a missing exam down the same path as a past one, while 0 days still gets words.
  const days = examDate ? daysUntil(examDate, now) : -1;
  return days >= 0 ? counts.exam(days) : null;
}
