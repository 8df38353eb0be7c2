import { LIVE_CANVAS } from "./liveWyla";

/** Where the stem meets the ground in every picture of a plant, in fractions of its side. */
export const FLOWER_SPRITE_ROOT = { x: 0.5, y: 0.96 } as const;

/** The plant in the pot, in pixels of the stage. */
export const potFlower = { root: { x: 606.9, y: 592 }, side: 443.058 } as const;

/** The plant's square in fractions of the stage. */
export const potFlowerBox = {
  left: (potFlower.root.x - FLOWER_SPRITE_ROOT.x * potFlower.side) / LIVE_CANVAS.width,
  top: (potFlower.root.y - FLOWER_SPRITE_ROOT.y * potFlower.side) / LIVE_CANVAS.height,
  width: potFlower.side / LIVE_CANVAS.width,
  height: potFlower.side / LIVE_CANVAS.height,
};

/** The picture of the pot, in pixels of the stage. */
export const WYLA_POT_STILL_BOX = { x: 430, y: 550, width: 360, height: 520 } as const;
