/*
 * Gives callers one function that switches on a daily reminder, through the cards store or the app
 * preferences, and folds both outcomes into one boolean.
 */
import { useCardsStore } from "@/cards/CardsProvider";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";

export type ReminderKind = "cards" | "focus";

/** Tells whether the reminder stands; it never rejects. */
export type SetDailyReminder = (kind: ReminderKind, timeMinutes: number) => Promise<boolean>;

const EVERY_DAY = [0, 1, 2, 3, 4, 5, 6];

export function useDailyReminder(): SetDailyReminder {
  const { cards } = useCardsStore();
  const configureFocusReminder = useAppPreferences((preferences) => preferences.configureFocusReminder);
  // Only "ready" and "granted" count as standing; another outcome or a rejected promise becomes
  // false.
  return (kind, timeMinutes) =>
    (kind === "cards"
      ? cards.get().configureReminder({ enabled: true, timeMinutes })
      : configureFocusReminder({ timeMinutes, weekdays: EVERY_DAY })
    ).then(
      (outcome) => outcome === "ready" || outcome === "granted",
      () => false,
    );
}
