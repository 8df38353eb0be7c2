/*
 * Draws the switch for news pushes with a footer that explains what hinders them and offers a way
 * out. What is shown comes from the store's view, the record of unreadable data and the result of
 * the recovery form, the one state held here. Presses go back to the store, whose changed view
 * draws the group anew.
 */
import { useState } from "react";
import { Platform, StyleSheet, View } from "react-native";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsFootnote, SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { UnreadableNotice } from "@/core/kit/UnreadableNotice";
import { space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { unreadableRecords } from "@/core/storage/unreadableRecords";
import { appStrings } from "@/core/texts/appStrings";
import { openSystemPage } from "@/platform/links";
import { notifications } from "@/platform/notifications";
import { useCampaignStore } from "./CampaignProvider";
import { PushRecoveryForm, type RecoveryResult } from "./push/PushRecoveryForm";
import { CAMPAIGN_STATE_KEY } from "./store/campaignState";
import type { CampaignStore } from "./store/campaignStore";

const texts = appStrings.campaigns;
const tokenError =
  Platform.OS === "android" ? texts.registrationTokenErrorAndroid : texts.registrationTokenError;

/** The switch for news pushes, and whatever stands in their way. */
export function CampaignSettings() {
  const store = useCampaignStore();
  return store ? <NewsGroup store={store} /> : null;
}

/**
 * Takes the store as a prop, so that it can be drawn without a provider, as the tests do.
 */
export function NewsGroup({ store }: { store: CampaignStore }) {
  const {
    state,
    syncStatus,
    pushRegistrationStatus,
    pushRegistrationErrorCode,
    permissionGranted,
    isChangingConsent,
  } = useSignal(store.view);
  const [recovery, setRecovery] = useState<RecoveryResult>("idle");
  // True when the stored campaign state could not be read; the footer then offers a retry for that
  // record.
  const isUnreadable = useSignal(unreadableRecords, (records) => records.has(CAMPAIGN_STATE_KEY));
  // A state that is not loaded yet counts as off.
  const isOn = state?.pushConsent === true;
  // With consent off the registration counts as idle, so that an old token or server error is not
  // shown.
  const status = isOn ? pushRegistrationStatus : "idle";
  const refusal =
    status === "token-error" ? tokenError : status === "server-error" ? texts.registrationServerError : null;
  // The result of the form keeps it open after a code is sent or refused, even if the error code
  // changes meanwhile. "recovered" no longer does, so the form goes once the 409 is gone too.
  const needsRecovery =
    pushRegistrationErrorCode === "SERVER_409" || recovery === "sent" || recovery === "error";

  // An error text with a retry button, shared by a refused registration and a failed sync.
  const failure = (text: string) => (
    <>
      <SettingsFootnote tone="error">{text}</SettingsFootnote>
      <View style={styles.actions}>
        <AppButton onPress={() => void store.retrySync()}>{texts.retry}</AppButton>
      </View>
    </>
  );

  // The cases exclude one another where two would say the same: a failed sync is left out beside a
  // refusal, which has its own retry, or beside unreadable data. A device without a push service
  // is told so instead of being asked for a permission.
  const footer = (
    <>
      <SettingsFootnote>{texts.privacyDescription}</SettingsFootnote>
      {refusal ? failure(refusal) : null}
      {isOn && needsRecovery ? (
        <PushRecoveryForm
          hasFailed={recovery === "error"}
          onResult={setRecovery}
          recover={store.recoverPushRegistration}
        />
      ) : null}
      <View aria-live="polite">
        {isOn && recovery === "recovered" ? <SettingsFootnote>{texts.recoveryDone}</SettingsFootnote> : null}
      </View>
      {isUnreadable ? (
        <UnreadableNotice
          onRetry={() => void store.retrySync()}
          records={[CAMPAIGN_STATE_KEY]}
          style={styles.unreadable}
          words={appStrings.unreadable.news}
        />
      ) : syncStatus === "error" && !refusal ? (
        failure(texts.syncError)
      ) : null}
      {isOn && !notifications.hasPushService ? (
        <SettingsFootnote>{texts.pushUnavailable}</SettingsFootnote>
      ) : status === "permission-required" && !permissionGranted ? (
        <>
          <SettingsFootnote>{texts.permissionRequired}</SettingsFootnote>
          <View style={styles.actions}>
            <AppButton mode="contained-tonal" onPress={() => void store.requestPushPermission()}>
              {texts.requestPermission}
            </AppButton>
            <AppButton onPress={() => void openSystemPage("app")}>{texts.openSettings}</AppButton>
          </View>
        </>
      ) : null}
    </>
  );

  return (
    <SettingsGroup footer={footer}>
      <SettingsRow
        accessibilityLabel={texts.settingsTitle}
        accessory="switch"
        checked={isOn}
        description={texts.consentDescription}
        disabled={!state || isChangingConsent}
        onPress={() => {
          selectionFeedback();
          // Asks for the opposite of what is shown. The row is disabled until the state is loaded
          // and while a change runs, so that a press does not start from an outdated value.
          void store.changeConsent(!isOn);
        }}
        title={texts.settingsTitle}
      />
    </SettingsGroup>
  );
}

const styles = StyleSheet.create({
  unreadable: { marginTop: space.xs },
  actions: {
    flexDirection: "row-reverse",
    flexWrap: "wrap",
    gap: space.xs,
    marginTop: space.xs,
    paddingHorizontal: space.xxs,
  },
});
