/*
 * Turns what went wrong in a backup into text for the user. Errors with a code go through
 * getErrorDescription, a restore that broke off is looked up by its stage in RESTORE_FAILURES, and
 * describeUnreadable words the parts that an export must leave out.
 */
import { BackupCryptoError, BackupFileError } from "@/account/backup/backupErrors";
import type { BackupPart } from "@/account/backup/backupFormat";
import type { RestoreStage } from "@/account/backup/portableSnapshot";
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { growthStrings } from "@/core/texts/growthStrings";

const texts = appStrings.preferences.backup;

/**
 * Holds the codes of both error classes. They are looked up without a fallback, so a new code
 * needs an entry here.
 */
const BY_CODE = {
  "invalid-file": texts.errorInvalidFile,
  "newer-version": texts.errorNewerVersion,
  "invalid-data": texts.errorInvalidData,
  "invalid-source-data": texts.errorInvalidSourceData,
  "wrong-password-or-corrupt": texts.errorWrongPassword,
  "file-too-large": texts.errorFileTooLarge,
  "read-failed": texts.errorReadFailed,
  "write-failed": texts.errorWriteFailed,
  "sharing-unavailable": texts.errorSharingUnavailable,
  "unsupported-platform": texts.errorUnsupportedPlatform,
};

/** By the last complete stage: the step after it has failed. */
export const RESTORE_FAILURES: Record<RestoreStage, string> = {
  intentions: texts.errorPlanningRestore,
  planning: texts.errorPreferencesRestore,
  preferences: texts.errorAtmosphereRestore,
  atmosphere: texts.errorLearningRestore,
  learning: texts.errorHabitsRestore,
  habits: appStrings.smartWyla.control.failed,
  wyla: cardsStrings.backupRestoreFailed,
  cards: growthStrings.backupRestoreFailed,
};

/**
 * An error of another class gets the generic text, and its own message is not shown. A source
 * issue adds a second line that says where the data is at fault.
 */
export function getErrorDescription(error: unknown): string {
  if (error instanceof BackupFileError) return BY_CODE[error.code];
  if (!(error instanceof BackupCryptoError)) return texts.errorGeneric;
  const { code, sourceIssue } = error;
  return sourceIssue ? `${BY_CODE[code]}\n${texts.errorSourceDataCode(sourceIssue)}` : BY_CODE[code];
}

/** What the next export goes without, and for support where the fault lies. */
export function describeUnreadable(parts: readonly BackupPart[], faults: readonly unknown[] = []): string {
  // Faults without a source issue add no line: two unreadable parts of which one has an issue give
  // the sentence with both names and one line below it.
  const places = faults.flatMap((fault) =>
    fault instanceof BackupCryptoError && fault.sourceIssue
      ? [texts.errorSourceDataCode(fault.sourceIssue)]
      : [],
  );
  return [texts.partsUnreadable(parts.map((part) => texts.parts[part])), ...places].join("\n");
}
