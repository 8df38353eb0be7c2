import type { Rect, Size } from "@/rooms/geometry/lakeSlot";
import type { LakeStage } from "@/rooms/lake/lakeLayer";
import { type LineBlock, lineBlockAreas, lineBlockHeights } from "@/rooms/lake/lineBlock";

const EDGE = 6;
const ROW_HEIGHT = 40;
/** The line's words may stand in the air above a button's own. */
const FLOOR_OVERLAP = 6;
/** Below this gap the second line would take the lights' room. */
const ROOMY_GAP = 110;

/** The header is empty this far below its icons. */
const HEADER_AIR = 8;

/** Where the companion looks in from the left, `y` above the tab bar. */
const HELP_PEEK = { x: 0, y: 138, width: 28, height: 50 };

export interface Obstacle extends Rect {
  emptyBottom?: number;
  isFloor?: boolean;
  isSky?: boolean;
}

export interface LakeArrangement {
  stage: LakeStage;
  block: LineBlock | null;
}

/** The lake between the controls of the home screen. `bottomInset` is the tab bar's. */
export function arrangeOpenLake(
  frame: Size,
  obstacles: readonly Obstacle[],
  bottomInset: number,
  fontScale: number,
): LakeArrangement {
  const bottom = frame.height - bottomInset;
  const floor = Math.min(
    bottom,
    ...obstacles.filter(({ isFloor }) => isFloor).map(({ y }) => y + FLOOR_OVERLAP),
  );
  const gap =
    floor - Math.max(0, ...obstacles.filter(({ isFloor }) => !isFloor).map(({ y, height }) => y + height));
  const { sign, main } = lineBlockHeights(true, fontScale);
  const onWater =
    gap < sign + main ? null : { bottomOffset: frame.height - floor, compact: gap < ROOMY_GAP * fontScale };
  const block = onWater ?? skyBlock(frame, obstacles, main);
  const words = onWater ? lineBlockAreas(onWater, frame, fontScale) : [];
  const drawn = obstacles.map((rect) => ({ ...rect, height: rect.height - (rect.emptyBottom ?? 0) }));
  const insets = { top: 0, left: EDGE, right: EDGE, bottom: bottomInset - 12 };
  return {
    block,
    stage: {
      frame,
      insets,
      keepClear: [...obstacles, ...words, { ...HELP_PEEK, y: bottom - HELP_PEEK.y }],
      horizonClear: [...drawn, ...words],
      front: null,
      shore: null,
    },
  };
}

/** Between the header's buttons and above the dial; null while a notice stands there. */
function skyBlock(frame: Size, obstacles: readonly Obstacle[], lineHeight: number): LineBlock | null {
  const sky = obstacles.find(({ isSky }) => isSky);
  if (!sky) return null;
  const foot = sky.y + sky.height;
  if (!obstacles.some(({ y }) => Math.abs(y - foot) < 1)) return null;
  // Whatever the two sides of the header hold, the sign stands over the dial's middle.
  const half = Math.min(frame.width / 2 - sky.x, sky.x + sky.width - frame.width / 2);
  return {
    bottomOffset: frame.height - (foot - HEADER_AIR + lineHeight),
    compact: true,
    sign: { width: 2 * half, lift: HEADER_AIR },
  };
}

/**
 * The lake of a quiet focus, between the timer and the frame's bottom. The toolbar is no obstacle:
 * it would leave no seat on the rocks, and the lights give way while it shows.
 */
export function arrangeQuietLake(
  frame: Size,
  /** `horizonClear`: the timer has moved up from its box, and leaves the far water free. */
  scene: { top: number; shore: number; horizonClear?: readonly Rect[]; passing?: readonly Rect[] },
  { hasIslet, bottomInset, fontScale }: { hasIslet: boolean; bottomInset: number; fontScale: number },
): LakeArrangement {
  const block = { bottomOffset: bottomInset + 8, compact: true };
  const words = lineBlockAreas(block, frame, fontScale);
  const row = {
    x: 0,
    y: Math.min(scene.shore, words[0]!.y - ROW_HEIGHT - 4),
    width: frame.width,
    height: ROW_HEIGHT,
  };
  const keepClear = [{ x: 0, y: 0, width: frame.width, height: scene.top }, ...words];
  const insets = { top: 0, left: EDGE, right: EDGE, bottom: bottomInset };
  return {
    block,
    stage: {
      frame,
      insets,
      keepClear: [...keepClear, ...((hasIslet && scene.passing) || [])],
      ringClear: keepClear,
      horizonClear: scene.horizonClear,
      front: hasIslet ? row : null,
      shore: hasIslet ? null : row,
    },
  };
}
