import { clamp } from "@/core/clamp";
import { TABLET_MIN_WIDTH } from "@/core/look/responsiveLayout";
import {
  TIMER_DIAL_CENTER_PLATE_RATIO,
  TIMER_DIAL_RADIUS_RATIO,
  TIMER_DIAL_START_ANGLE,
} from "./timerDialGeometry";

export const TIMER_DIAL_MIN_FITTED_SIZE = 248;
/** How far the start button and the halo round it grow while they pulse. */
export const TIMER_START_BUTTON_MAX_SCALE = 1.07;
export const TIMER_START_HALO_MAX_SCALE = 1.24;

const HALO_MARGIN = 5;
const HALO_GAP = 4;
/** The phase status over the time, with its margin. */
const STATUS_LINE_HEIGHT = 26;

/** Widths of what stands in the phase status, at the usual font size. */
const STATUS_CHARACTER_WIDTH = 6.98;
const STATUS_ICON_WIDTH = 21;
const STATUS_GAP = 5;
const STATUS_TRAILING_ICON_WIDTH = 16;
const STATUS_CHEVRON_WIDTH = 17;
const STATUS_SIDE_MARGINS = 24;
const STATUS_TOP_INSET = 4;
const STATUS_MAX_FONT_SCALE = 1.3;

interface TimerCenterLayout {
  /** From the plate's lower edge to the start button. */
  actionsBottom: number;
  haloSize: number;
  primaryActionSize: number;
  /** Moves the readout from the middle of the plate to just above the halo. */
  readoutOffsetY: number;
  timeFontSize: number;
  timeLineHeight: number;
}

export function getResponsiveTimerDialSize(width: number, height: number): number {
  const size =
    width >= TABLET_MIN_WIDTH
      ? Math.min(width - 96, height * 0.46, 440)
      : Math.min(width - 56, Math.max(height * 0.36, 288), 304);
  return Math.max(0, size);
}

/** What stands round the dial before a start: the intention, the plan and their rows. */
export function estimateHomeSetupChromeHeight(fontScale: number): number {
  const scale = Math.max(1, fontScale);
  const intention = Math.max(78, 54 + Math.ceil(24 * scale)) + Math.max(48, Math.ceil(20 * scale) + 16);
  const row = Math.max(44, Math.ceil(18 * scale) + 16);
  return 82 + intention + (4 + row + 8 + row);
}

export function fitTimerDialSizeToHeight(size: number, availableHeight: number): number {
  if (size <= TIMER_DIAL_MIN_FITTED_SIZE) return size;
  return Math.max(TIMER_DIAL_MIN_FITTED_SIZE, Math.min(size, Math.floor(availableHeight)));
}

export function getTimerCenterLayout(dialSize: number, isTablet: boolean): TimerCenterLayout {
  const plate = dialSize * TIMER_DIAL_CENTER_PLATE_RATIO;
  const timeFontSize = isTablet ? dialSize * 0.24 : clamp(Math.round(dialSize * 0.178), 44, 54);
  const timeLineHeight = isTablet ? dialSize * 0.27 : Math.round(timeFontSize * 1.11);
  const primaryActionSize = isTablet ? 60 : clamp(Math.round(dialSize * 0.186), 50, 56);
  const haloSize = primaryActionSize + HALO_MARGIN;
  const actionsBottom = Math.round(plate * 0.075);
  const largestHalo = haloSize * TIMER_START_BUTTON_MAX_SCALE * TIMER_START_HALO_MAX_SCALE;
  const haloTop = plate - actionsBottom - primaryActionSize / 2 - largestHalo / 2;
  const centredBottom = (plate + STATUS_LINE_HEIGHT + timeLineHeight) / 2;
  return {
    actionsBottom,
    haloSize,
    primaryActionSize,
    readoutOffsetY: Math.round(haloTop - HALO_GAP - centredBottom),
    timeFontSize,
    timeLineHeight,
  };
}

/** The plate is round, so the line has only the chord at its own height. */
export function getTimerStatusLineWidth(dialSize: number, isTablet: boolean): number {
  const plate = dialSize * TIMER_DIAL_CENTER_PLATE_RATIO;
  const { readoutOffsetY, timeLineHeight } = getTimerCenterLayout(dialSize, isTablet);
  const readoutTop = (plate - STATUS_LINE_HEIGHT - timeLineHeight) / 2 + readoutOffsetY;
  const radius = plate / 2;
  const distance = Math.max(0, radius - Math.max(0, readoutTop + STATUS_TOP_INSET));
  const chord = 2 * Math.sqrt(Math.max(0, radius * radius - distance * distance));
  return Math.max(0, Math.min(chord, plate) - STATUS_SIDE_MARGINS);
}

export function fitsTimerStatusLine({
  dialSize,
  fontScale,
  hasPhaseIcon,
  hasTrailingChevron = false,
  isTablet,
  phaseLabel,
  trailingLabel,
}: {
  dialSize: number;
  fontScale: number;
  hasPhaseIcon: boolean;
  hasTrailingChevron?: boolean;
  isTablet: boolean;
  phaseLabel: string | null;
  trailingLabel: string;
}): boolean {
  const scale = clamp(fontScale, 1, STATUS_MAX_FONT_SCALE);
  const widthOf = (text: string) => countDrawnCharacters(text) * STATUS_CHARACTER_WIDTH * scale;
  const phase =
    phaseLabel === null
      ? 0
      : (hasPhaseIcon ? STATUS_ICON_WIDTH : 0) + widthOf(phaseLabel) + STATUS_GAP + widthOf("·") + STATUS_GAP;
  const trailing =
    STATUS_TRAILING_ICON_WIDTH +
    STATUS_GAP +
    widthOf(trailingLabel) +
    (hasTrailingChevron ? STATUS_CHEVRON_WIDTH : 0);
  return phase + trailing <= getTimerStatusLineWidth(dialSize, isTablet);
}

/** Vowel marks stand above and below the letters and take no room. */
function countDrawnCharacters(text: string): number {
  return [...text.replaceAll(/[\u064B-\u0652\u0670]/g, "")].length;
}

/** From the dial's centre to its lowest drawn point; below it the square is empty. */
export function getTimerDialDrawnBottom(size: number): number {
  const ringEnds = Math.sin((TIMER_DIAL_START_ANGLE * Math.PI) / 180) * TIMER_DIAL_RADIUS_RATIO;
  return size * Math.max(ringEnds, TIMER_DIAL_CENTER_PLATE_RATIO / 2);
}

/** How much the dial grows once the controls round it are gone. */
export function getFocusTimerDialScale(width: number, height: number, dialSize: number): number {
  if (dialSize <= 0) return 1;
  const isTablet = width >= TABLET_MIN_WIDTH;
  const limits = [
    isTablet ? 1.4 : 1.18,
    (width - 32) / dialSize,
    (height * (isTablet ? 0.62 : 0.45)) / dialSize,
    isTablet ? 600 / dialSize : Infinity,
  ];
  return Math.max(1, Math.min(...limits));
}
