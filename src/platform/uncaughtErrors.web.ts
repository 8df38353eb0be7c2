// A film that is taken away while it loads rejects a promise that its library leaves unwatched.
window.addEventListener("unhandledrejection", (event) => {
  if (event.reason instanceof DOMException && event.reason.name === "AbortError") event.preventDefault();
});

export function onUncaughtError(listener: (error: unknown) => void): void {
  window.addEventListener("error", ({ error, message }) => listener(error ?? message));
  window.addEventListener("unhandledrejection", ({ defaultPrevented, reason }) => {
    if (!defaultPrevented) listener(reason);
  });
}
