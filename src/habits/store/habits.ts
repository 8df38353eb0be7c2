import type { ReadonlySignal } from "@/core/state/signal";
import type { LocalDayKey } from "@/core/time/days";
import type { HabitsData, HabitStatus } from "@/habits/records/habit";
import type { HabitReminderResult } from "@/habits/reminders/habitReminders";
import type { HabitDraft } from "@/habits/rules/habitDraft";
import type { HabitRecordOptions } from "@/habits/rules/habitEdits";
import type {
  WatchHabitOperation,
  WatchHabitResult,
  WatchHabitsSnapshot,
} from "@/habits/watch/watchHabitOperations";

export interface HabitsState {
  /** As it is stored; empty until the first load has succeeded. */
  data: HabitsData;
  ready: boolean;
  loadFailed: boolean;
  /** No retry will help: what is stored has to be repaired. */
  isDamaged: boolean;
  /** Some change has not settled yet. */
  busy: boolean;
  today: LocalDayKey;
  reminderState: HabitReminderResult | "error";
}

/**
 * Changes are stored in the order of their calls, each on top of the one before, and settle once
 * they are stored and published. Before the first load they fail.
 */
export interface HabitsOperations {
  /** Without an id it creates a habit; answers the id. */
  saveHabit(draft: HabitDraft, id?: string): Promise<string>;
  extendJourney(id: string, expectedTarget: number): Promise<void>;
  /** Fails when the journey, by default the one at the time of the call, has ended meanwhile. */
  setEntry(
    id: string,
    day: LocalDayKey,
    status: HabitStatus,
    note?: string,
    attemptIndex?: number,
    journeyId?: string,
    options?: HabitRecordOptions,
  ): Promise<void>;
  restartJourney(id: string, expectedJourneyId: string, firstDay: LocalDayKey): Promise<void>;
  /** Without an id, for every habit. */
  deferReview(id?: string): Promise<void>;
  deleteHabit(id: string): Promise<void>;
  setReminderTime(minutes: number): Promise<void>;
  restoreBackup(backup: unknown): Promise<void>;
  importWatchOperation(operation: WatchHabitOperation): Promise<WatchHabitResult>;
  /** These two see every change that was asked for before them. */
  createBackup(): Promise<HabitsData>;
  getWatchSnapshot(): Promise<WatchHabitsSnapshot>;
  /** These three never fail; their outcome shows in the state. */
  retryLoad(): Promise<void>;
  repair(): Promise<void>;
  refreshReminders(): Promise<void>;
}

/** What `useHabits` gives the screens. */
export type Habits = HabitsState & HabitsOperations;

export interface HabitsStore {
  habits: ReadonlySignal<Habits>;
  /**
   * Loads, unless that is left to `retryLoad`, and follows the day; answers how to stop. Changes
   * already asked for are stored all the same.
   */
  start(options?: { loads: boolean }): () => void;
}
