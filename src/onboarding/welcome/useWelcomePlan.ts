/*
 * Gathers what the welcome needs to know about the user and turns it into a plan. The effect waits
 * for card settings and habits, then `gather` reads the stored history in one go. That result is
 * kept in state, while settings, protection and the last visit are merged in on each render, so
 * the plan follows them without a new read.
 */
import { useEffect, useState } from "react";
import { useCardsSettings } from "@/cards/CardsProvider";
import { hasSavedCardActivity } from "@/cards/database/readCards";
import { type LocalDayKey, toLocalDayKey } from "@/core/time/days";
import { useHabits } from "@/habits/HabitsProvider";
import type { Habits } from "@/habits/store/habits";
import { useIntentions } from "@/intentions/IntentionsProvider";
import type { Intentions } from "@/intentions/store/intentions";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { planWelcome, type WelcomeFacts, type WelcomePlan } from "./welcomePlan";

export interface WelcomeContent {
  facts: WelcomeFacts;
  plan: WelcomePlan;
  /**
   * Null when there is no recent text or the latest one is blank.
   */
  lastIntention: string | null;
}

type History = Pick<Intentions, "getStatisticsJourneyDays" | "getRecentIntentionTexts">;

type Gathered = Awaited<ReturnType<typeof gather>>;

/** Null until the user's history is read; it is read once. */
export function useWelcomePlan(lastVisitDay: LocalDayKey | null): WelcomeContent | "unreadable" | null {
  const [found, setFound] = useState<Gathered | "unreadable" | null>(null);
  const { settings, settingsReady } = useCardsSettings();
  // Damaged habits have a page of their own to say so; here they count as none.
  const lastHabitChange = useHabits((habits) =>
    habits.ready || habits.loadFailed ? lastChangeOf(habits) : null,
  );
  const getStatisticsJourneyDays = useIntentions((intentions) => intentions.getStatisticsJourneyDays);
  const getRecentIntentionTexts = useIntentions((intentions) => intentions.getRecentIntentionTexts);
  const protectionAvailable = useFocusProtection(
    ({ nativeStatus, areSettingsRead }) => nativeStatus.platformAvailable && areSettingsRead,
  );
  // A list in which nothing is selected does not count.
  const hasProtectionList = useFocusProtection(({ effectiveConfiguration }) =>
    effectiveConfiguration.lists.some((list) => list.selectionCount > 0),
  );

  // A good result ends the reading. After "unreadable" this stays true, so the effect does not
  // repeat by itself; a change in one of its other dependencies starts a new attempt.
  const isDue = (found === null || found === "unreadable") && settingsReady;
  useEffect(() => {
    // Null means habits are still loading, whereas 0 means there are none, so a plain falsy test
    // would wait forever for someone without habits.
    if (!isDue || lastHabitChange === null) return;
    // Lets a read that was overtaken or outlived its component finish without setting state.
    let isCurrent = true;
    gather({ getStatisticsJourneyDays, getRecentIntentionTexts }, lastHabitChange, Date.now()).then(
      (gathered) => isCurrent && setFound(gathered),
      () => isCurrent && setFound("unreadable"),
    );
    return () => void (isCurrent = false);
  }, [isDue, lastHabitChange, getStatisticsJourneyDays, getRecentIntentionTexts]);

  if (found === null || found === "unreadable") return found;
  const facts = {
    ...found.facts,
    lastVisitDay,
    cardsVisible: settings.tabEnabled,
    hasProtectionList,
    protectionAvailable,
  };
  return { facts, plan: planWelcome(facts), lastIntention: found.lastIntention };
}

/**
 * If either history read fails, the whole call rejects and the hook reports "unreadable". A failed
 * card lookup merely counts as no cards.
 */
async function gather(history: History, lastHabitChange: number, now: number) {
  const [allDays, intentions, hasCards] = await Promise.all([
    history.getStatisticsJourneyDays(),
    history.getRecentIntentionTexts(),
    hasSavedCardActivity().catch(() => false),
  ]);
  // Days without focus time are dropped along with their rounds, and cannot become the last focus
  // day.
  const days = allDays.filter(({ seconds }) => seconds > 0);
  // One day of 600 seconds and 1 round gives 1 session and 600 seconds. Day keys run year, month,
  // day, so sorting them as text puts the latest last. A habit change later than `now` is not used
  // as a day.
  const facts = {
    totalSessions: days.reduce((sum, { rounds }) => sum + rounds, 0),
    totalFocusSeconds: days.reduce((sum, { seconds }) => sum + seconds, 0),
    lastFocusDay:
      days
        .map(({ day }) => day)
        .sort()
        .at(-1) ?? null,
    lastHabitDay: lastHabitChange > 0 && lastHabitChange <= now ? toLocalDayKey(lastHabitChange) : null,
    today: toLocalDayKey(now),
    hasCards,
  };
  // `||` turns a text of nothing but spaces into null, where `??` would let the empty string
  // through.
  return { facts, lastIntention: intentions[0]?.trim() || null };
}

/**
 * Entries of deleted habits are skipped. The result is 0 when no entry is left.
 */
function lastChangeOf({ data }: Habits): number {
  return data.habits
    .flatMap((habit) => (habit.deletedAt === null ? habit.entries : []))
    .reduce((last, entry) => Math.max(last, entry.updatedAt), 0);
}
