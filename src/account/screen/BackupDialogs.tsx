/*
 * Turns one `BackupQuestion` into a chain of dialogs, from the choice of a source to the final
 * confirmation. The parent owns the question: an action either hands back a copy that names the
 * next step, or closes the chain and starts an account operation. The contents of all steps are
 * built on each render, and `visible` lets through the one that the question names. The revision
 * travels unchanged from the first step to the operation.
 */
import type { ComponentProps } from "react";
import { formatBackupDate } from "@/account/backup/formatBackupDate";
import type { Account } from "@/account/store/account";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import type { GlassDialogAction } from "@/core/dialogs/GlassDialogChoiceList";
import { withTick } from "@/core/kit/withTick";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.account;

export type BackupDialog = "options" | "restore" | "replace" | "recovery-list" | "restore-recovery";

/** The cloud as it was when the first dialog opened: the user decides about that, and about nothing newer. */
export interface BackupQuestion {
  /**
   * Null while no dialog is open; the other fields keep their values.
   */
  dialog: BackupDialog | null;
  /**
   * Null when the cloud held no current backup. That is still an expectation, namely that there is
   * none now either; only undefined would skip the comparison.
   */
  revision: number | null;
  hasLatest: boolean;
  mayReplace: boolean;
  /** Revisions, newest first. */
  copies: readonly number[];
  /**
   * Zero until a copy is picked from the list. The dialog that restores it is reached only by the
   * action that sets it.
   */
  chosenCopy: number;
}

interface Props {
  account: Account;
  question: BackupQuestion;
  onChange: (question: BackupQuestion) => void;
  isBusy: boolean;
  isDisabled: boolean;
}

type Content = Pick<ComponentProps<typeof GlassDialog>, "icon" | "title" | "description" | "actions">;

/** Each step is a dialog of its own, so that each guards against a double tap. */
export function BackupDialogs({ account, question, onChange, isBusy, isDisabled }: Props) {
  const { revision, hasLatest, mayReplace, copies, chosenCopy } = question;
  const close = () => onChange({ ...question, dialog: null });
  // Without a handler while busy, in step with `dismissable` below.
  const cancel = { label: texts.cancel, onPress: isBusy ? undefined : close };
  type Tone = GlassDialogAction["tone"];

  // `next` is laid over the question, so whatever it leaves out carries through: from "options"
  // with revision 5, `{ dialog: "replace" }` gives "replace", still with revision 5.
  function leadTo(label: string, tone: Tone, next: Partial<BackupQuestion>): GlassDialogAction {
    return { label, tone, disabled: isDisabled, onPress: withTick(() => onChange({ ...question, ...next })) };
  }
  // Closes the dialog before the operation starts, so progress and outcome show on the page behind
  // it. The promise can be left alone because account operations do not reject; a failure ends up
  // in the account's `error`.
  function confirm(label: string, tone: Tone, operation: () => Promise<void>): GlassDialogAction {
    const onPress = withTick(() => {
      close();
      void operation();
    });
    return { label, tone, disabled: isDisabled, onPress };
  }

  // Empty when there is no revision to date, so the description then begins with its general text.
  const found = revision === null ? "" : `${texts.savedCopyFound(formatBackupDate(revision))}\n\n`;
  const dialogs: Record<BackupDialog, Content> = {
    options: {
      icon: "cloud-download-outline",
      title: texts.restoreOptions,
      description: texts.restoreOptionsBody,
      actions: [
        ...(hasLatest ? [leadTo(texts.restoreLatest, "choice", { dialog: "restore" })] : []),
        ...(copies.length > 0 ? [leadTo(texts.recoveryBackups, "choice", { dialog: "recovery-list" })] : []),
        ...(mayReplace ? [leadTo(texts.useDeviceData, "neutral", { dialog: "replace" })] : []),
        cancel,
      ],
    },
    restore: {
      icon: "cloud-download-outline",
      title: texts.restoreTitle,
      description: found + texts.restoreDescription,
      actions: [confirm(texts.restoreConfirm, "primary", () => account.restore(revision)), cancel],
    },
    replace: {
      icon: "cloud-upload-outline",
      title: texts.replaceBackupTitle,
      description: texts.replaceBackupDescription,
      actions: [
        { ...cancel, tone: "primary" },
        confirm(texts.replaceBackupConfirm, "danger", () => account.replaceBackup(revision)),
      ],
    },
    "recovery-list": {
      icon: "backup-restore",
      title: texts.recoveryBackupsTitle,
      description: texts.recoveryBackupsDescription,
      actions: [
        ...copies.map((copy) =>
          leadTo(texts.recoveryBackupDate(formatBackupDate(copy)), "choice", {
            dialog: "restore-recovery",
            chosenCopy: copy,
          }),
        ),
        cancel,
      ],
    },
    "restore-recovery": {
      icon: "cloud-download-outline",
      title: texts.restoreRecoveryTitle,
      description: texts.restoreRecoveryDescription(formatBackupDate(chosenCopy)),
      actions: [
        confirm(texts.restoreConfirm, "primary", () => account.restoreRecovery(chosenCopy, revision)),
        cancel,
      ],
    },
  };

  return (
    <AppPortal>
      {Object.entries(dialogs).map(([name, content]) => (
        <GlassDialog
          {...content}
          dismissable={!isBusy}
          key={name}
          onDismiss={close}
          visible={question.dialog === name}
        />
      ))}
    </AppPortal>
  );
}
