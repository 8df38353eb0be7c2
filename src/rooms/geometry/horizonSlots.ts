import { LAKE_VIDEO } from "@/core/background/getCoverTransform";
import { clamp } from "@/core/clamp";
import {
  depthAt,
  fits,
  footprint,
  type LakeFrame,
  type LakeSlot,
  type Rect,
  videoToScreen,
} from "./lakeSlot";
import { phaseFor } from "./phaseFor";

export const MAX_HORIZON_SPRITES = 40;

/** The R2 sequence spreads any number of its first points evenly; the jitter hides its pattern. */
const CANDIDATES = Array.from({ length: 120 }, (_, index) => {
  const across = ((0.37 + index * 0.7548776662466927) % 1) + (phaseFor(`hx${index}`) - 0.5) * 0.05;
  const down = ((0.11 + index * 0.5698402909980532) % 1) + (phaseFor(`hy${index}`) - 0.5) * 0.3;
  // The power crowds them towards the mist.
  return {
    id: `h${index}`,
    across: clamp(across, 0, 1),
    y: LAKE_VIDEO.mistY + 10 + clamp(down, 0, 1) ** 2.2 * 74,
  };
});

/** Small far places just below the mist line, over the visible width of the picture. */
export function horizonSlots(frame: LakeFrame, blocked: readonly Rect[]): LakeSlot[] {
  const { scale, offsetX } = frame.transform;
  const left = Math.max(0, -offsetX / scale) + 16;
  const span = Math.min(LAKE_VIDEO.width, (frame.width - offsetX) / scale) - 16 - left;
  const slots: LakeSlot[] = [];
  for (const { id, across, y } of CANDIDATES) {
    if (slots.length === MAX_HORIZON_SPRITES) break;
    const depth = depthAt(y);
    const size = clamp((10 + 30 * depth) * scale, 6, 18);
    const slot = { id, ...videoToScreen({ x: left + across * span, y }, frame.transform), depth, size };
    if (fits(footprint(slot, 0), frame, blocked)) slots.push(slot);
  }
  return slots;
}
