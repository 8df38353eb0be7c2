import { roomLink } from "./roomLink";

const TIME_LIMIT_MS = 10_000;
const MAX_LENGTH = 200_000;

/** The picture that is served under a room's link; null when anything is amiss. */
export async function fetchRoomQrSvg(shareBase: string | null, code: string): Promise<string | null> {
  const link = roomLink(shareBase, code);
  if (!link) return null;
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), TIME_LIMIT_MS);
  try {
    const response = await fetch(`${link}/qr.svg`, { signal: abort.signal });
    const text = response.ok ? await response.text() : "";
    return text.startsWith("<svg") && text.length < MAX_LENGTH ? text : null;
  } catch {
    return null;
  } finally {
    clearTimeout(timer);
  }
}
