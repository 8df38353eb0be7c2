interface ErrorUtils {
  getGlobalHandler(): (error: unknown, isFatal?: boolean) => void;
  setGlobalHandler(handler: (error: unknown, isFatal?: boolean) => void): void;
}

/** Hears of errors that nothing caught; the device still treats them as it would. */
export function onUncaughtError(listener: (error: unknown) => void): void {
  const { ErrorUtils } = globalThis as unknown as { ErrorUtils: ErrorUtils };
  const device = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler((error, isFatal) => {
    listener(error);
    device(error, isFatal);
  });
}
