/*
 * Picks the words for a command's result. A known detail decides first, then the status, and no
 * result at all reads as not executed. A second check tells whether a success can stand without
 * those words.
 */
import type { CommandResult } from "@/chat/commands/commandHandler";
import { appStrings } from "@/core/texts/appStrings";

const { prayerReminders, ambientAudio } = appStrings;
const texts = appStrings.smartWyla.control;

/**
 * A Map finds only its own entries: a detail such as "constructor" misses here and falls to the
 * status, where a plain object would return an inherited member.
 */
const DETAIL_TEXTS = new Map(
  Object.entries({
    intention_focus_only: texts.intentionFocusOnly,
    invalid: texts.invalid,
    reminder_failed: texts.reminderFailed,
    reminder_scheduled: texts.reminderScheduled,
    requested: texts.requested,
    applied: texts.applied,
    selected: texts.selected,
    parked: texts.savedParked,
    vault: texts.savedVault,
    permission: texts.permission,
    habit_capacity: texts.habitCapacity,
    timer_state: texts.timerState,
    summary_first: texts.summaryFirst,
    unsupported: texts.unsupported,
    partial_transfer: texts.partialTransfer,
    not_executed: texts.notExecuted,
    drafted: texts.drafted,
    suggested: texts.suggestedAlternative,
    graded: texts.graded,
    exercise_requested: texts.exerciseRequested,
    notifications_blocked: texts.notificationsBlocked,
    alarm_permission: texts.alarmPermission,
    reminder_blocked: texts.reminderBlocked,
    prayer_location: prayerReminders.commandNeedsLocation,
    prayer_permission: prayerReminders.commandNeedsNotificationPermission,
    prayer_setup: prayerReminders.commandNeedsEnabled,
    audio_not_found: texts.audioNotFound,
    audio_ambiguous: texts.audioAmbiguous,
    audio_catalog_loading: texts.audioCatalogLoading,
    audio_catalog_unavailable: texts.audioCatalogUnavailable,
    audio_access_checking: texts.audioAccessChecking,
    audio_mix_full: ambientAudio.maximumReached,
    audio_recitation: ambientAudio.quranIncompatible,
  }),
);

/** An action without a result was not executed. */
export function actionResultText(result: CommandResult | undefined): string {
  if (!result) return texts.notExecuted;
  // With status "done" and detail "reminder_failed" the reminder's text wins over that of "done".
  return DETAIL_TEXTS.get(result.detail ?? "") ?? texts[result.status];
}

/** Done, with nothing to add. */
export function isPlainSuccess(result: CommandResult | undefined): boolean {
  // A missing result also yields "" here, so the status must be checked as well before it counts
  // as a success.
  const isPlain = ["", "applied", "requested", "opened", "selected"].includes(result?.detail ?? "");
  return result?.status === "done" && isPlain;
}
