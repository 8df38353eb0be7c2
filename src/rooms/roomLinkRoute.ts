import { webHost } from "@/core/settings";
import { readWebLink } from "@/core/webLink";

const ROOM_PATH = /^\/([A-HJKMNP-Z2-9]{6})\/?$/;

/** The app's route for a link to a room; null for any other link. */
export function roomLinkRoute(link: string): string | null {
  const url = readWebLink(link);
  const code = url?.protocol === "https:" && url.host === webHost && ROOM_PATH.exec(url.pathname)?.[1];
  return code ? `/focus-room?code=${code}` : null;
}
