import { cardsInDeck } from "@/cards/content/cardCollection";
import { daysUntil, localDayKey } from "@/cards/content/cardDays";
import type { Card, CardSchedule } from "@/cards/content/types";
import type { Horizon } from "@/cards/packs/examUnits";
import { examDailyLoad } from "@/cards/scheduling/dailyTarget";
import { isFresh } from "@/cards/scheduling/planCards";
import type { StudyView } from "@/cards/scheduling/studyState";
import { clamp } from "@/core/clamp";
import { DAY_MS } from "@/core/time/days";

/** New cards a day. */
export const PACE_CHOICES = [15, 25, 40] as const;
export const FREE_PACE = PACE_CHOICES[0];
/** Each new card a day brings four reviews a day. */
export const REVIEWS_PER_NEW = 4;
export const PACE_WHEEL: readonly number[] = [
  ...steps(5, 60, 5),
  ...steps(70, 150, 10),
  ...steps(175, 300, 25),
];

function steps(from: number, to: number, step: number): number[] {
  return Array.from({ length: (to - from) / step + 1 }, (_, index) => from + index * step);
}

interface WithDecks {
  deckIds: readonly string[];
}

export function scopeCardIds(
  ids: readonly string[],
  decks: ReadonlySet<string> | null,
  byId: ReadonlyMap<string, Card>,
): readonly string[] {
  return decks ? ids.filter((id) => decks.has(byId.get(id)?.deckId ?? "")) : ids;
}

export function deckProgress(
  deckIds: readonly string[],
  cards: readonly Card[],
  schedules: ReadonlyMap<string, CardSchedule>,
): { learned: number; total: number } {
  const all = deckIds.flatMap((deckId) => cardsInDeck(cards, deckId));
  return { learned: all.filter((card) => !isFresh(schedules.get(card.id))).length, total: all.length };
}

export function trackFresh(view: StudyView, { deckIds }: WithDecks): Map<string, number> {
  return new Map(
    deckIds.map((deckId) => [
      deckId,
      cardsInDeck(view.cards, deckId).filter((card) => isFresh(view.schedules.get(card.id))).length,
    ]),
  );
}

/** New cards a day that the exam asks of the track's decks; no pace once it is there. */
export function trackPace(
  view: StudyView,
  { deckIds }: WithDecks,
  examDate: string,
  now: number,
): { days: number; pace: number | null } {
  const days = daysUntil(examDate, now);
  if (days <= 0) return { days, pace: null };
  const decks = view.decks.filter((deck) => deckIds.includes(deck.id));
  const dates = new Map(deckIds.map((deckId) => [deckId, examDate]));
  return { days, pace: examDailyLoad({ ...view, decks }, now, dates).cards };
}

export function packFirstDay(count: number): number {
  return clamp(count, 0, FREE_PACE);
}

/** Enough to learn the cards in some 90 days, in steps of 5. */
export function suggestedPace(cards: number): number {
  return Math.max(5, Math.min(60, Math.ceil(Math.max(0, cards) / 90 / 5) * 5));
}

/** Minutes a day, in steps of 5. */
export function paceMinutes(pace: number, seconds: { new: number; review: number }): number {
  const perCard = seconds.new + REVIEWS_PER_NEW * seconds.review;
  return Math.max(5, Math.round((pace * perCard) / 60 / 5) * 5);
}

export function finishDays(cards: number, pace: number): number {
  return Math.max(1, Math.ceil(Math.max(0, cards) / Math.max(1, pace)));
}

/** Shares a pace among decks by what is left of each; every one gets a card a day. */
export function splitPace(pace: number, left: Iterable<readonly [string, number]>): Map<string, number> {
  const open = [...left].filter(([, count]) => count > 0);
  const total = open.reduce((sum, [, count]) => sum + count, 0);
  return new Map(open.map(([deckId, count]) => [deckId, Math.max(1, Math.round((pace * count) / total))]));
}

/** The day on which the picker of an exam date opens. */
export function horizonMonth(horizon: Horizon | null, now: number): string {
  const days = horizon === "weeks" ? 30 : horizon === "months" ? 90 : 0;
  return localDayKey(now + days * DAY_MS);
}
