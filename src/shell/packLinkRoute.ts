import { isValidChapterId } from "@/cards/content/chapters";
import { webHost } from "@/core/settings";
import { readWebLink } from "@/core/webLink";

const PACK_PATH = /^\/cards\/([1-9]\d{0,14})\/?$/;

/** The app's route for a link to a card pack; null for any other link. */
export function packLinkRoute(link: string): string | null {
  const url = readWebLink(link);
  const pack = url && PACK_PATH.exec(url.pathname)?.[1];
  if (!pack || !/^https?:$/.test(url.protocol) || url.hostname !== webHost) return null;
  const chapter = url.searchParams.get("chapter");
  return `/cards-pack?id=cp-${pack}${isValidChapterId(chapter) ? `&chapter=${chapter}` : ""}`;
}
