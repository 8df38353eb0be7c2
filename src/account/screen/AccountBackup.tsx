/*
 * Draws the rows of the backup group and works out from the account's state which can be pressed
 * and where each leads. A row either starts an account operation at once or, where the user has to
 * choose or confirm, opens `BackupDialogs` through `ask`. The question kept here is a snapshot
 * taken at the press, and the dialogs hand their changes back through `setQuestion`. A running
 * operation shows in `account.status`, which disables the rows and marks the one at work.
 */
import { useState } from "react";
import { StyleSheet } from "react-native";
import type { Account } from "@/account/store/account";
import { useBackupAge } from "@/account/useBackupAge";
import type { AccountMetadata } from "@/core/account/accountMetadata";
import { backupImagesIncomplete } from "@/core/account/backupRules";
import { AppButton } from "@/core/kit/AppButton";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { type BackupDialog, BackupDialogs, type BackupQuestion } from "./BackupDialogs";
import { BackupStatusLine } from "./BackupStatusLine";

const texts = appStrings.account;

/** The cloud backup's controls. */
export function AccountBackup({ account, metadata }: { account: Account; metadata: AccountMetadata }) {
  const { status, backupSafety } = account;
  const { needsRestore, recovery, currentRevision } = backupSafety;
  const { profile, backupEnabled, imageRecovery } = metadata;
  const age = useBackupAge(profile.backup);
  // Null only until the first press. Closing sets the `dialog` inside it to null instead, so the
  // dialogs stay mounted from then on.
  const [question, setQuestion] = useState<BackupQuestion | null>(null);
  // Every look for missing pictures begins by marking them as pending; only its outcome is shown.
  const [areImagesPending, setImagesPending] = useState(imageRecovery.restorePending && status === "idle");
  // Set while rendering, so React renders again with the right value before the user sees the old
  // one. The two booleans are known to differ here, so flipping one is the same as copying the
  // other. While an operation runs, the last settled value stays.
  if (status === "idle" && areImagesPending !== imageRecovery.restorePending)
    setImagesPending(!areImagesPending);

  const isBusy = !account.ready || status !== "idle" || backupSafety.checking;
  const isDisabled = isBusy || !account.canBackUp;
  const hasLatest = profile.backup !== null;
  const lacksImages = backupImagesIncomplete(profile.backup);
  // With only recovery copies there is no latest backup to press on the user, so the plain restore
  // row stays in place of the prominent button.
  const mustRestore = needsRestore && hasLatest;

  const ask = (dialog: BackupDialog) =>
    withTick(() => {
      // `map` has already made a new array, so sorting it leaves the account's own list as it was.
      // Revisions 1, 3, 2 become 3, 2, 1.
      const copies = recovery.map(({ updatedAt }) => updatedAt).sort((a, b) => b - a);
      setQuestion({
        dialog,
        revision: currentRevision,
        hasLatest,
        mayReplace: needsRestore,
        copies,
        chosenCopy: 0,
      });
    });
  // One recovery copy and no restore due gives "options". When the latest backup has to be
  // restored first, the button goes straight to "restore", and the upload row leads to the other
  // options. Without recovery copies there is nothing to choose between, so that is "restore" too.
  const openRestore = ask(!mustRestore && recovery.length > 0 ? "options" : "restore");

  return (
    <>
      <SettingsGroup
        footer={
          <BackupStatusLine
            account={account}
            areImagesPending={areImagesPending}
            isBusy={isBusy}
            profile={profile}
          />
        }
        label={texts.backupGroup}
      >
        <SettingsRow
          accessory="switch"
          checked={backupEnabled}
          disabled={isDisabled || needsRestore}
          icon="cloud-sync-outline"
          onPress={withTick(() => account.setAutoBackup(!backupEnabled))}
          title={texts.autoBackup}
        />
        <SettingsRow
          icon="history"
          title={lacksImages ? texts.lastTextBackupRow : texts.lastBackupRow}
          value={age}
        />
        <SettingsRow
          accessory="none"
          disabled={isDisabled}
          icon="cloud-upload-outline"
          loading={status === "backing-up"}
          onPress={needsRestore ? ask("options") : withTick(account.backupNow)}
          title={
            needsRestore ? texts.otherBackupOptions : lacksImages ? texts.retryBackupImages : texts.backupNow
          }
        />
        {mustRestore ? (
          <AppButton
            accessibilityLabel={texts.restore}
            contentStyle={styles.restoreContent}
            disabled={isDisabled}
            icon="cloud-download-outline"
            labelStyle={styles.restoreLabel}
            loading={status === "restoring"}
            mode="contained"
            onPress={openRestore}
            style={styles.restore}
          >
            {texts.restore}
          </AppButton>
        ) : (
          <SettingsRow
            disabled={isDisabled || (!hasLatest && recovery.length === 0)}
            icon="cloud-download-outline"
            loading={status === "restoring"}
            onPress={openRestore}
            title={texts.restoreSaved}
          />
        )}
        {areImagesPending ? (
          <SettingsRow
            accessory="none"
            disabled={isDisabled}
            icon="image-sync-outline"
            onPress={withTick(() => account.retryImages(true))}
            title={texts.retryRestoreImages}
          />
        ) : null}
      </SettingsGroup>
      {question ? (
        <BackupDialogs
          account={account}
          isBusy={isBusy}
          isDisabled={isDisabled}
          onChange={setQuestion}
          question={question}
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  restore: { margin: space.sm },
  restoreContent: { flexDirection: "row-reverse", minHeight: 50 },
  restoreLabel: { fontFamily: fontFamilies.medium, fontSize: 16, writingDirection: "rtl" },
});
