import { LIVE_CANVAS, liveFrame } from "@/companion/figure/liveWyla";
import { potFlowerBox, WYLA_POT_STILL_BOX } from "@/companion/figure/potFlower";
import { videoWylaBox } from "@/companion/figure/videoWylaBox";
import { type Box, placeBox, type SceneTransform } from "@/garden/meadow/meadowArt";

// Places are in the pixels of the lake's picture.

/** `visible` is the figure's height above its feet. */
export const WEEK_WYLA_STAND = { feetY: 927, visible: 285, centerX: 360 } as const;

/** What an island of the list shows of the lake, and what the week's picture does. */
export const WEEK_CARD_VIEW = { x: 110, y: 606, width: 500, height: 390 } as const;
export const WEEK_STORY_VIEW = { x: 110, y: 353, width: 500, height: (500 * 16) / 9 } as const;

/** The companion's stage, set down on the islet. */
export function weekWylaScene(): { wyla: Box; pot: Box; flower: Box } {
  const { feetY, visible, centerX } = WEEK_WYLA_STAND;
  const height = visible / (1 - liveFrame.footMargin);
  const scale = height / LIVE_CANVAS.height;
  const width = LIVE_CANVAS.width * scale;
  const stage = { scale: 1, offsetX: centerX - width / 2, offsetY: feetY - visible };
  const { x, y, ...potSize } = WYLA_POT_STILL_BOX;
  const flower = {
    left: potFlowerBox.left * width,
    top: potFlowerBox.top * height,
    width: potFlowerBox.width * width,
    height: potFlowerBox.height * height,
  };
  return {
    wyla: placeBox(videoWylaBox(width, height), stage),
    pot: placeBox({ left: x, top: y, ...potSize }, { ...stage, scale }),
    flower: placeBox(flower, stage),
  };
}

/** Fits a window of the lake to a view of that width. */
export function weekViewTransform(
  view: { x: number; y: number; width: number; height: number },
  width: number,
): SceneTransform & { height: number } {
  const scale = Math.max(0, width) / view.width;
  return { scale, offsetX: -view.x * scale, offsetY: -view.y * scale, height: view.height * scale };
}
