/*
 * Shows a row that deletes the user's data at the rooms' service after a confirmation. The row
 * opens the dialog, confirming runs `remove`, and `phase` then drives the footer, the spinner and
 * whether the row can be pressed. What there is to delete comes from `useFocusRooms`.
 */
import { useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { SettingsFootnote, SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";

const texts = appStrings.preferences.settingsNavigation.privacyData.rooms;
/**
 * The keys are also the type of `phase`, so a new phase needs an entry here.
 */
const footers = {
  idle: null,
  deleting: null,
  deleted: texts.deleted,
  failed: <SettingsFootnote tone="error">{texts.failed}</SettingsFootnote>,
};

/** Removes what the rooms' service holds about the user. */
export function RoomsDataGroup() {
  // `isDeletionOwed` keeps the group in sight without an identity. While `phase` is still idle it
  // also shows the failed footer, so an owed deletion can be confirmed again.
  const { hasIdentity, isDeletionOwed, deleteRoomData } = useFocusRooms();
  const [isAsked, setAsked] = useState(false);
  const [phase, setPhase] = useState<keyof typeof footers>("idle");
  // The identity is gone a moment before the deletion has ended.
  const isUnderWayOrDone = phase === "deleting" || phase === "deleted";
  const close = () => setAsked(false);

  async function remove() {
    // Closed before the wait, so the dialog cannot confirm twice and the progress shows in the
    // row.
    close();
    setPhase("deleting");
    try {
      await deleteRoomData();
      successFeedback();
      setPhase("deleted");
    } catch {
      setPhase("failed");
    }
  }

  // After a success there may be neither an identity nor an owed deletion; the phase alone then
  // keeps the group and its outcome visible until the screen is left.
  if (!hasIdentity && !isDeletionOwed && !isUnderWayOrDone) return null;
  return (
    <>
      <SettingsGroup
        footer={footers[phase === "idle" && isDeletionOwed ? "failed" : phase]}
        label={texts.groupTitle}
      >
        <SettingsRow
          description={texts.description}
          disabled={isUnderWayOrDone}
          icon="account-remove-outline"
          loading={phase === "deleting"}
          onPress={withTick(() => setAsked(true))}
          title={texts.title}
        />
      </SettingsGroup>
      <AppPortal>
        <GlassDialog
          actions={[
            { label: texts.cancel, tone: "primary", onPress: close },
            { label: texts.confirm, tone: "danger", onPress: () => void remove() },
          ]}
          description={texts.confirmDescription}
          icon="account-remove-outline"
          onDismiss={close}
          title={texts.confirmTitle}
          visible={isAsked}
        />
      </AppPortal>
    </>
  );
}
