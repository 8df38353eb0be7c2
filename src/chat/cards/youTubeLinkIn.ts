import { parseYouTubeId } from "@/cards/content/cardSource";

const ADDRESS =
  /(?:https?:\/\/)?(?:(?:www|m|music)\.)?(?:youtube\.com|youtu\.be|youtube-nocookie\.com)\/[^\s<>"]+/gi;

/** The first address in the text that names a video, as it is written there. */
export function youTubeLinkIn(text: string): string | null {
  return text.match(ADDRESS)?.find((address) => parseYouTubeId(address) !== null) ?? null;
}
