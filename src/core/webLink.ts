import { webHost } from "./settings";

/** Reads a link, or a bare path, as one of the app's own site; null without such a site. */
export function readWebLink(link: string): URL | null {
  if (!webHost) return null;
  try {
    return new URL(link, `https://${webHost}`);
  } catch {
    return null;
  }
}
