export function onUncaughtError(listener: (error: unknown) => void): void {
  window.addEventListener("error", ({ error, message }) => listener(error ?? message));
  window.addEventListener("unhandledrejection", ({ reason }) => listener(reason));
}
