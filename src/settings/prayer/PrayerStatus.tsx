/*
 * Puts the state of the reminders into one line beneath the settings, with a retry when something
 * failed. A failure is looked for first, and an ordinary note is chosen only when there is none.
 * The sentence to show and the list of possible sentences go to `InlineSaveStatus` together.
 */
import { View } from "react-native";
import { InlineSaveStatus } from "@/core/kit/InlineSaveStatus";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { notifications } from "@/platform/notifications";
import type { PrayerReminders } from "@/prayer/prayerStore";
import { canAnnouncePrayers } from "@/prayer/spoken/prayerRecording";
import { scheduledLabel } from "./prayerWording";

const texts = appStrings.prayerReminders;
const spacing = { marginTop: space.xxs, paddingRight: space.md };

interface Props {
  reminders: PrayerReminders;
  hasLocationFailed: boolean;
  /** For a position or a permission. */
  isWaiting: boolean;
  onRetry: () => void;
}

/** One sentence on what the reminders do now, or on what failed. */
export function PrayerStatus({ reminders, hasLocationFailed, isWaiting, onRetry }: Props) {
  const { preferences, status, error, notificationError, scheduledUntil } = reminders;
  const withNotificationsOff = canAnnouncePrayers ? texts.locationNote : texts.notificationsOffNote;
  // All four are built on each render, chosen or not, because `messages` lists them too.
  // `scheduledLabel` must therefore cope with a missing time and a missing zone.
  const notes = {
    off: texts.offNote,
    noPlace: texts.currentLocationNote,
    silent: notifications.supported ? withNotificationsOff : texts.notificationsUnsupported,
    scheduled: scheduledLabel(scheduledUntil, preferences.location?.timeZone),
  };

  function findFailure() {
    // A failed save hides the other two failures. The caller's `retry` tests in the same order;
    // change both together.
    if (error || status === "error") return texts.saveError;
    if (notificationError) return texts.notificationError;
    return hasLocationFailed ? texts.locationError : null;
  }

  function chooseNote() {
    if (status === "saving") return texts.saving;
    if (!preferences.enabled) return notes.off;
    if (!preferences.location) return notes.noPlace;
    // The preference can be on where the platform has no notifications. The second test then leads
    // to `silent`, which holds the sentence about missing support.
    return preferences.notificationsEnabled && notifications.supported ? notes.scheduled : notes.silent;
  }

  const failure = findFailure();
  return (
    <View style={spacing}>
      <InlineSaveStatus
        busy={status === "saving" || isWaiting}
        hasError={failure !== null}
        message={failure ?? chooseNote()}
        messages={[
          ...Object.values(notes),
          texts.saveError,
          texts.notificationError,
          texts.locationError,
          texts.saving,
        ]}
        onRetry={onRetry}
        retryLabel={texts.retry}
      />
    </View>
  );
}
