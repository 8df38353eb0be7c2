/*
 * Places the lake's landmark, a glow with a text label, either at the left end of a row or at one
 * of four anchors on the open water. Both ways size the label from estimated text widths before
 * they position it, and both give null when nothing fits. The row variant checks only the row, the
 * seat in its middle and the frame, while the water variant also tests the glow and label together
 * against the blocked rectangles.
 */
import { clamp } from "@/core/clamp";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { estimateLines, estimateTextWidth } from "./estimateTextWidth";
import { fits, footprint, type LakeFrame, type LakeSlot, type Rect, toSlot } from "./lakeSlot";
import { LAKE_SHORE, type LakeRow, rowSeat } from "./rowPlaces";

export interface LandmarkSlot extends LakeSlot {
  label: Rect;
  /** With more than one, the last holds the count. */
  labelLines: number;
  labelSide: "beside" | "below" | "above";
}

const LABEL_WIDTH = 216;
const LINE_HEIGHT = 22;
/** The label's text at its largest scale. */
const FONT_SIZE = 14.4;
/**
 * Measured with a four-digit count, so that the label's size depends on the name and the room
 * alone and does not change while people come and go.
 */
const WIDEST_COUNT = focusRoomsStrings.lake.landmark("", 9999);
/**
 * In the picture's pixels and in order of preference; toSlot turns them into the frame's points.
 */
const ANCHORS = [
  { id: "l1", x: 156, y: 780 },
  { id: "l2", x: 568, y: 788 },
  { id: "l3", x: 132, y: 880 },
  { id: "l4", x: 590, y: 884 },
];

/** Without a name, the largest that a label can be. */
export function landmarkLabelSize(name: string | null, width: number): { lines: number; width: number } {
  // A narrow label may wrap its name once more, since fewer words fit on each line.
  const mostNameLines = width >= 176 ? 2 : 3;
  if (name === null) return { lines: mostNameLines + 1, width };
  const oneLine = estimateTextWidth(name + WIDEST_COUNT, FONT_SIZE);
  // One line holds name and count together. It is at least 136 wide unless the room is less: an
  // estimate of 100 gives 136 in a room of 216, but 120 in a room of 120.
  if (oneLine <= width) return { lines: 1, width: Math.min(width, Math.max(136, Math.ceil(oneLine))) };
  // The count moves to a line of its own, so only the name is wrapped here; a longer name is still
  // held to the most lines allowed.
  return { lines: Math.min(mostNameLines, estimateLines(name, width, FONT_SIZE)) + 1, width };
}

const labelHeight = (lines: number) => LINE_HEIGHT * lines + 2;

export function landmarkAreasOf({ x, y, size, label }: LandmarkSlot): [glow: Rect, label: Rect] {
  return [{ x: x - 0.62 * size, y: y - 0.3 * size, width: 1.24 * size, height: 0.6 * size }, label];
}

/**
 * The smallest rectangle round glow and label, including the empty corners beside the narrower of
 * the two.
 */
export function landmarkFootprint(slot: LandmarkSlot): Rect {
  const [glow, label] = landmarkAreasOf(slot);
  const x = Math.min(glow.x, label.x);
  const y = Math.min(glow.y, label.y);
  const right = Math.max(glow.x + glow.width, label.x + label.width);
  const bottom = Math.max(glow.y + glow.height, label.y + label.height);
  return { x, y, width: right - x, height: bottom - y };
}

/** At the left end of a row with its label beside it; none where the label has no room. */
export function frontRowLandmark(row: LakeRow, frame: LakeFrame, name: string, stopX = Infinity) {
  const size = clamp(0.9 * row.height, 28, 52);
  // Half the glow's width is added, so that the glow and not its centre starts at the row's edge
  // margin.
  const x = row.x + LAKE_SHORE.edge + 0.62 * size;
  const y = row.y + 0.58 * row.height;
  const left = x + 0.62 * size + 8;
  // The label ends at least 8 before the middle seat's footprint, or before `stopX` if that comes
  // first.
  const room = Math.min(LABEL_WIDTH, Math.min(footprint(rowSeat(row)).x, stopX) - 8 - left);
  if (room < 72) return null;
  const { lines, width } = landmarkLabelSize(name, room);
  const height = labelHeight(lines);
  // Centred on the light, but never reaching below the row. In a row at y 600 with height 40, a
  // label of three lines is 68 high and starts at 572 instead of 589.2.
  const top = Math.min(y - height / 2, row.y + row.height - height);
  // A capped row refuses a label that rises above it, as that one would; other rows only need it
  // to stay on the screen.
  if (top < (row.capped ? Math.max(0, row.y) : 0) || left + width > frame.width) return null;
  const label = { x: left, y: top, width, height };
  return {
    id: "front",
    x,
    y,
    depth: 1,
    size,
    label,
    labelLines: lines,
    labelSide: "beside",
  } satisfies LandmarkSlot;
}

function labelled(
  slot: LakeSlot,
  frame: LakeFrame,
  side: "below" | "above",
  name: string | null,
): LandmarkSlot {
  const { lines, width } = landmarkLabelSize(name, clamp(frame.width - 24, 0, LABEL_WIDTH));
  const height = labelHeight(lines);
  const x = Math.max(12, Math.min(slot.x - width / 2, frame.width - 12 - width));
  // The label touches the glow's edge, so 0.3 must match the half height in landmarkAreasOf.
  const y = side === "below" ? slot.y + 0.3 * slot.size : slot.y - 0.3 * slot.size - height;
  return { ...slot, label: { x, y, width, height }, labelLines: lines, labelSide: side };
}

/** On the open water. The largest label is reserved where it fits, so that a new name moves nobody. */
export function lakeLandmark(frame: LakeFrame, name: string, blocked: readonly Rect[]) {
  const isFree = (slot: LandmarkSlot) => fits(landmarkFootprint(slot), frame, blocked);
  for (const anchor of ANCHORS) {
    const slot = toSlot(anchor, frame.transform);
    const landmark = [labelled(slot, frame, "below", name), labelled(slot, frame, "above", name)].find(
      isFree,
    );
    if (!landmark) continue;
    // Tried below the light even if the chosen label stands above; where it is not free, only the
    // actual glow and label are reserved.
    const largest = labelled(slot, frame, "below", null);
    return {
      landmark,
      areas: [...(isFree(largest) ? landmarkAreasOf(largest) : []), ...landmarkAreasOf(landmark)],
    };
  }
  return null;
}
