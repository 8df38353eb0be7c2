import type { Box } from "@/companion/portrait/peekLayout";
import { speechLineWidth } from "@/companion/speech/speechLines";
import { companionStatusRoom } from "@/companion/speech/speechPlacement";
import { SPEECH_TAIL_LENGTH, type TailSide } from "@/companion/speech/SpeechTail";
import { meet } from "@/platform/view/meet";
import type { CompanionPage, CompanionSpot } from "./companionSpot";

const MARGIN = 12;
/** From the notice's top, beside the head, to its tail. */
const TAIL_BESIDE = 17;
const GAP = SPEECH_TAIL_LENGTH + 4;
/** Over or under a peeking figure there is only a narrow column before the page's middle begins. */
const COLUMN = { width: 120, inset: 3, tail: 14 };
/** What a notice takes besides its words, and the height of a line. */
const INSET = { across: 26, down: 12 };
const LINE_HEIGHT = 21;
/** The estimate is for any text; the notices' own words are narrower. */
const WORDS_WIDTH = 0.8;
/** What a notice leaves free over and under itself. Beside it the estimate of its width is room enough. */
const CLEARANCE = 8;
/** It may stand so much farther from him to have that. */
const FARTHER = 6;

export interface NoticePlace {
  /** Where the notice will lie, by a generous estimate. */
  box: Box;
  /** The end of the box that it holds on to while its words take less room. */
  end: "left" | "right";
  tail: { side: TailSide; along: number };
}

function sizeOf(text: string, room: number, fontScale: number) {
  const line = WORDS_WIDTH * speechLineWidth(text, fontScale);
  const lines = Math.ceil(line / Math.max(1, room - INSET.across));
  return {
    width: Math.min(room, line + INSET.across),
    height: lines * LINE_HEIGHT * Math.max(1, fontScale) + INSET.down,
  };
}

/** Level with the head, on the side where the window is wider. */
export function placeBesideHead(text: string, { head }: CompanionSpot, page: CompanionPage): NoticePlace {
  const { width, insets, fontScale } = page;
  const { onLeft: opensLeft, width: room } = companionStatusRoom({
    leftRoom: head.x - GAP - MARGIN,
    rightRoom: width - head.x - head.width - GAP - MARGIN,
    fontScale,
  });
  const size = sizeOf(text, room, fontScale);
  return {
    box: {
      ...size,
      x: opensLeft ? head.x - GAP - size.width : head.x + head.width + GAP,
      y: Math.max(insets.top, head.y + head.height / 2 - TAIL_BESIDE),
    },
    end: opensLeft ? "right" : "left",
    tail: { along: TAIL_BESIDE, side: opensLeft ? "right" : "left" },
  };
}

/** Where a notice may stand, the best place first. One that peeks has room under its hand and over its head too. */
export function noticePlaces(text: string, spot: CompanionSpot, page: CompanionPage): NoticePlace[] {
  const { side, head, picture } = spot;
  const beside = placeBesideHead(text, spot, page);
  if (!side) return [beside];
  const { width, insets, fontScale } = page;
  const column = COLUMN.width * Math.max(1, fontScale);
  const size = { width: column, height: sizeOf(text, column, fontScale).height };
  const x = side === "left" ? insets.left + COLUMN.inset : width - insets.right - COLUMN.inset - column;
  const along = side === "left" ? COLUMN.tail : column - COLUMN.tail;
  const under = (gap: number): NoticePlace => ({
    box: { ...size, x, y: picture.y + picture.height + gap },
    end: side,
    tail: { along, side: "top" },
  });
  const over = (gap: number): NoticePlace => ({
    box: { ...size, x, y: head.y - gap - size.height },
    end: side,
    tail: { along, side: "bottom" },
  });
  return [under(GAP), under(GAP + FARTHER), beside, over(GAP), over(GAP + FARTHER)];
}

/** The first place where the notice covers nothing, and does not crowd it either. */
export function freePlace(places: readonly NoticePlace[], content: readonly Box[]): NoticePlace | undefined {
  return places.find(({ box }) => {
    const room = { ...box, y: box.y - CLEARANCE, height: box.height + 2 * CLEARANCE };
    return !content.some((thing) => meet(room, thing));
  });
}
