/*
 * Draws the settings group for prayer reminders and the two sheets it can open, the location
 * picker and the options. Preferences and saving come from the provider; `usePrayerPlace` runs the
 * location request and the picker, and `usePrayerPreview` the spoken sample. The component itself
 * keeps just two flags, for notifications being enabled and for the open options. A changed
 * setting is not held here: it goes through the provider, and the preferences that come back
 * decide which rows are drawn. Failures of saving, notifications and location share the one retry
 * in the footer.
 */
import { useState } from "react";
import { StyleSheet } from "react-native";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { UnreadableNotice } from "@/core/kit/UnreadableNotice";
import { withTick } from "@/core/kit/withTick";
import { space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { unreadableRecords } from "@/core/storage/unreadableRecords";
import { appStrings } from "@/core/texts/appStrings";
import { notifications } from "@/platform/notifications";
import { usePrayerReminders } from "@/prayer/PrayerRemindersProvider";
import { PRAYER_STORAGE_KEY } from "@/prayer/prayerStorage";
import { ExactAlarmRow } from "@/settings/alerts/ExactAlarmRow";
import { useExactAlarmAccess } from "@/settings/alerts/useExactAlarmAccess";
import { PreferenceSwitchRow } from "@/settings/frame/PreferenceSwitchRow";
import { NextPrayer } from "./NextPrayer";
import { PrayerLocationPicker } from "./PrayerLocationPicker";
import { PrayerOptions } from "./PrayerOptions";
import { PrayerStatus } from "./PrayerStatus";
import { usePrayerPlace } from "./usePrayerPlace";
import { usePrayerPreview } from "./usePrayerPreview";

const texts = appStrings.prayerReminders;

/** The rows appear as they come to matter: the switch, then a place, then all that hangs on the place. */
export function PrayerReminderSettings() {
  const reminders = usePrayerReminders();
  const { preferences, status, update } = reminders;
  const { enabled, location, notificationsEnabled } = preferences;
  // Holds until the reminders are ready and again during each save, so that no press starts a
  // second change from preferences that are still being written.
  const isLocked = !reminders.ready || status === "saving";
  const needsPlace = enabled && !location;
  // With the reminders switched off both flags are false, so a location that is still stored
  // brings up neither the locate row nor the rows that depend on a place.
  const hasPlace = enabled && location !== null;
  // A record that could not be read replaces the usual status in the footer with a notice of its
  // own.
  const isUnreadable = useSignal(unreadableRecords, (records) => records.has(PRAYER_STORAGE_KEY));
  const hasSaveFailed = reminders.error !== null || status === "error";

  const place = usePrayerPlace(reminders, isLocked);
  // The row for exact alarms tests only `granted`, so this argument is the one place that says
  // when the access matters: with a place chosen and notifications on.
  const exactAlarms = useExactAlarmAccess(hasPlace && notificationsEnabled);
  const preview = usePrayerPreview(enabled);
  // Covers the wait in `enableNotifications`, which `isLocked` need not cover. It blocks a second
  // press and makes the row and the footer show that something is under way.
  const [isEnabling, setEnabling] = useState(false);
  const [areOptionsOpen, setOptionsOpen] = useState(false);
  // Setting state while rendering makes React render again at once. Without it the flag would
  // outlive the switch, and the sheet would stay over settings that are off. The condition is
  // false on the second pass, so this does not loop.
  if (areOptionsOpen && !enabled) setOptionsOpen(false);

  async function toggleNotifications() {
    if (isEnabling || isLocked) return;
    selectionFeedback();
    // Switching off needs only a save. Switching on goes through `enableNotifications` instead,
    // which can leave a `notificationError` for the footer.
    if (notificationsEnabled) return void update({ notificationsEnabled: false });
    setEnabling(true);
    await reminders.enableNotifications();
    setEnabling(false);
  }

  function retry() {
    // The order must match `findFailure` in `PrayerStatus`, so that the button repeats the very
    // thing the message names: save, then notifications, then location. With a notification error
    // and the preference still off, the retry is a fresh press of the switch; with the preference
    // on, it only refreshes.
    if (hasSaveFailed) reminders.retry();
    else if (!reminders.notificationError) void place.locate();
    else if (notificationsEnabled) void reminders.refreshNotifications();
    else void toggleNotifications();
  }

  const footer = isUnreadable ? (
    <UnreadableNotice
      onRetry={reminders.retry}
      records={[PRAYER_STORAGE_KEY]}
      style={styles.unreadable}
      words={appStrings.unreadable.prayers}
    />
  ) : (
    <PrayerStatus
      hasLocationFailed={place.hasFailed}
      isWaiting={place.locating || isEnabling}
      onRetry={retry}
      reminders={reminders}
    />
  );
  return (
    <>
      <SettingsGroup footer={footer} label={texts.title}>
        <PreferenceSwitchRow
          checked={enabled}
          description={texts.description}
          disabled={isLocked}
          icon="mosque"
          onPress={() => {
            endDoubleTap();
            update({ enabled: !enabled });
          }}
          title={texts.enabled}
        />
        {needsPlace ? (
          <SettingsRow
            disabled={isLocked}
            icon="crosshairs-gps"
            loading={place.locating}
            onPress={place.locate}
            title={place.locating ? texts.locating : texts.locate}
          />
        ) : null}
        {enabled ? (
          <SettingsRow
            disabled={isLocked || place.locating}
            icon={location ? "map-marker-outline" : "city-variant-outline"}
            onPress={withTick(place.openPicker)}
            title={location ? texts.location : texts.manualTitle}
            value={location?.label}
          />
        ) : null}
        {hasPlace ? <NextPrayer preferences={preferences} /> : null}
        {hasPlace && notifications.supported ? (
          <SettingsRow
            accessory="switch"
            checked={notificationsEnabled}
            description={
              notifications.outlivesApp ? texts.notificationsDescription : texts.notificationsWhileOpen
            }
            disabled={isLocked}
            icon="bell-outline"
            loading={isEnabling}
            onPress={toggleNotifications}
            title={texts.notifications}
          />
        ) : null}
        {exactAlarms.granted ? null : <ExactAlarmRow access={exactAlarms} disabled={isLocked} />}
        {hasPlace && preview.available ? (
          <SettingsRow
            accessory="none"
            description={preview.muted ? texts.previewMuted : texts.previewNote}
            disabled={isLocked || preview.muted}
            icon={preview.playing ? "stop-circle-outline" : "play-circle-outline"}
            onPress={withTick(preview.playing ? preview.stop : preview.play)}
            title={preview.playing ? texts.previewStop : texts.preview}
          />
        ) : null}
        {hasPlace ? (
          <SettingsRow
            disabled={isLocked}
            icon="tune-variant"
            onPress={withTick(() => setOptionsOpen(true))}
            title={texts.options}
          />
        ) : null}
      </SettingsGroup>
      {place.isPickerOpen ? (
        <PrayerLocationPicker
          disabled={isLocked}
          error={place.hasFailed}
          locating={place.locating}
          onDismiss={place.closePicker}
          onLocate={place.locate}
          onRetry={hasSaveFailed ? reminders.retry : place.locate}
          onSelect={place.chooseLocation}
          saveFailed={hasSaveFailed}
          selectedId={location?.id}
        />
      ) : null}
      {areOptionsOpen ? (
        <PrayerOptions onDismiss={() => setOptionsOpen(false)} preferences={preferences} save={update} />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({ unreadable: { marginTop: space.xs } });
