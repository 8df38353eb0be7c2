/*
 * Leads an import through up to three dialogs: the password, the confirmation with a summary, and
 * the result. `state.dialog` names the one to show, so no two are visible at once. The buttons
 * call the store, and its next state decides which dialog follows. The first two share their frame
 * and cancel button, and both are locked while an operation runs.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { PasswordField } from "@/core/keyboard/PasswordField";
import { withTick } from "@/core/kit/withTick";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { leftToRightIsolate } from "@/core/texts/direction";
import { BackupFeedback } from "./BackupFeedback";
import { BackupSummaryTable } from "./BackupSummaryTable";
import type { DataBackupState } from "./dataBackupState";
import type { DataBackupStore } from "./dataBackupStore";

const texts = appStrings.preferences.backup;

/** The password, the confirmation and the result, which also tells of a failure outside any dialog. */
export function ImportDialogs({ state, store }: { state: DataBackupState; store: DataBackupStore }) {
  const { colors } = useTheme();
  // The dialogs are all mounted from the start, so `summary` and `result` may still be empty here;
  // the parts that use them must allow for that.
  const { dialog, summary, result } = state;
  // One flag covers the buttons, the password field and dismissal, so an import cannot be
  // cancelled or sent twice from here while it is running.
  const disabled = state.running !== null;
  const cancel = { label: appStrings.common.cancel, disabled, onPress: store.dismiss };
  // Shared by the button and the field's submit key, so both take the same path.
  const unlock = withTick(store.unlockImport);
  const feedback = (
    <View style={styles.feedback}>
      <BackupFeedback state={state} />
    </View>
  );
  // Spread into the first two dialogs. The footer is null without progress or an error, which
  // avoids an empty padded strip. The result dialog leaves this frame out: it reports an outcome
  // and can be dismissed whatever `running` says.
  const frame = {
    dismissable: !disabled,
    onDismiss: store.dismiss,
    stickyActions: true,
    stickyFooter: state.progress || state.dialogError ? feedback : null,
  };
  // The file name is isolated as left-to-right, because right-to-left words around it could
  // otherwise reorder its digits, hyphens and extension. The result's icon follows `isError`, so
  // success and failure share one dialog.
  return (
    <>
      <GlassDialog
        {...frame}
        actions={[{ label: texts.unlock, tone: "primary", disabled, onPress: unlock }, cancel]}
        description={texts.importPasswordDescription(leftToRightIsolate(state.fileName))}
        icon="lock-outline"
        title={texts.importPasswordTitle}
        visible={dialog === "import-password"}
      >
        <PasswordField
          disabled={disabled}
          label={texts.passwordLabel}
          onChange={(password) => store.edit({ password })}
          onSubmit={unlock}
          value={state.password}
        />
      </GlassDialog>
      <GlassDialog
        {...frame}
        actions={[
          { label: texts.importConfirm, tone: "primary", disabled, onPress: withTick(store.confirmImport) },
          cancel,
        ]}
        description={texts.importConfirmDescription}
        icon="backup-restore"
        title={texts.importConfirmTitle}
        visible={dialog === "import-confirm"}
      >
        {summary ? <BackupSummaryTable summary={summary} /> : null}
      </GlassDialog>
      <GlassDialog
        actions={[{ label: appStrings.common.done, tone: "primary", onPress: store.dismiss }]}
        description={result?.description}
        icon={result?.isError ? "alert-circle-outline" : "check-circle-outline"}
        onDismiss={store.dismiss}
        title={result?.title}
        visible={dialog === "result"}
      >
        {result?.details ? (
          <AppText style={[styles.details, { color: colors.onSurfaceVariant }]} variant="bodySmall">
            {result.details}
          </AppText>
        ) : null}
      </GlassDialog>
    </>
  );
}

const styles = StyleSheet.create({
  feedback: { paddingBottom: space.sm },
  details: { lineHeight: 21, textAlign: "center" },
});
