import { clamp } from "@/core/clamp";
import { getDialogWidth } from "@/core/look/responsiveLayout";
import { space } from "@/core/look/theme";

/** Between cards, and between tiles. */
export const GAP = space.xs;
export const SHEET_WIDTH = { maxWidth: 430, share: 0.91 } as const;
const FRAME = 2;
const CARD_WIDTH = 132;
/** What must show of the next card, so that it looks like more and not like a fault. */
const LEAST_PEEK = 20;
const COLUMNS = { presets: { width: 88, most: 3 }, sounds: { width: 64, most: 4 } } as const;
/** What shows of the row after the last whole one. */
const ROW_PEEK = 36;

interface Window {
  width: number;
  height: number;
  fontScale: number;
}

/** The sizes of the sheet's parts in a window without its safe-area insets. */
export function getSheetLayout({ width, height, fontScale }: Window) {
  const sheetWidth = getDialogWidth(width, SHEET_WIDTH.maxWidth, SHEET_WIDTH.share);
  const contentWidth = Math.max(0, sheetWidth - 2 * space.lg - FRAME);
  const columns = getAmbientAudioColumns(contentWidth, fontScale).sounds;
  const sheetHeight = Math.max(0, height - 32);
  return {
    sheetHeight,
    contentWidth,
    tileWidth: Math.floor(Math.max(0, contentWidth - GAP * (columns - 1)) / columns),
    cardWidth: Math.round(
      getCardWidth(contentWidth, Math.min(0.8 * contentWidth, CARD_WIDTH * Math.max(1, fontScale))),
    ),
    /** Taller rows of levels scroll inside a box. */
    mixerLimit: Math.max(96, Math.round(sheetHeight * 0.45)),
  };
}

export function getAmbientAudioColumns(
  width: number,
  fontScale: number,
): Record<keyof typeof COLUMNS, number> {
  const columnsOf = (kind: keyof typeof COLUMNS) => {
    const each = COLUMNS[kind].width * Math.max(1, fontScale);
    return clamp(Math.floor((width + GAP) / (each + GAP)), 1, COLUMNS[kind].most);
  };
  return { presets: columnsOf("presets"), sounds: columnsOf("sounds") };
}

/** Ends a list that scrolls within a row, so that it looks like more. */
export function getAmbientAudioViewportHeight(
  available: number,
  contentHeight: number,
  rowOffsets: readonly number[],
): number {
  const room = Math.max(0, available);
  if (contentHeight <= room) return room;
  const ends = rowOffsets.slice(1).map((offset) => offset + ROW_PEEK);
  const fitting = ends.filter((end) => end <= room);
  return fitting.length > 0 ? Math.max(...fitting) : room;
}

/** Narrower than wanted where nothing or only a sliver of the next card would show. */
function getCardWidth(contentWidth: number, wanted: number): number {
  const wholeCards = Math.floor((contentWidth + GAP) / (wanted + GAP));
  const peek = contentWidth - wholeCards * (wanted + GAP);
  return peek < LEAST_PEEK ? (contentWidth - LEAST_PEEK) / wholeCards - GAP : wanted;
}

/** Where a strip of cards shows its right end, at which reading begins. */
export function getPresetStripStartOffset(
  count: number,
  cardWidth: number,
  gap: number,
  viewport: number,
): number {
  return Math.max(0, count * cardWidth + Math.max(0, count - 1) * gap - viewport);
}
