/*
 * Carries out the user's decisions about the reminder and repeats the scheduling whenever the
 * stored choice changes or the app is returned to. The operations change the record through the
 * shared preferences access; the watcher begun by `start` sees that change and runs
 * `followReminder`, which schedules or cancels to match. The permission status is patched
 * separately, as it describes the device and is no part of the record.
 */
import {
  enableFocusReminder,
  type FocusReminderSchedule,
  normalizeFocusReminderSchedule,
  recordFocusReminderCompletion,
} from "./focusReminder";
import type { FocusReminderServices, NotificationPermissionAnswer } from "./preferencesServices";
import type { PreferencesAccess } from "./preferencesState";
import { atEachReturn, watchValues } from "./preferenceWatch";

/** Keeps the scheduled reminders in step with the user's choice. */
export function createFocusReminderStore(
  { state, patch, changeFocusReminder }: PreferencesAccess,
  services: FocusReminderServices,
) {
  // Read afresh at each use, because the record may change while an operation waits for the
  // system.
  const record = () => state.get().focusReminderPreferences;

  /** The choice is kept only once its reminders are scheduled. */
  async function configureFocusReminder(
    schedule: FocusReminderSchedule,
  ): Promise<NotificationPermissionAnswer | "schedule-error"> {
    // Checked before asking for permission, so an unusable schedule never brings up a prompt.
    const valid = normalizeFocusReminderSchedule(schedule);
    if (!valid) return "schedule-error";
    const answer = await services.requestFocusReminderPermissionAsync();
    if (answer !== "granted") {
      patch({ focusReminderPermissionStatus: answer === "settings-required" ? "blocked" : "unknown" });
      return answer;
    }
    try {
      // Must come before the record changes: a rejection then leaves the earlier choice as it was.
      await services.replaceFocusReminderNotificationsAsync(valid);
    } catch {
      patch({ focusReminderPermissionStatus: "error" });
      return "schedule-error";
    }
    // Cannot be null here, since `valid` has already passed the same normalisation. The current
    // record is taken after the waits, so rounds counted meanwhile are kept.
    changeFocusReminder(enableFocusReminder(record(), valid)!);
    patch({ focusReminderPermissionStatus: "granted" });
    return "granted";
  }

  async function disableFocusReminder(): Promise<void> {
    changeFocusReminder({ ...record(), enabled: false, offerDismissed: true });
    patch({ focusReminderPermissionStatus: "unknown" });
    // The next start of the app cancels again what could not be cancelled now.
    await services.cancelFocusReminderNotificationsAsync().catch(() => undefined);
  }

  function dismissFocusReminderOffer() {
    if (!record().offerDismissed) changeFocusReminder({ ...record(), offerDismissed: true });
  }

  function recordCompletedFocusRoundForReminder() {
    const next = recordFocusReminderCompletion(record());
    // The same object comes back when the round doesn't count, and then nothing is written.
    if (next !== record()) changeFocusReminder(next);
  }

  async function followReminder(isCurrent: () => boolean) {
    const { enabled, timeMinutes, weekdays } = record();
    if (!enabled) {
      patch({ focusReminderPermissionStatus: "unknown" });
      await services.cancelFocusReminderNotificationsAsync();
      return;
    }
    const isAllowed = await services.getFocusReminderPermissionAsync();
    // The choice may have changed during the wait; going on would schedule an outdated time over
    // the newer one.
    if (!isCurrent()) return;
    if (!isAllowed) return patch({ focusReminderPermissionStatus: "blocked" });
    // Both outcomes become a status, so a failure is shown instead of being swallowed by the
    // watcher.
    const status = await services.replaceFocusReminderNotificationsAsync({ timeMinutes, weekdays }).then(
      () => "granted" as const,
      () => "error" as const,
    );
    if (isCurrent()) patch({ focusReminderPermissionStatus: status });
  }

  function start(): () => void {
    // Values are compared by identity, so the weekdays are joined to text: [1, 3] gives "1,3", and
    // a new array with the same days restarts nothing. The count of rounds is left out for the
    // same reason.
    return watchValues(
      state,
      ({ isPreferencesReady, focusReminderPreferences: { enabled, timeMinutes, weekdays } }) => [
        isPreferencesReady,
        enabled,
        timeMinutes,
        weekdays.join(),
      ],
      (isReady) => (isReady ? atEachReturn(followReminder) : undefined),
    );
  }

  return {
    operations: {
      configureFocusReminder,
      disableFocusReminder,
      dismissFocusReminderOffer,
      recordCompletedFocusRoundForReminder,
    },
    start,
  };
}
