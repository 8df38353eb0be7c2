/** Time limits of calls that put a page or dialog of the system before the user. */
export const NATIVE_LINK_TIMEOUT_MS = 30_000;
export const NATIVE_PERMISSION_TIMEOUT_MS = 90_000;
export const NATIVE_SHARE_TIMEOUT_MS = 120_000;
export const NATIVE_PICKER_TIMEOUT_MS = 600_000;

export class NativeOperationTimeoutError extends Error {
  override readonly name = "NativeOperationTimeoutError";

  constructor(timeoutMs: number) {
    super(`Native operation did not settle within ${timeoutMs} ms.`);
  }
}

interface Options {
  timeoutMs: number;
  /** Runs when the call itself settles, also long after the limit. */
  onSettled?: () => void;
}

/** A call into the system may never answer: past the limit its caller moves on, and a late answer is dropped. */
export function waitForNativeOperation<T>(
  operation: Promise<T>,
  { timeoutMs, onSettled }: Options,
): Promise<T> {
  return new Promise<T>((resolve, reject) => {
    const timer = setTimeout(() => reject(new NativeOperationTimeoutError(timeoutMs)), timeoutMs);
    const settle = (finish: () => void) => {
      clearTimeout(timer);
      try {
        onSettled?.();
      } catch {
        // The caller's clean-up is no failure of the call.
      }
      finish();
    };
    operation.then(
      (value) => settle(() => resolve(value)),
      (error) => settle(() => reject(error)),
    );
  });
}
