/*
 * Turns window measures into layout decisions by plain arithmetic, without hooks or state. The
 * size and font scale settle the page's widths and whether it has columns, while dialog widths and
 * collection columns are worked out from widths that the caller passes in. Page and collection
 * share one font-scale limit for columns and one greatest width.
 */
import { clamp } from "@/core/clamp";
export const TABLET_MIN_WIDTH = 600;
export const WIDE_MIN_WIDTH = 900;
/** The gap between a dialog and the sides of the window. */
export const DIALOG_EDGE_GAP = 16;

const MAX_COLUMNS_FONT_SCALE = 1.3;
const SIDE_ALLOWANCE = 44;
const COLLECTION_MAX_WIDTH = 1040;
const COLUMN_GAP = 18;

export interface ResponsiveLayout {
  isTabletLayout: boolean;
  hasColumns: boolean;
  contentMaxWidth: number;
  collectionMaxWidth: number;
  navigationWidth: number;
  isShortWindow: boolean;
}

export function getResponsiveLayout(width: number, height: number, fontScale = 1): ResponsiveLayout {
  const isTabletLayout = width >= TABLET_MIN_WIDTH;
  const hasColumns = width >= WIDE_MIN_WIDTH && fontScale <= MAX_COLUMNS_FONT_SCALE;
  const contentMaxWidth = isTabletLayout ? 720 : 480;
  return {
    isTabletLayout,
    hasColumns,
    contentMaxWidth,
    collectionMaxWidth: hasColumns ? COLLECTION_MAX_WIDTH : contentMaxWidth,
    navigationWidth: clamp(width - SIDE_ALLOWANCE, 0, 640),
    isShortWindow: height < 760,
  };
}

/** `windowWidth` leaves out the safe-area insets; `fraction` plays a part on a phone only. */
export function getDialogWidth(
  windowWidth: number,
  preferredWidth = 560,
  fraction = 1,
  edgeGap = DIALOG_EDGE_GAP,
): number {
  // Zero when the gaps take more than the window has, so a width is never negative.
  const available = Math.max(0, windowWidth - 2 * edgeGap);
  return windowWidth >= TABLET_MIN_WIDTH
    ? Math.min(available, 640, Math.max(480, preferredWidth + 112))
    : Math.min(available * fraction, preferredWidth);
}

export function getCollectionColumns(width: number, fontScale: number, itemWidth: number): 1 | 2 {
  if (fontScale > MAX_COLUMNS_FONT_SCALE) return 1;
  // The cap comes before the allowance, so at most 1040 - 44 = 996 is shared out, however wide the
  // window is. Below, a font scale under 1 counts as 1: small letters don't make room for a second
  // column.
  const area = Math.min(width, COLLECTION_MAX_WIDTH) - SIDE_ALLOWANCE;
  return 2 * itemWidth * Math.max(1, fontScale) + COLUMN_GAP <= area ? 2 : 1;
}

export function groupCollectionRows<T>(items: readonly T[], columns: number): T[][] {
  // A step of zero or less would keep the loop from ending, so there is at least one item in a
  // row; 2.7 columns become 2.
  const size = Math.max(1, Math.floor(columns));
  const rows: T[][] = [];
  for (let start = 0; start < items.length; start += size) rows.push(items.slice(start, start + size));
  return rows;
}
