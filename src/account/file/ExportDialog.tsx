/*
 * Asks whether an export is to be encrypted and whether it goes to the device or to the share
 * sheet. The dialog keeps no state of its own: the fields show what `state` holds, each edit goes
 * to the store, and the drawing follows from the new state. While an operation runs, its controls
 * are disabled and it cannot be dismissed.
 */
import { StyleSheet, View } from "react-native";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { PasswordField } from "@/core/keyboard/PasswordField";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { SettingsFootnote } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { BackupFeedback } from "./BackupFeedback";
import type { DataBackupState } from "./dataBackupState";
import type { DataBackupStore } from "./dataBackupStore";

const texts = appStrings.preferences.backup;

export function ExportDialog({ state, store }: { state: DataBackupState; store: DataBackupStore }) {
  const { isShortWindow } = useResponsiveLayout();
  // Set by any running operation, so one press disables both buttons and a second export cannot be
  // started beside the first.
  const disabled = state.running !== null;
  // If parts had to be left out, both buttons speak of the rest, so that the file is not taken for
  // a whole backup.
  const isPartial = state.leftOut.length > 0;
  // These are the two fields that `BackupFeedback` draws from. When both are null it would draw
  // nothing, and the footer is dropped with its padding. Progress counts by being present, so a
  // bar at 0% is shown too.
  const hasFeedback = state.progress !== null || state.dialogError !== null;
  // `closable` and `dismissable` change together, which keeps the dialog and its progress in view
  // until the operation ends. The buttons pass on just the destination; the password and its
  // confirmation have reached the store before, through `edit`. The two password fields exist
  // while encryption is chosen, and both are marked as new, unlike the one for import.
  return (
    <GlassDialog
      actions={[
        {
          label: isPartial ? texts.saveRest : texts.saveToDevice,
          tone: "primary",
          disabled,
          onPress: withTick(() => store.submitExport("device")),
        },
        {
          label: isPartial ? texts.shareRest : texts.share,
          tone: "choice",
          disabled,
          onPress: withTick(() => store.submitExport("share")),
        },
      ]}
      closable={!disabled}
      description={texts.exportDescription}
      dismissable={!disabled}
      // In a short window its room goes to the two fields.
      icon={isShortWindow ? undefined : "tray-arrow-up"}
      onClosed={store.exportDialogClosed}
      onDismiss={store.dismiss}
      stickyActions
      stickyFooter={
        hasFeedback ? (
          <View style={styles.feedback}>
            <BackupFeedback state={state} />
          </View>
        ) : null
      }
      title={texts.exportTitle}
      visible={state.dialog === "export"}
    >
      <View style={styles.form}>
        <EditorChoiceGroup>
          <EditorChoiceRow
            description={texts.encryptDescription}
            disabled={disabled}
            label={texts.encryptLabel}
            multiple
            onPress={withTick(() => store.edit({ encrypt: !state.encrypt }))}
            selected={state.encrypt}
          />
        </EditorChoiceGroup>
        {state.encrypt ? (
          <>
            <PasswordField
              disabled={disabled}
              isNew
              label={texts.passwordLabel}
              onChange={(password) => store.edit({ password })}
              value={state.password}
            />
            <PasswordField
              disabled={disabled}
              isNew
              label={texts.passwordConfirmationLabel}
              onChange={(confirmation) => store.edit({ confirmation })}
              value={state.confirmation}
            />
          </>
        ) : null}
        {/* Below the fields, which must have room in a short window. */}
        <SettingsFootnote>{texts.exportLeavesOut}</SettingsFootnote>
      </View>
    </GlassDialog>
  );
}

const styles = StyleSheet.create({ form: { gap: space.sm }, feedback: { paddingBottom: space.sm } });
