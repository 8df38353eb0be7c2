import { cardCollection } from "@/cards/content/cardCollection";
import { endOfLocalDay } from "@/cards/content/cardDays";
import type { CardSchedule } from "@/cards/content/types";
import { MAX_BATCH } from "@/cards/scheduling/batches";
import { nextDueDay, waitingCount } from "@/cards/scheduling/dueCards";
import { currentStudyActivity, isFresh, planFilter } from "@/cards/scheduling/planCards";
import { isWaiting } from "@/cards/scheduling/reviewOrder";
import { studySeconds } from "@/cards/scheduling/studyState";
import { buildTodayQueue } from "@/cards/scheduling/todayQueue";
import { deckProgress } from "@/cards/subjects/pace";
import { examCountdown, type Subject } from "@/cards/subjects/subjects";
import { scopeSnapshot } from "./reviewScope";
import type { StudySnapshot } from "./studySnapshot";
import { paceDecks, subjectPace, type SubjectPace } from "./subjectPace";

/** Today's queue, built once; every subject and deck takes its share of it. */
export interface StudyDay {
  snapshot: StudySnapshot;
  now: number;
  byDeck: ReadonlyMap<string, DayShare>;
}

export interface DayShare {
  /** Cards left for today, and what they are made of. */
  left: number;
  fresh: number;
  reviews: number;
  done: number;
  /** Cards that were ever studied, and all cards. */
  learned: number;
  total: number;
}

const NO_SHARE: DayShare = { left: 0, fresh: 0, reviews: 0, done: 0, learned: 0, total: 0 };

export function studyDay(snapshot: StudySnapshot, now: number): StudyDay {
  const { byId } = cardCollection(snapshot.cards);
  // After a night in the background the store's lists are yesterday's.
  const { introducedCardIds, reviewedCardIds } = currentStudyActivity(snapshot, now);
  const { decks, cards, schedules } = snapshot;
  const byDeck = new Map(
    decks.map(({ id }) => [id, { ...NO_SHARE, ...deckProgress([id], cards, schedules) }]),
  );
  const shareOf = (cardId: string) => byDeck.get(byId.get(cardId)?.deckId ?? "");
  for (const id of buildTodayQueue(snapshot, now, introducedCardIds.length).cardIds) {
    const share = shareOf(id);
    if (!share) continue;
    share.left += 1;
    share[isFresh(schedules.get(id)) ? "fresh" : "reviews"] += 1;
  }
  for (const id of reviewedCardIds) {
    const share = shareOf(id);
    if (share) share.done += 1;
  }
  return { snapshot, now, byDeck };
}

/** Of these decks, or of all. */
export function dayShare({ byDeck }: StudyDay, deckIds: Iterable<string> | null): DayShare {
  const sum = { ...NO_SHARE };
  for (const id of deckIds ?? byDeck.keys()) {
    const share = byDeck.get(id) ?? NO_SHARE;
    for (const field of Object.keys(sum) as (keyof DayShare)[]) sum[field] += share[field];
  }
  return sum;
}

/** What there is once today's queue of these decks is empty. */
export function beyondToday({ snapshot, now }: StudyDay, deckIds: ReadonlySet<string> | null) {
  const scoped = scopeSnapshot(snapshot, deckIds);
  return {
    /** Cards in learning that come back later today. */
    waiting: waitingCount(scoped, now),
    more: extraNewCount(scoped),
    next: nextDueDay(scoped, now),
  };
}

/** As many as `extraNewCards` gives, without putting all new cards in order. */
function extraNewCount(view: StudySnapshot): number {
  const isPlanned = planFilter(view, null);
  let count = 0;
  for (const card of view.cards) {
    const isOpen = isFresh(view.schedules.get(card.id)) && !view.pausedNewDeckIds?.has(card.deckId);
    if (isOpen && isPlanned(card) && (count += 1) === MAX_BATCH) break;
  }
  return count;
}

export function paceOf(day: StudyDay, subject: Subject): SubjectPace | null {
  const days = examCountdown(subject, day.now);
  if (!days) return null;
  return subjectPace({
    days,
    decks: paceDecks(day.snapshot, subject.deckIds, subject.mistakesDeckId, day.now),
    today: dayShare(day, subject.deckIds),
    seconds: studySeconds(day.snapshot.study),
  });
}

/** The next moment at which today's queue changes by itself. */
export function nextStudyChange(schedules: ReadonlyMap<string, CardSchedule>, now: number): number {
  let next = endOfLocalDay(now);
  schedules.forEach((schedule) => {
    if (isWaiting(schedule, now) && schedule.due < next) next = schedule.due;
  });
  return next;
}
