import { webHost } from "@/core/settings";

const ROOM_PATH = /^\/([A-HJKMNP-Z2-9]{6})\/?$/;

/** The app's route for a link to a room; null for any other link. */
export function roomLinkRoute(link: string): string | null {
  if (!webHost) return null;
  let url: URL;
  try {
    url = new URL(link, `https://${webHost}`);
  } catch {
    return null;
  }
  const code = ROOM_PATH.exec(url.pathname)?.[1];
  return url.protocol === "https:" && url.host === webHost && code ? `/focus-room?code=${code}` : null;
}
