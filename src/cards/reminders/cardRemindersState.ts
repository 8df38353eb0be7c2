import type { CardReminder } from "./cardReminder";

/** "ready": on and allowed, though nothing may be due. "unsupported": the device has no notifications. */
export type CardReminderState = "off" | "ready" | "denied" | "error" | "unsupported";

export interface CardRemindersState {
  reminder: CardReminder;
  /** The record has been read; until then the default stands in. */
  reminderReady: boolean;
  reminderState: CardReminderState;
  /** A focus session without a known end holds the reminder back. */
  reminderPaused: boolean;
}
