import { webHost } from "@/core/settings";

const PACK_PATH = /^\/cards\/([1-9]\d{0,14})\/?$/;
const CHAPTER_ID = /^ch-[0-9a-f]{8}$/;

/** The app's route for a link to a card pack; null for any other link. */
export function packLinkRoute(link: string): string | null {
  if (!webHost) return null;
  let url: URL;
  try {
    url = new URL(link, `https://${webHost}`);
  } catch {
    return null;
  }
  const pack = PACK_PATH.exec(url.pathname)?.[1];
  if (!/^https?:$/.test(url.protocol) || url.hostname !== webHost || !pack) return null;
  const chapter = url.searchParams.get("chapter");
  return `/cards-pack?id=cp-${pack}${chapter && CHAPTER_ID.test(chapter) ? `&chapter=${chapter}` : ""}`;
}
