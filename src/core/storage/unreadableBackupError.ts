/** A store refuses to give a backup that its own parser would not take back. */
export class UnreadableBackupError extends Error {
  override readonly name = "UnreadableBackupError";

  constructor(
    message: string,
    /** The first faulty place within the store's part. */
    readonly path: string,
  ) {
    super(message);
  }
}
