/*
 * Shows a group that unfolds to the schedules and the commitment switches. While it is folded, a
 * summary gives the number of schedules and the state of commitment mode. Switching commitment on
 * goes through a dialog first, switching it off takes effect at once. The switch itself shows the
 * stored setting, so it stays off until the dialog is confirmed.
 */
import { useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { getSessionEnd } from "@/protection/model/describeProtection";
import { formatProtectionInstant } from "@/protection/model/protectionTime";
import { SchedulesBlock } from "@/protection/schedules/SchedulesBlock";
import type { ProtectionState } from "@/protection/store/protectionState";
import { SettingRow } from "./SettingRow";

const { advanced, commitment, blockDuringBreaks } = appStrings.focusProtection;

export function AdvancedCard({ onScheduleDeleted }: { onScheduleDeleted: (scheduleId: string) => void }) {
  // Taken whole, because the dialog's text also depends on the session and its snapshot.
  const protection = useFocusProtection();
  const { settings, setCommitmentModeEnabled } = protection;
  const [isOpen, setOpen] = useState(false);
  // Only says that the dialog is open. Cancelling or dismissing it resets this and leaves the
  // settings untouched.
  const [isConfirming, setConfirming] = useState(false);

  function confirm() {
    selectionFeedback();
    setCommitmentModeEnabled(true);
    setConfirming(false);
  }

  // The switch for breaks appears only in commitment mode, as it has no effect without it. The
  // dialog stands outside the folding part and shows by its own flag.
  return (
    <>
      <SettingsGroup label={advanced.sectionTitle} style={{ marginTop: space.sm }}>
        <SettingsRow
          description={
            isOpen ? undefined : advanced.summary(settings.schedules.length, settings.commitmentModeEnabled)
          }
          expanded={isOpen}
          icon="tune-variant"
          onPress={() => {
            selectionFeedback();
            setOpen(!isOpen);
          }}
          title={advanced.title}
        />
        {isOpen && <SchedulesBlock onDeleted={onScheduleDeleted} />}
        {isOpen && (
          <SettingRow
            checked={settings.commitmentModeEnabled}
            description={commitment.description}
            icon="shield-lock-outline"
            onChange={(on) => (on ? setConfirming(true) : setCommitmentModeEnabled(false))}
            title={commitment.label}
          />
        )}
        {isOpen && settings.commitmentModeEnabled && (
          <SettingRow
            checked={settings.blockDuringBreaks}
            description={blockDuringBreaks.description}
            icon="coffee-outline"
            onChange={protection.setBlockDuringBreaks}
            title={blockDuringBreaks.label}
          />
        )}
      </SettingsGroup>
      <AppPortal>
        <GlassDialog
          actions={[
            { label: commitment.confirmAction, tone: "primary", onPress: confirm },
            { label: appStrings.common.cancel, onPress: () => setConfirming(false) },
          ]}
          description={describeCommitment(protection)}
          icon="shield-lock-outline"
          onDismiss={() => setConfirming(false)}
          title={commitment.confirmTitle}
          visible={isConfirming}
        />
      </AppPortal>
    </>
  );
}

/**
 * Tells the user what confirming means right now. The order of the checks matters, as each later
 * text relies on the earlier ones having been ruled out.
 */
function describeCommitment(protection: ProtectionState): string {
  if (!protection.isSessionProtectionActive) return commitment.confirmNextRound;
  // Comes before the end is looked up: with breaks blocked too, the end of the current phase is
  // not the time to announce.
  if (protection.settings.blockDuringBreaks) return commitment.confirmActiveWithBreaks;
  const end = getSessionEnd(protection.sessionProtectionSnapshot);
  // A session that is paused or counting up has no end, so its text goes without a time.
  return end === null
    ? commitment.confirmActiveWithoutTime
    : commitment.confirmActive(formatProtectionInstant(end));
}
