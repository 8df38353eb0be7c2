/*
 * Reduces the account's backup state to a single message. The conditions stand in order of
 * precedence and the first that holds supplies the text, so a new one has to be placed with care.
 * The retry asks the account for the cloud's status again.
 */
import { StyleSheet, View } from "react-native";
import { useBackupStores } from "@/account/AccountProvider";
import type { Account } from "@/account/store/account";
import type { AccountProfile } from "@/core/account/accountRecords";
import { backupImagesIncomplete } from "@/core/account/backupRules";
import { InlineSaveStatus } from "@/core/kit/InlineSaveStatus";
import { withTick } from "@/core/kit/withTick";
import { space } from "@/core/look/theme";
import { createSignal, useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.account;

/**
 * Used while there are no stores, so that `useSignal` is called on each render and has a signal to
 * read.
 */
const noStores = createSignal(null);

interface Props {
  account: Account;
  profile: AccountProfile;
  isBusy: boolean;
  areImagesPending: boolean;
}

/** The state of the cloud backup in one line. */
export function BackupStatusLine({ account, profile, isBusy, areImagesPending }: Props) {
  const { ready: isKnown, needsRestore } = account.backupSafety;
  const isDataUnreadable = useSignal(useBackupStores() ?? noStores, (stores) =>
    Boolean(stores?.unreadable?.length),
  );
  // The cloud's state is unknown although nothing is running that could still find it out. During
  // a check `isBusy` is true, so this is false and the line about checking is chosen instead.
  const hasFailed = !isKnown && !isBusy && !profile.deletionPending;
  /** The first that holds is shown. */
  const lines: [boolean, string][] = [
    [profile.deletionPending, texts.deletionPendingShort],
    [hasFailed, texts.backupSafetyUnavailable],
    [!isKnown, texts.backupSafetyChecking],
    [areImagesPending, texts.restoreImagesShort],
    [isDataUnreadable, texts.dataUnreadable],
    [!account.canBackUp, texts.readyHintShort],
    [needsRestore, texts.restoreFirstShort],
    [backupImagesIncomplete(profile.backup), texts.backupImagesShort],
    [true, texts.backupPrivacyShort],
  ];
  // The last entry holds without condition, so `find` has a result and the `!` is sound. Anything
  // placed after that entry would not be reached.
  return (
    <View style={styles.line}>
      <InlineSaveStatus
        busy={isBusy}
        hasError={hasFailed}
        message={lines.find(([holds]) => holds)![1]}
        messages={lines.map(([, text]) => text)}
        onRetry={withTick(account.retryBackupStatus)}
        retryLabel={texts.retryBackupStatus}
      />
    </View>
  );
}

const styles = StyleSheet.create({ line: { paddingRight: space.md } });
