/*
 * Judges whether a subject's cards fit into its daily study time before the exam. paceDecks counts
 * new and due cards for each deck, subjectPace turns these counts into minutes and compares them
 * with the limit, and paceWarning passes on only the results that need attention.
 */
import { endOfLocalDay } from "@/cards/content/cardDays";
import { preferencesFor, studyCards } from "@/cards/scheduling/planCards";
import type { StudySnapshot } from "./studySnapshot";

/**
 * These are lower bounds: a measured pace faster than this is not used, so quick answers cannot
 * shrink the estimate without end.
 */
const MIN_NEW_CARD_SECONDS = 15;
const MIN_REVIEW_CARD_SECONDS = 8;
const DEFAULT_DAILY_MINUTES = 60;
/** How far the need may go above the daily time before it is worth a word. */
const PACE_SLACK = 1.1;

export interface PaceDeck {
  id: string;
  fresh: number;
  overdue: number;
  minutes: number | null;
  mistakes: boolean;
}

export interface SubjectPace {
  /** "plan": the cards left do not fit before the exam. "busy": they do, but today's do not fit today. */
  status: "plan" | "busy" | "onTrack";
  /** The deck whose options help most. */
  focusDeckId: string | null;
  planMinutes: number;
  todayMinutes: number;
  limit: number;
}

export function paceDecks(
  view: StudySnapshot,
  deckIds: readonly string[],
  mistakesDeckId: string | null,
  now: number,
): PaceDeck[] {
  const dayEnd = endOfLocalDay(now);
  // Ids without a deck in the view drop out, and the rest keep the order of deckIds.
  return deckIds
    .filter((id) => view.decks.some((deck) => deck.id === id))
    .map((id) => {
      let fresh = 0;
      let overdue = 0;
      for (const card of studyCards(view, id)) {
        const schedule = view.schedules.get(card.id);
        if (!schedule || schedule.state === "new") fresh += 1;
        else if (schedule.due < dayEnd) overdue += 1;
      }
      return {
        id,
        fresh,
        overdue,
        minutes: preferencesFor(view, id).minutes,
        mistakes: id === mistakesDeckId,
      };
    });
}

export function subjectPace(input: {
  days: number | null;
  decks: readonly PaceDeck[];
  today: { fresh: number; reviews: number };
  seconds: { new: number; review: number };
}): SubjectPace | null {
  const { days, decks, today, seconds } = input;
  // A deck without a time of its own adds 0 minutes.
  const sum = (field: "fresh" | "overdue" | "minutes") =>
    decks.reduce((all, deck) => all + (deck[field] ?? 0), 0);
  // Testing days first also keeps the division below from meeting zero.
  if (days === null || days < 1 || sum("fresh") + sum("overdue") + today.fresh + today.reviews === 0)
    return null;
  const minutes = (fresh: number, reviews: number) =>
    (fresh * Math.max(seconds.new, MIN_NEW_CARD_SECONDS) +
      reviews * Math.max(seconds.review, MIN_REVIEW_CARD_SECONDS)) /
    60;
  // The default applies only if the sum is 0: decks with 20 and null give a limit of 20, not 80.
  const limit = sum("minutes") || DEFAULT_DAILY_MINUTES;
  // For example, 40 new cards at 15 seconds and 30 reviews at 8 make 840 seconds or 14 minutes;
  // over 4 days that is 3.5, rounded up to 4.
  const planMinutes = Math.ceil(minutes(sum("fresh"), sum("overdue")) / days);
  const todayMinutes = Math.ceil(minutes(today.fresh, today.reviews));
  // The filter makes a new array, so sorting leaves the caller's decks in order. With nothing but
  // a mistakes deck there is no focus, and its id becomes null.
  const [focus] = decks
    .filter((deck) => !deck.mistakes)
    .sort((a, b) => b.fresh + b.overdue - a.fresh - a.overdue);
  // At a limit of 60, 66 minutes still pass and 67 do not. A plan that does not fit takes
  // precedence over a busy day.
  const ofToday = todayMinutes > limit * PACE_SLACK ? "busy" : "onTrack";
  const status = planMinutes > limit * PACE_SLACK ? "plan" : ofToday;
  return { status, focusDeckId: focus?.id ?? null, planMinutes, todayMinutes, limit };
}

/** Null while there is nothing to warn of. */
export function paceWarning(pace: SubjectPace | null): "plan" | "busy" | null {
  return pace && pace.status !== "onTrack" ? pace.status : null;
}
