import { STANDING_ASPECT } from "@/companion/portrait/artwork";
import { type Box, peekCompanionLayout, type PeekSide } from "@/companion/portrait/peekLayout";
import { companionScale, helpBodyHeight } from "./companionSizes";
import { dialogPerch, peekCompanion, placeCompanion } from "./figurePlaces";

/** The row above the standing figure. */
const TOOLS_HEIGHT = 52;
/** Kept free below the status bar, for a page's header and its buttons. */
export const HEADER_ROOM = 72;
/** Kept free above the footer, for a page's own button. */
const FOOTER_ROOM = 88;
const EDGE_GAP = 8;
const PERCHED_HEIGHT = { least: 76, most: 112 };
/** On a narrower page a standing figure would cover what is written. */
const STANDING_PAGE_WIDTH = 600;

/** As fractions of the room for the figure. */
const HOMES = {
  home: [0, 0],
  setup: [0, 0],
  mindDump: [0, 1],
  recall: [0, 0],
  rehearsal: [0, 0],
  vault: [0, 0.45],
  completion: [0, 0],
  help: [0, 1],
  list: [0, 1],
  focus: [0.5, 1],
} as const;

export type CompanionPlacement = keyof typeof HOMES;

export interface Peek {
  side: PeekSide;
  /** 0 is as high as it goes, 1 as low. */
  y: number;
}

export interface CompanionPage {
  width: number;
  height: number;
  fontScale: number;
  insets: { top: number; left: number; right: number };
  /** What is kept free at the bottom. */
  footer: number;
}

/** All in the window's coordinates. */
export interface CompanionSpot {
  /** Null while it stands. */
  side: PeekSide | null;
  picture: Box;
  head: Box;
  /** What takes a touch; the first is the button. */
  touches: readonly Box[];
}

/** Where the top of a standing frame may lie. */
export function pageCompanionRange({ height, footer, insets }: CompanionPage, frameHeight: number) {
  const lowest = height - footer - frameHeight - FOOTER_ROOM;
  const top = Math.min(insets.top + HEADER_ROOM, Math.max(insets.top + EDGE_GAP, lowest));
  return { top, bottom: Math.max(top, lowest) };
}

/** What a figure that peeks at this window's edge is made of, and where its top may lie. */
export function peekRange(page: CompanionPage) {
  const { width, height, footer, insets } = page;
  const scale = companionScale(width, height, page.fontScale);
  const bodyHeight = helpBodyHeight({ height, footer, top: insets.top, scale });
  const frameHeight = bodyHeight + TOOLS_HEIGHT;
  const { top, bottom } = pageCompanionRange(page, frameHeight);
  const frame = peekCompanionLayout(bodyHeight / STANDING_ASPECT, "left").frame;
  return { top, bottom: Math.max(top, bottom + frameHeight - frame.height) };
}

/** On a dialog's upper edge where there is room, otherwise at the placement's home on the page. */
export function companionSpot(
  page: CompanionPage,
  placement: CompanionPlacement,
  peek?: Peek,
  dialog?: { x: number; y: number } | null,
): CompanionSpot {
  const { width, height, footer, insets } = page;
  const ceiling = insets.top + EDGE_GAP;
  if (dialog && dialog.y - ceiling >= PERCHED_HEIGHT.least) {
    const { least, most } = PERCHED_HEIGHT;
    const perch = dialogPerch({ dialog, floor: 0, ceiling, maxHeight: most, minHeight: least });
    return standing(perch.x, perch.y, perch.height);
  }

  const scale = companionScale(width, height, page.fontScale);
  const bodyHeight = helpBodyHeight({ height, footer, top: insets.top, scale });
  const bodyWidth = bodyHeight / STANDING_ASPECT;
  const frameHeight = bodyHeight + TOOLS_HEIGHT;
  const { top, bottom } = pageCompanionRange(page, frameHeight);
  const [homeX, homeY] = HOMES[placement];
  if (!peek && (width >= STANDING_PAGE_WIDTH || placement === "focus")) {
    const left = insets.left + EDGE_GAP;
    const right = width - insets.right - EDGE_GAP - bodyWidth;
    const place = placeCompanion({ x: homeX, y: homeY }, { left, right, top, bottom });
    return standing(place.x, place.y + TOOLS_HEIGHT, bodyHeight);
  }

  const { side, y: share } = peek ?? { side: "left", y: homeY };
  const { artwork, frame, imageLeft, head, touches } = peekCompanionLayout(bodyWidth, side);
  const floor = bottom + frameHeight;
  const { x, y } = peekCompanion({ side, y: share, width, insets, ceiling: top, floor, size: frame });
  const placed = (box: Box) => ({ ...box, x: x + box.x, y: y + box.y });
  return {
    side,
    picture: placed({ x: imageLeft, y: 0, ...artwork }),
    head: placed(head),
    touches: touches.map(placed),
  };
}

function standing(x: number, y: number, height: number): CompanionSpot {
  const width = height / STANDING_ASPECT;
  const touchWidth = Math.max(48, width);
  return {
    side: null,
    picture: { x, y, width, height },
    // With the shoulders, which a bubble must not cover either.
    head: { x: x + 0.15 * width, y: y + 0.04 * height, width: 0.7 * width, height: 0.16 * height },
    touches: [{ x: x - (touchWidth - width) / 2, y, width: touchWidth, height }],
  };
}
