import type { ShownNotification } from "@/platform/notifications";

interface Reminder {
  /** Stands in the `scope` of its data. Notifications that an earlier version planned still carry it. */
  scope: string;
  /** The most that may be pending at once. All shares together must fit into the pool of 64. */
  share: number;
  /** It doesn't show while a round runs with the app in front. */
  isQuietInFocus: boolean;
}

/** Everything that the app has the device announce later, each with one owner among the features. */
export const REMINDERS = {
  timer: { scope: "vererazu-timer", share: 16, isQuietInFocus: false },
  focusRoutine: { scope: "focus-routine-reminder", share: 7, isQuietInFocus: true },
  habits: { scope: "habit-review-v1", share: 7, isQuietInFocus: true },
  cards: { scope: "cards-review-v1", share: 7, isQuietInFocus: true },
  planning: { scope: "planning-intention-reminder", share: 12, isQuietInFocus: false },
  thoughtVault: { scope: "thought-vault-reminder", share: 1, isQuietInFocus: true },
  focusRooms: { scope: "focus-room-reminder-v1", share: 3, isQuietInFocus: true },
  // Android announces more of them ahead; this many count against the pool.
  prayers: { scope: "prayer-reminder-v1", share: 10, isQuietInFocus: false },
} as const satisfies Record<string, Reminder>;

export type ReminderKind = keyof typeof REMINDERS;
export type ReminderScope = (typeof REMINDERS)[ReminderKind]["scope"];

const kinds = Object.keys(REMINDERS) as ReminderKind[];

/** Whose reminder the notification is; null for a push, which comes from a server. */
export function reminderKind({ content }: ShownNotification): ReminderKind | null {
  return kinds.find((kind) => REMINDERS[kind].scope === content.data.scope) ?? null;
}
