import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { type Habit, habitJourneyId } from "@/habits/records/habit";
import { isHabitDue, nextHabitDay } from "@/habits/records/habitSchedule";
import { habitEntryOn } from "@/habits/rules/habitEvents";
import { habitProgress } from "@/habits/rules/habitProgress";
import { formatHabitCheckpoint, formatMissedToday, formatNextHabitDay } from "@/habits/rules/habitWording";
import type { HabitReward } from "./habitEncouragement";

const texts = appStrings.habits;

/** What a card says and offers today. A reward counts only while the habit stands as it did then. */
export function describeHabitCard(habit: Habit, today: LocalDayKey, offered: HabitReward | undefined) {
  const progress = habitProgress(habit, today);
  const entry = habitEntryOn(habit, today);
  const isComplete = progress >= habit.target;
  const isDone = entry?.status === "success";
  const isMissed = entry?.status === "missed";
  const isDue = isHabitDue(habit, today);
  const isCurrent =
    offered?.journeyId === habitJourneyId(habit) &&
    offered.day === today &&
    offered.status === entry?.status &&
    offered.progress === progress &&
    // A journey that was extended since is under way again.
    (offered.message !== "complete" || isComplete);
  const reward = isCurrent ? offered : undefined;
  const headline = reward?.milestone
    ? texts.milestoneReached(reward.milestone)
    : reward?.record
      ? texts.newRecord(reward.record)
      : undefined;

  function plainLine(): string {
    if (isComplete && !isDone) return texts.completedBadge;
    if (isMissed) return formatMissedToday(habit, today);
    if (isDue) return formatHabitCheckpoint(progress, habit.target) || texts.recorded;
    return texts.nextDay(formatNextHabitDay(nextHabitDay(habit, today) ?? today, today));
  }

  return {
    progress,
    isComplete,
    isDone,
    isMissed,
    obstacle: entry?.obstacle,
    // The success that completed a journey can still be taken back that day.
    hasCheck: isDue && !isMissed && (!isComplete || isDone),
    reward,
    isHeadline: headline !== undefined,
    line: headline ?? (reward?.message ? texts.encouragement[reward.message] : plainLine()),
  };
}
