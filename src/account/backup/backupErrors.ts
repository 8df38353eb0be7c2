export type BackupCryptoErrorCode =
  | "invalid-file"
  | "newer-version"
  /** It was decrypted, but holds no backup. */
  | "invalid-data"
  /** The app's own data did not pass while a backup was written. */
  | "invalid-source-data"
  | "wrong-password-or-corrupt";

export class BackupCryptoError extends Error {
  override readonly name = "BackupCryptoError";

  constructor(
    readonly code: BackupCryptoErrorCode,
    /** Where the app's own data is faulty: "habits", "cards.decks.3". */
    readonly sourceIssue?: string,
  ) {
    super(code);
  }
}

export type BackupFileErrorCode =
  | "file-too-large"
  | "read-failed"
  | "write-failed"
  | "sharing-unavailable"
  | "unsupported-platform";

export class BackupFileError extends Error {
  override readonly name = "BackupFileError";

  constructor(readonly code: BackupFileErrorCode) {
    super(code);
  }
}
