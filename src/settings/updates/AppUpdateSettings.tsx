/*
 * Renders the update section of the settings: a row that leads to the store when an update is
 * available, and a row that checks again and shows the last outcome. Each row is disabled while
 * the other's action runs, so a check and a store visit can't be started over one another.
 */
import { SettingsFootnote, SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { appStrings } from "@/core/texts/appStrings";
import { useAppUpdates } from "./AppUpdatesProvider";

const texts = appStrings.preferences.appUpdates;
const failures = { storage: texts.storageFailed, store: texts.storeFailed };

export function AppUpdateSettings() {
  const { canCheck, update, isAvailable, checking, checkFailed, opening, error, refresh, openStore } =
    useAppUpdates();
  if (!canCheck) return null;

  const finding = isAvailable ? texts.availableValue : texts.noUpdateValue;
  // A failed check outranks the earlier finding in the value, though the store row may still stand
  // above it.
  const outcome = checkFailed ? texts.checkFailedValue : finding;
  const checkNote = checkFailed ? texts.checkFailed : null;
  // An error from an action takes the footer before the note on a failed check.
  return (
    <SettingsGroup
      footer={error ? <SettingsFootnote tone="error">{failures[error]}</SettingsFootnote> : checkNote}
    >
      {isAvailable && update ? (
        <SettingsRow
          accessibilityHint={texts.storeHint}
          accessory="external"
          description={update.description}
          disabled={checking}
          icon="arrow-up-circle-outline"
          loading={opening}
          onPress={withTick(openStore)}
          title={texts.updateTo(update.recommendedVersion)}
        />
      ) : null}
      <SettingsRow
        accessory="none"
        disabled={opening}
        icon="refresh"
        loading={checking}
        onPress={withTick(refresh)}
        title={texts.check}
        value={checking ? undefined : outcome}
      />
    </SettingsGroup>
  );
}
