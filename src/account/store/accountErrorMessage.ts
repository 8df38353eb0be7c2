/*
 * Turns whatever an account operation threw into the one text to show, or into null when the user
 * gave up. Service errors are judged by code and then by HTTP status, unreadable data by its
 * class, and the rest falls back to the caller's text.
 */
import { AccountServiceError } from "@/core/account/accountServiceError";
import { asFields } from "@/core/parse";
import { UnreadableBackupError } from "@/core/storage/unreadableBackupError";
import { UnreadableRecordError } from "@/core/storage/unreadableRecords";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.account;

const BY_CODE = new Map([
  ["not-configured", texts.unavailable],
  ["provider-not-configured", texts.unavailable],
  ["account-not-configured", texts.unavailable],
  ["unsupported", texts.unavailable],
  ["backup-not-found", texts.noBackup],
  ["backup-conflict", texts.backupChanged],
  ["backup-restore-required", texts.backupChanged],
  ["backup-status-required", texts.backupSafetyUnavailable],
]);
/** As the device's own sign-in services tell that the user gave up. */
const CANCELLATIONS: unknown[] = ["ERR_REQUEST_CANCELED", "SIGN_IN_CANCELLED", "12501"];

/** Null when there is nothing to tell. */
export function accountErrorMessage(error: unknown, failureText = texts.failed): string | null {
  if (error instanceof AccountServiceError) {
    if (error.code === "cancelled") return null;
    const known = BY_CODE.get(error.code);
    // A listed code wins over the status, so "backup-conflict" with status 401 still gives the
    // text for a changed backup.
    if (known) return known;
    if (error.status === 401) return texts.sessionExpired;
    if (error.status === 413) return texts.tooLarge;
  }
  if (error instanceof UnreadableRecordError || error instanceof UnreadableBackupError)
    return texts.dataUnreadable;
  // A service error with an unlisted code and, say, status 500 ends here too and gets failureText.
  return CANCELLATIONS.includes(asFields(error)?.code) ? null : failureText;
}
