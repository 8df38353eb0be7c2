import type { Card, CardSchedule, Deck } from "@/cards/content/types";
import { addDays, dayAtNoon, daysBetween, isLocalDayKey, startOfDay, toLocalDayKey } from "@/core/time/days";
import type { TimerActivity } from "@/timer/engine/timerActivity";
import type { CardReminder } from "./cardReminder";

export const CARD_REMINDER_DAYS = 7;
/** A reminder that would fall into a focus session comes so long after its end. */
export const CARD_REMINDER_DELAY_MS = 5 * 60_000;
/** Whoever has just reviewed is left alone for so long. */
const QUIET_AFTER_BATCH_MS = 60 * 60_000;
const EXAM_DAYS_AHEAD = 6;
const LATEST_DATE_MS = 8.64e15;

export interface CardReminderSlot {
  day: string;
  at: number;
  /** Of the deck whose exam is nearest within the week. */
  examTitle: string | null;
  /** It tells that the reminders now pause. */
  last: boolean;
}

export interface CardReminderCards {
  decks: readonly Pick<Deck, "id" | "title" | "examDate">[];
  cards: readonly Pick<Card, "id" | "deckId">[];
  schedules: ReadonlyMap<string, Pick<CardSchedule, "state" | "due">>;
}

/** One reminder a day for a week, from the first day with something to review that the user has not left behind. */
export function cardReminderPlan(
  cards: CardReminderCards,
  reminder: CardReminder,
  activity: TimerActivity,
  now: number,
): CardReminderSlot[] {
  if (!reminder.enabled || !activity.ready) return [];
  const reviews = firstReviews(cards);
  if (reviews.length === 0) return [];
  const firstDue = reviews.reduce((first, { due }) => Math.min(first, due), Infinity);
  const firstDay = toLocalDayKey(Math.max(reminder.lastOpenedAt, firstDue));
  if (!isLocalDayKey(firstDay)) return [];

  return Array.from({ length: CARD_REMINDER_DAYS }).flatMap((_, index) => {
    const day = addDays(firstDay, index);
    const dayEnd = startOfDay(addDays(day, 1));
    const at = pastFocus(dayAtNoon(day)!.setHours(0, reminder.timeMinutes), activity);
    if (at === null || at <= now || at >= dayEnd || followsBatch(day, at, reminder.lastBatchAt)) return [];
    const waiting = new Set(reviews.filter(({ due }) => due < dayEnd).map(({ deck }) => deck));
    return { day, at, examTitle: nearestExam(waiting, day), last: index === CARD_REMINDER_DAYS - 1 };
  });
}

type ReminderDeck = CardReminderCards["decks"][number];

/**
 * In card order, the reviews that are due sooner than all before them in their deck. No other can
 * be the first of its deck on any day, and these are few.
 */
function firstReviews({ decks, cards, schedules }: CardReminderCards) {
  const soonest = new Map(decks.map((deck) => [deck.id, { deck, due: Infinity }]));
  const reviews: { deck: ReminderDeck; due: number }[] = [];
  for (const card of cards) {
    const schedule = schedules.get(card.id);
    if (!schedule || schedule.state === "new") continue;
    const { due } = schedule;
    const known = soonest.get(card.deckId);
    if (!known || !(due < known.due && Math.abs(due) <= LATEST_DATE_MS)) continue;
    known.due = due;
    reviews.push({ deck: known.deck, due });
  }
  return reviews;
}

/** Null when a session that has no known end is in the way. */
function pastFocus(time: number, { active, since, until }: TimerActivity): number | null {
  if (since <= 0 || since > time) return time;
  if (until === null) return active ? null : time;
  return Math.max(time, until + CARD_REMINDER_DELAY_MS);
}

function followsBatch(day: string, at: number, batchAt: number | null): boolean {
  return (
    batchAt !== null && batchAt <= at && at - batchAt < QUIET_AFTER_BATCH_MS && toLocalDayKey(batchAt) === day
  );
}

function nearestExam(decks: Iterable<ReminderDeck>, day: string): string | null {
  let nearest: { title: string; days: number } | null = null;
  for (const { title, examDate } of decks) {
    const days = isLocalDayKey(examDate) ? daysBetween(day, examDate) : -1;
    if (days >= 0 && days <= EXAM_DAYS_AHEAD && (!nearest || days < nearest.days)) nearest = { title, days };
  }
  return nearest?.title ?? null;
}
