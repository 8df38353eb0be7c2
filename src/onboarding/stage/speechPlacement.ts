import { SPEECH_TAIL_LENGTH } from "@/companion/speech/SpeechTail";
import { clamp } from "@/core/clamp";
import type { HeadAnchor } from "../figure/wylaMeasures";

// Across, places count from the column's left edge; upwards, from the stage's bottom, where the figure stands.

/** Over the head, at its right, at its left: in the order of preference. */
export const WYLA_SPEECH_PLACEMENTS = ["overhead", "arch", "corridor"] as const;
export const WYLA_SPEECH_LINE_HEIGHT = 24;
export const WYLA_SPEECH_PADDING_VERTICAL = 10;
export const WYLA_SPEECH_BORDER = 1;
const RESERVED_LINES = 3;
const LEAST_WIDTH = 96;
/** From the bubble's edge to the head. */
const REACH = SPEECH_TAIL_LENGTH + 2;
const MARGIN = 12;

export type SpeechPlacement = (typeof WYLA_SPEECH_PLACEMENTS)[number];

export interface StageGeometry {
  contentWidth: number;
  wylaWidth: number;
  wylaHeight: number;
  head: HeadAnchor;
  /** 0 until it is measured. */
  stageHeight: number;
}

type Across = Pick<StageGeometry, "contentWidth" | "wylaWidth" | "head"> & { fontScale: number };

function reservedHeight(fontScale: number): number {
  const frame = 2 * (WYLA_SPEECH_PADDING_VERTICAL + WYLA_SPEECH_BORDER);
  return REACH + 4 + frame + RESERVED_LINES * WYLA_SPEECH_LINE_HEIGHT * clamp(fontScale, 1, 1.3);
}

/** The figure and a bubble over him take 36 % of the window. */
export function onboardingWylaSize(window: {
  windowHeight: number;
  aspect: number;
  head: HeadAnchor;
}): number {
  const { windowHeight, aspect, head } = window;
  return Math.round(clamp((0.36 * windowHeight - reservedHeight(1)) / (aspect * (1 - head.top)), 82, 190));
}

/** What of that bubble does not fit into the figure's own box. */
export function wylaSpeechLane(figure: { wylaHeight: number; head: HeadAnchor; fontScale: number }): number {
  return Math.ceil(Math.max(0, reservedHeight(figure.fontScale) - figure.wylaHeight * figure.head.top));
}

/** Where a share of the figure's width lies in the column. */
function across(
  { contentWidth, wylaWidth }: Pick<Across, "contentWidth" | "wylaWidth">,
  share: number,
): number {
  return (contentWidth - wylaWidth) / 2 + share * wylaWidth;
}

export function wylaSpeechWidths(stage: Across): Record<SpeechPlacement, { left: number; width: number }> {
  const { contentWidth, head, fontScale } = stage;
  const box = (left: number, width: number) => ({
    left: Math.max(0, Math.round(left)),
    width: Math.max(0, Math.round(width)),
  });
  const overhead = clamp(contentWidth - (fontScale >= 1.25 ? 24 : 32), 0, 320);
  const archLeft = across(stage, head.x + head.halfWidth) + REACH;
  return {
    overhead: box((contentWidth - overhead) / 2, overhead),
    arch: box(archLeft, contentWidth - MARGIN - archLeft),
    corridor: box(MARGIN, across(stage, head.x - head.halfWidth) - REACH - MARGIN),
  };
}

export function usableWylaSpeechPlacements(stage: Across): SpeechPlacement[] {
  const boxes = wylaSpeechWidths(stage);
  const usable = WYLA_SPEECH_PLACEMENTS.filter((placement) => boxes[placement].width >= LEAST_WIDTH);
  return usable.length > 0 ? usable : ["overhead"];
}

/** `heights` are those of the bubble as it was measured in each usable place. */
export function placeWylaSpeech(
  stage: StageGeometry & Across & { heights: Partial<Record<SpeechPlacement, number>> },
) {
  const { wylaHeight, head, stageHeight, heights } = stage;
  const boxes = wylaSpeechWidths(stage);
  const overheadBottom = wylaHeight * (1 - head.top) + REACH;
  const mouth = wylaHeight * (1 - head.mouth);
  const inStage = (bottom: number, height: number) => clamp(bottom, 0, Math.max(0, stageHeight - height));

  function over(bottom: number) {
    const { left, width } = boxes.overhead;
    const tailAlong = Math.round(clamp(across(stage, head.x) - left, 28, Math.max(28, width - 28)));
    return {
      placement: "overhead",
      left,
      width,
      bottom: Math.round(bottom),
      tailSide: "bottom",
      tailAlong,
    } as const;
  }
  function beside(
    placement: "arch" | "corridor",
    height: number,
    bottom = inStage(mouth - height / 2, height),
  ) {
    const least = Math.min(14, height / 2);
    const tailAlong = Math.round(clamp(bottom + height - mouth, least, Math.max(least, height - 14)));
    const tailSide = placement === "arch" ? "left" : "right";
    return { placement, ...boxes[placement], bottom: Math.round(bottom), tailSide, tailAlong } as const;
  }

  const { overhead, arch, corridor } = heights;
  if (overhead !== undefined && overheadBottom + overhead <= stageHeight) return over(overheadBottom);
  // The pot stands under the arch.
  const archBottom = Math.max(0.64 * wylaHeight, mouth - (arch ?? 0) / 2);
  if (arch !== undefined && archBottom + arch <= stageHeight) return beside("arch", arch, archBottom);
  if (corridor !== undefined) return beside("corridor", corridor);
  return arch === undefined ? over(inStage(overheadBottom, overhead ?? 0)) : beside("arch", arch);
}

const PLAIN_BUBBLE = { mostWidth: 210, reach: SPEECH_TAIL_LENGTH + 3, tailAlong: 24 };

/** The plain bubble hugs the head; spare room lies on its outer side. */
export function onboardingBubbleFrame(
  stage: Omit<StageGeometry, "stageHeight"> & { side: "left" | "right" },
) {
  const { contentWidth, wylaHeight, head, side } = stage;
  const isLeft = side === "left";
  const near = isLeft
    ? across(stage, head.x - head.halfWidth) - PLAIN_BUBBLE.reach
    : across(stage, head.x + head.halfWidth) + PLAIN_BUBBLE.reach;
  const width = clamp((isLeft ? near : contentWidth - near) - MARGIN, 0, PLAIN_BUBBLE.mostWidth);
  const tailSide = isLeft ? "right" : "left";
  return {
    left: isLeft ? near - width : near,
    width,
    headFromBottom: wylaHeight * (1 - head.y),
    tailSide,
  } as const;
}

/** It rises from the head where there is room, and hangs from it otherwise. */
export function onboardingBubbleAnchor(stageHeight: number, headFromBottom: number, height: number) {
  const { tailAlong } = PLAIN_BUBBLE;
  return stageHeight - headFromBottom >= height - tailAlong
    ? { bottom: headFromBottom - tailAlong, tailAlong: height - tailAlong }
    : { bottom: headFromBottom + tailAlong - height, tailAlong };
}
