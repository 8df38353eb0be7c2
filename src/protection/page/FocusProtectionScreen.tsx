/*
 * Lays out the protection page and joins its parts. The store and a clock give a status, and the
 * status feeds the setup flow, which the cards, the notices and the permission guide share for
 * messages and for opening or closing the guide. Lists and advanced settings appear only once the
 * setup is done. The screen itself holds just one state, the schedule deleted last, which drives
 * the snackbar for undoing it.
 */
import { useState } from "react";
import { Platform, ScrollView, StyleSheet } from "react-native";
import { WylaHelp } from "@/companion/help/WylaHelp";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useProtectionClock } from "@/protection/control/useProtectionClock";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { AndroidPermissionGuide } from "@/protection/guide/AndroidPermissionGuide";
import { IosPermissionGuide } from "@/protection/guide/IosPermissionGuide";
import { ListsSection } from "@/protection/lists/ListsSection";
import { AdvancedCard } from "./AdvancedCard";
import { PrivacyCard } from "./PrivacyCard";
import { protectionColumn, ProtectionFrame } from "./ProtectionFrame";
import { ProtectionNotices } from "./ProtectionNotices";
import { getProtectionStatus } from "./protectionStatus";
import { StatusCard } from "./StatusCard";
import { useSetupFlow } from "./useSetupFlow";

const UNDO_MS = 5000;
const texts = appStrings.focusProtection;

/** `onStartFocus` is given only while no session runs. */
export function FocusProtectionScreen({ onStartFocus }: { onStartFocus?: () => void }) {
  const protection = useFocusProtection();
  // The status depends on the time as well as on the store, so it is worked out from this clock's
  // value on each render.
  const now = useProtectionClock(protection);
  const status = getProtectionStatus(protection, now);
  const flow = useSetupFlow(status);
  // The defaults stand in for unread settings, and would ask for a setup that was made long ago.
  const isKnown = protection.areSettingsRead || !protection.nativeStatus.platformAvailable;
  // Set by the advanced card after a deletion and cleared when the snackbar is dismissed. It is
  // also the snackbar's key, so a second deletion mounts a new one instead of going on with the
  // old.
  const [deletedId, setDeletedId] = useState<string | null>(null);

  // Restoring can be refused, and the flow's message then says so. The id is left alone here; the
  // snackbar's dismissal clears it.
  function undoDeletion() {
    if (deletedId && !protection.restoreDeletedSchedule(deletedId))
      flow.setMessage(texts.errors.restoreScheduleFailed);
    selectionFeedback();
  }

  // The disclosure is accepted before the settings open, so that it is already recorded when the
  // user leaves the app. The result is returned for the guide to deal with, unlike on iOS, where
  // the message is set here.
  function acceptAndOpenSettings() {
    protection.acceptAndroidDisclosure();
    return protection.openAuthorizationSettings();
  }

  // The guide closes first, so that the message about settings that did not open is not hidden
  // behind it.
  async function leaveForIosSettings() {
    flow.closeGuide();
    if (!(await protection.openAuthorizationSettings())) flow.setMessage(texts.errors.openSettingsFailed);
  }

  // Exactly one guide is mounted: the one for iOS there, and the Android one on every other
  // platform. Both open and close by the same flag of the flow.
  return (
    <ProtectionFrame backFallback="/" title={texts.title}>
      <ScrollView
        contentContainerStyle={[protectionColumn, styles.content]}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
      >
        {isKnown ? <StatusCard flow={flow} onStartFocus={onStartFocus} status={status} /> : null}
        <ProtectionNotices allowanceEnd={status.allowanceEnd} flow={flow} />
        {status.isSetUp ? <ListsSection onEdit={flow.editList} onRefused={flow.showLock} /> : null}
        {status.isSetUp ? <AdvancedCard onScheduleDeleted={setDeletedId} /> : null}
        <PrivacyCard />
      </ScrollView>
      <AppSnackbar
        action={{ label: texts.schedules.undo, onPress: undoDeletion }}
        duration={UNDO_MS}
        key={deletedId}
        onDismiss={() => setDeletedId(null)}
        visible={deletedId !== null}
      >
        {texts.schedules.deleted}
      </AppSnackbar>
      {Platform.OS === "ios" ? (
        <IosPermissionGuide
          onDismiss={flow.closeGuide}
          onOpenSettings={leaveForIosSettings}
          onPrepared={flow.onGuidePrepared}
          visible={flow.isGuideOpen}
        />
      ) : (
        <AndroidPermissionGuide
          isAuthorized={status.hasPermission}
          onDismiss={flow.closeGuide}
          onOpenSettings={acceptAndOpenSettings}
          onPrepared={flow.onGuidePrepared}
          visible={flow.isGuideOpen}
        />
      )}
      <WylaHelp active={!flow.isBusy} topic="env_focus_protection" />
    </ProtectionFrame>
  );
}

// Room at the end for the companion's help, which floats in a corner.
const styles = StyleSheet.create({ content: { gap: space.stack, paddingBottom: 88, paddingTop: space.xs } });
