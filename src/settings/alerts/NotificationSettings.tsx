import { SettingsFootnote, SettingsGroup } from "@/core/kit/SettingsRow";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { FocusReminderSettingsCard } from "@/core/preferences/FocusReminderSettingsCard";
import { appStrings } from "@/core/texts/appStrings";
import { hasSystemPages } from "@/platform/links";
import { notifications } from "@/platform/notifications";
import { PreferenceSwitchRow } from "@/settings/frame/PreferenceSwitchRow";
import { ExactAlarmRow } from "./ExactAlarmRow";
import { TimerAlertModeGroup } from "./TimerAlertModeGroup";
import { useExactAlarmAccess } from "./useExactAlarmAccess";
import { useTimerAlertChoice } from "./useTimerAlertChoice";

const texts = appStrings.preferences;
const { notifications: groups, prerequisite } = texts.settingsNavigation;

export function NotificationSettings() {
  return (
    <>
      <AlertModes />
      {notifications.supported ? <Reminders /> : null}
    </>
  );
}

function AlertModes() {
  const mode = useAppPreferences((preferences) => preferences.timerAlertMode);
  const needsRepair = useAppPreferences((preferences) => preferences.timerAlertNeedsRepair);
  const isAlarmSilent = useAppPreferences((preferences) => preferences.timerAlarmAudioNeedsAttention);
  const isAllowed = useAppPreferences((preferences) => preferences.notificationsEnabled);
  const { isBusy, obstacle, selectTimerAlertMode } = useTimerAlertChoice();
  // The "assured" mode asks for this access by itself.
  const access = useExactAlarmAccess(mode === "standard");

  function findProblem() {
    if (obstacle === "settingsRequired") {
      return hasSystemPages ? texts.timerAlertsSettingsRequired : texts.notificationsBlockedInBrowser;
    }
    if (obstacle === "permissionDenied") return texts.timerAlertsPermissionDenied;
    if (isAlarmSilent) return texts.timerAlertsAlarmVolumeRequired;
    return obstacle || needsRepair ? texts.timerAlertsRepairDescription : null;
  }
  const problem = notifications.supported ? findProblem() : null;
  // A newcomer's mode is ticked before anybody has asked for the permission.
  const hint = mode !== "off" && !isAllowed ? texts.timerAlertsNotYetAllowed : null;
  const idleNote = notifications.supported ? (problem ?? hint) : texts.timerAlertsUnsupported;
  const note = isBusy ? texts.timerAlertsRequesting : idleNote;

  return (
    <>
      <TimerAlertModeGroup
        disabled={isBusy}
        footer={
          note ? <SettingsFootnote tone={problem ? "error" : "neutral"}>{note}</SettingsFootnote> : null
        }
        mode={mode}
        onChange={selectTimerAlertMode}
      />
      <SettingsGroup>{access.granted ? null : <ExactAlarmRow access={access} />}</SettingsGroup>
    </>
  );
}

function Reminders() {
  const preferences = useAppPreferences();
  const {
    notificationsEnabled,
    gentleBreakReminderEnabled,
    timerLiveStatusEnabled,
    showIntentionOnLockScreen,
  } = preferences;
  const { keepsStatus } = notifications;
  const isIntentionShown = notificationsEnabled && (timerLiveStatusEnabled || !keepsStatus);
  const whatIntentionNeeds = keepsStatus ? prerequisite.liveStatus : prerequisite.notifications;
  return (
    <>
      <SettingsGroup label={groups.returnToFocusTitle}>
        <FocusReminderSettingsCard />
        <PreferenceSwitchRow
          accessibilityLabel={texts.gentleReminderAccessibility}
          checked={gentleBreakReminderEnabled}
          description={notificationsEnabled ? texts.gentleReminderDescription : prerequisite.notifications}
          disabled={!notificationsEnabled}
          onPress={() => preferences.setGentleBreakReminderEnabled(!gentleBreakReminderEnabled)}
          title={texts.gentleReminderLabel}
        />
      </SettingsGroup>
      <SettingsGroup label={groups.lockScreenTitle}>
        {keepsStatus ? (
          <PreferenceSwitchRow
            accessibilityLabel={texts.liveStatusAccessibility}
            checked={timerLiveStatusEnabled}
            description={notificationsEnabled ? texts.liveStatusDescription : prerequisite.notifications}
            disabled={!notificationsEnabled}
            onPress={() => preferences.setTimerLiveStatusEnabled(!timerLiveStatusEnabled)}
            title={texts.liveStatusLabel}
          />
        ) : null}
        <PreferenceSwitchRow
          accessibilityLabel={texts.lockScreenIntentionAccessibility}
          checked={showIntentionOnLockScreen}
          description={isIntentionShown ? texts.lockScreenIntentionDescription : whatIntentionNeeds}
          disabled={!isIntentionShown}
          onPress={() => preferences.setShowIntentionOnLockScreen(!showIntentionOnLockScreen)}
          title={texts.lockScreenIntentionLabel}
        />
      </SettingsGroup>
    </>
  );
}
