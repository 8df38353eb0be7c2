/** The failure of every account operation. The code is the device's own or the one the service sent. */
export class AccountServiceError extends Error {
  override readonly name = "AccountServiceError";

  constructor(
    readonly code: string,
    /** 0 when no answer came. */
    readonly status = 0,
  ) {
    super(code);
  }
}
