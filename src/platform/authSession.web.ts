const CLOSED_CHECK_MS = 300;

/** A page cannot receive the app's link. Only a sign-in page on this machine sends it as a message instead. */
export function canOpenAuthSession(origin: string): boolean {
  return /^https?:\/\/(?:localhost|127(?:\.\d{1,3}){3}|\[::1\])(?::\d+)?$/.test(origin);
}

export function openAuthSession(address: string, _returnLink: string): Promise<string | null> {
  const { origin } = new URL(address);
  const popup = window.open(address, "_blank", "popup,width=420,height=560");
  if (!popup) return Promise.reject(new Error("The browser refused the sign-in window."));
  return new Promise((resolve) => {
    const timer = setInterval(() => popup.closed && end(null), CLOSED_CHECK_MS);
    function receive(event: MessageEvent) {
      if (event.source === popup && event.origin === origin && typeof event.data === "string")
        end(event.data);
    }
    function end(link: string | null) {
      clearInterval(timer);
      window.removeEventListener("message", receive);
      popup?.close();
      resolve(link);
    }
    window.addEventListener("message", receive);
  });
}
