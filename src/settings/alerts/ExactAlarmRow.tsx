/*
 * Draws the settings row that asks for exact alarms. The row holds no state: `access`, given by
 * its owner, supplies both the request and the sign that one is running.
 */
import { SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { appStrings } from "@/core/texts/appStrings";
import type { ExactAlarmAccess } from "./useExactAlarmAccess";

const texts = appStrings.prayerReminders;

export function ExactAlarmRow({ access, disabled }: { access: ExactAlarmAccess; disabled?: boolean }) {
  return (
    <SettingsRow
      description={texts.exactAlarmDescription}
      disabled={disabled}
      icon="alarm"
      loading={access.requesting}
      onPress={withTick(access.request)}
      title={texts.exactAlarm}
    />
  );
}
