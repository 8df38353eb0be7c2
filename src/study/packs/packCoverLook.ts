/**
 * Derives the look of a drawn cover from the pack alone, with nothing stored: the id picks one of
 * these colours, the title gives the label. Changing their order or number gives existing packs
 * other colours.
 */
export const packCoverColors = [
  "#326B57",
  "#2F5D73",
  "#5B4E7A",
  "#7A5236",
  "#3F6B3A",
  "#6B3F4F",
  "#2E4A6B",
  "#80612A",
] as const;

export const PACK_COVER_TONES = packCoverColors.length;

export function packCoverHeight(width: number): number {
  return Math.round((width * 4) / 3);
}

export function packCoverTone(packId: string): number {
  let hash = 0;
  // `>>> 0` keeps the hash an unsigned 32-bit number, so it stays exact and the remainder is never
  // negative. "cp-1" ends at 3058385, and 3058385 % 8 is tone 1.
  for (let index = 0; index < packId.length; index += 1) hash = (hash * 31 + packId.charCodeAt(index)) >>> 0;
  return hash % PACK_COVER_TONES;
}

/** The title up to its first separator. */
export function packCoverLabel(title: string): string {
  // A title that opens with a separator has nothing before it, so the whole trimmed title is used
  // instead.
  return title.split(/[:：—–|·(]/)[0]!.trim() || title.trim();
}
