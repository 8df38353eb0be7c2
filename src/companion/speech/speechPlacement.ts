import { clamp } from "@/core/clamp";
import { COMFORTABLE_LINES } from "./speechLines";
import { SPEECH_TAIL_LENGTH, type TailSide } from "./SpeechTail";

export const BUBBLE_GAP = 10;
const STATUS_WIDTH = 240;
/** With less room than this at the left, a wish for that side is left unheard. */
const LEAST_STATUS_ROOM = 110;

export interface Bounds {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** The figure that a bubble belongs to, in the coordinates of the bubble's area. */
export interface Speaker {
  bodyLeft: number;
  bodyWidth: number;
  /** The top of the head. */
  head: number;
  feet: number;
}

export interface SpeechPlacement {
  beside: boolean;
  onLeft: boolean;
  stacked: "above" | "below";
  width: number;
}

interface Wish extends Speaker {
  area: Bounds;
  /** Of the text on one line. */
  lineWidth: number;
  /** What the bubble takes besides its text, across and down. */
  inset: number;
  chrome: number;
  maxWidth: number;
  minSide: number;
  gap: number;
  lineHeight: number;
}

/** Beside the figure while the text stays short there, otherwise above or below it. */
export function speechPlacement(wish: Wish): SpeechPlacement {
  const { area, bodyLeft, bodyWidth, lineWidth, inset, maxWidth, minSide, gap } = wish;
  const onLeft = bodyLeft + bodyWidth / 2 >= (area.left + area.right) / 2;
  const room = onLeft ? bodyLeft - gap - area.left : area.right - (bodyLeft + bodyWidth + gap);
  const beside = { beside: true, onLeft, stacked: "above", width: Math.min(maxWidth, room) } as const;
  if (beside.width >= Math.max(minSide, lineWidth / COMFORTABLE_LINES + inset)) return beside;

  const width = Math.min(maxWidth, area.right - area.left);
  const height =
    wish.chrome + Math.max(1, Math.ceil(lineWidth / Math.max(1, width - inset))) * wish.lineHeight;
  if (wish.head - gap - height >= area.top) return { beside: false, onLeft, stacked: "above", width };
  const fitsBelow = wish.feet + gap + height <= area.bottom;
  return !fitsBelow && beside.width >= minSide ? beside : { beside: false, onLeft, stacked: "below", width };
}

interface StatusWish {
  leftRoom: number;
  rightRoom: number;
  preferLeft?: boolean;
  fontScale?: number;
}

/** The side of the figure on which a short status stands, and how wide it may be there. */
export function companionStatusRoom({ leftRoom, rightRoom, preferLeft = false, fontScale = 1 }: StatusWish) {
  const left = Math.max(0, leftRoom);
  const right = Math.max(0, rightRoom);
  const onLeft = (preferLeft && left >= LEAST_STATUS_ROOM) || left >= right;
  return { onLeft, width: Math.min(STATUS_WIDTH * Math.max(1, fontScale), onLeft ? left : right) };
}

/** The corner of a bubble of that size, kept inside the area, and its tail. */
export function bubbleSpot(
  { beside, onLeft, stacked }: SpeechPlacement,
  { bodyLeft, bodyWidth, head, feet }: Speaker,
  { width, height }: { width: number; height: number },
  area: Bounds,
): { left: number; top: number; side: TailSide; along: number } {
  const within = (top: number) => Math.max(area.top, Math.min(area.bottom - height, top));
  if (beside) {
    const top = within(head - 8);
    const left = onLeft ? bodyLeft - BUBBLE_GAP - width : bodyLeft + bodyWidth + BUBBLE_GAP;
    return { left, top, side: onLeft ? "right" : "left", along: clamp(head + 16 - top, 18, height - 18) };
  }
  const centre = bodyLeft + bodyWidth / 2;
  const left = Math.max(area.left, Math.min(area.right - width, centre - width / 2));
  const along = clamp(centre - left, 22, width - 22);
  return stacked === "above"
    ? { left, top: within(head - height - BUBBLE_GAP - SPEECH_TAIL_LENGTH), side: "bottom", along }
    : { left, top: within(feet + BUBBLE_GAP), side: "top", along };
}
