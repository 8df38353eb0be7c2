import type { Rect, Size } from "@/rooms/geometry/lakeSlot";

/** The place sign and the line under it, near the bottom of the lake. */
export interface LineBlock {
  /** From the frame's bottom. */
  bottomOffset: number;
  /** One line only. */
  compact: boolean;
  /** Where it stands in the sky: the sign has only the gap between the header's buttons, and is lifted into their row. */
  sign?: { width: number; lift: number };
}

export const LINE_GUTTER = 20;
export const lineScale = (fontScale: number) => Math.min(fontScale, 1.4);

export function lineBlockHeights(compact: boolean, fontScale: number) {
  const scale = lineScale(fontScale);
  return { sign: 24 * scale, main: 23 * scale, second: compact ? 0 : 22 * scale };
}

/** The room kept for the block. It is the same whatever the line says, so that a new line moves no light. */
export function lineBlockAreas({ bottomOffset, compact }: LineBlock, frame: Size, fontScale: number): Rect[] {
  const { sign, main, second } = lineBlockHeights(compact, fontScale);
  const top = frame.height - bottomOffset - sign - main - second;
  const centred = (wanted: number, y: number, height: number) => {
    const width = Math.min(wanted * lineScale(fontScale), frame.width - 2 * LINE_GUTTER);
    return { x: (frame.width - width) / 2, y, width, height };
  };
  return [centred(120, top, sign), centred(350, top + sign, main + second)];
}
