/*
 * Shows the weekly focus reminder in the settings as a switch, with its schedule and a way to the
 * device's settings where they apply. The rows follow the store, not a local copy: switching off
 * goes straight to it, while switching on and editing both open the setup dialog, which does the
 * saving.
 */
import { useState } from "react";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsDivider, SettingsRow } from "@/core/kit/SettingsRow";
import { appStrings } from "@/core/texts/appStrings";
import { hasSystemPages, openSystemPage } from "@/platform/links";
import { useAppPreferences } from "./AppPreferencesProvider";
import { FocusReminderSetupDialog } from "./FocusReminderSetupDialog";
import { blockedText, clockText, weekdaysText } from "./focusReminderTexts";

const texts = appStrings.preferences.focusReminder;

/** The rows of the weekly focus reminder. Only a schedule saved in the dialog switches it on. */
export function FocusReminderSettingsCard() {
  const { enabled, timeMinutes, weekdays } = useAppPreferences((now) => now.focusReminderPreferences);
  const status = useAppPreferences((now) => now.focusReminderPermissionStatus);
  const disableFocusReminder = useAppPreferences((now) => now.disableFocusReminder);
  const [isOpen, setOpen] = useState(false);
  const [isSwitchingOff, setSwitchingOff] = useState(false);
  // A refused permission or a failed save matters only while the reminder is on; switched off, the
  // row returns to its plain description.
  const isBlocked = enabled && status === "blocked";
  const hasFailed = enabled && status === "error";
  const summary = texts.enabledDescription(weekdaysText(weekdays), clockText(timeMinutes));

  function openSetup() {
    selectionFeedback();
    setOpen(true);
  }

  async function toggle() {
    // The switch doesn't move yet: `enabled` comes from the store, so a dialog closed without
    // saving leaves it off.
    if (!enabled) return openSetup();
    selectionFeedback();
    // The row shows as loading until the store is done with switching off.
    setSwitchingOff(true);
    await disableFocusReminder();
    setSwitchingOff(false);
  }

  // A blocked permission goes before a failed save in the description. With neither, a reminder
  // that is on has no text here, as the schedule row below tells its days and time.
  return (
    <>
      <SettingsRow
        title={texts.title}
        accessibilityLabel={texts.accessibility}
        accessory="switch"
        checked={enabled}
        loading={isSwitchingOff}
        description={
          isBlocked ? blockedText : hasFailed ? texts.saveFailed : enabled ? undefined : texts.description
        }
        descriptionTone={isBlocked || hasFailed ? "error" : "neutral"}
        onPress={() => void toggle()}
      />
      {enabled ? (
        <>
          <SettingsDivider />
          <SettingsRow
            title={texts.scheduleLabel}
            // Below the title, where the days of a whole week have room.
            description={summary}
            accessibilityLabel={`${texts.editAction}. ${summary}`}
            onPress={openSetup}
          />
        </>
      ) : null}
      {isBlocked && hasSystemPages ? (
        <>
          <SettingsDivider />
          <SettingsRow
            title={texts.openDeviceSettings}
            accessory="external"
            onPress={() => void openSystemPage("app")}
          />
        </>
      ) : null}
      <FocusReminderSetupDialog visible={isOpen} onDismiss={() => setOpen(false)} />
    </>
  );
}
