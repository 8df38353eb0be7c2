/** Milliseconds for calls that put something of the system before the user. */
export const NATIVE_PERMISSION_TIMEOUT_MS = 90_000;
export const NATIVE_SHARE_TIMEOUT_MS = 120_000;
export const NATIVE_PICKER_TIMEOUT_MS = 600_000;
export const NATIVE_LINK_TIMEOUT_MS = 30_000;

export class NativeOperationTimeoutError extends Error {
  override name = "NativeOperationTimeoutError";

  constructor(timeoutMs: number) {
    super(`Native operation did not settle within ${timeoutMs} ms.`);
  }
}

interface Options {
  timeoutMs: number;
  /** Runs when the operation itself settles, also after the time limit. */
  onSettled?: () => void;
}

/** A call into the platform may never answer. It isn't cancelled, but nobody waits for it any longer. */
export function waitForNativeOperation<T>(
  operation: Promise<T>,
  { timeoutMs, onSettled }: Options,
): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new NativeOperationTimeoutError(timeoutMs)), timeoutMs);
    function settle() {
      clearTimeout(timer);
      try {
        onSettled?.();
      } catch {
        // What is tidied up afterwards doesn't change how the operation ended.
      }
    }
    operation.then(
      (value) => {
        settle();
        resolve(value);
      },
      (error) => {
        settle();
        reject(error);
      },
    );
  });
}
