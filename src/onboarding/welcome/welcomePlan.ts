import { daysBetween, isLocalDayKey, type LocalDayKey } from "@/core/time/days";
import type { OnboardingGoal } from "../gate/onboardingRecords";

export const RETURNER_AFTER_DAYS = 21;

/** What the welcome knows of someone who has used the app before. */
export interface WelcomeFacts {
  totalSessions: number;
  totalFocusSeconds: number;
  lastFocusDay: LocalDayKey | null;
  lastHabitDay: LocalDayKey | null;
  lastVisitDay: LocalDayKey | null;
  today: LocalDayKey;
  cardsVisible: boolean;
  hasCards: boolean;
  hasProtectionList: boolean;
  protectionAvailable: boolean;
}

export interface WelcomePlan {
  kind: "returner" | "active";
  /** He says "welcome back" only where the absence is certain. */
  recording: "returner" | "active";
}

export type WelcomeDemo = "cards" | "protection";

export function planWelcome({ lastVisitDay, lastFocusDay, lastHabitDay, today }: WelcomeFacts): WelcomePlan {
  const lastDay = lastVisitDay ?? [lastFocusDay, lastHabitDay].filter(Boolean).sort().at(-1);
  const isAway = !lastDay || (isLocalDayKey(lastDay) && daysBetween(lastDay, today) > RETURNER_AFTER_DAYS);
  const kind = isAway ? "returner" : "active";
  return { kind, recording: lastVisitDay ? kind : "active" };
}

/** What fits the goals; without a fitting one, what the user has not tried yet. */
export function chooseWelcomeDemo(facts: WelcomeFacts, goals: readonly OnboardingGoal[]): WelcomeDemo {
  if (goals.includes("cards") || !facts.protectionAvailable || facts.hasProtectionList) return "cards";
  return goals.includes("focus") || (facts.hasCards && facts.cardsVisible) ? "protection" : "cards";
}

/** Never rounded up. */
export function focusTotal(seconds: number): { unit: "hours" | "minutes"; value: number } {
  const minutes = Math.max(0, Math.floor(seconds / 60));
  return minutes >= 60
    ? { unit: "hours", value: Math.floor(minutes / 60) }
    : { unit: "minutes", value: minutes };
}
