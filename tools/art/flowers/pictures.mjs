// Runs in the browser: frames the plant for each of its uses, and gives the pictures as PNG in base 64.
import { DEW_DROPS } from "../../../src/garden/art/bloomParts.ts";
import { DEFAULT_LOOK } from "../../../src/garden/model/flowerSpecies.ts";
import { createBrush } from "./brush.mjs";
import {
  DARK_GREEN,
  paintDrop,
  paintGreenery,
  paintLeaf,
  paintSeed,
  paintSprout,
  paintStem,
} from "./greenery.mjs";
import { paintHead } from "./head.mjs";
import { paintPot } from "./pot.mjs";

const OUTLINE = 0.62;

function createCanvas(width, height) {
  const canvas = Object.assign(document.createElement("canvas"), { width, height });
  return canvas.getContext("2d", { willReadFrequently: true });
}

/** Painted twice as large and shrunk, which hides the seams between shapes. */
function picture(width, height, paint) {
  const large = createCanvas(2 * width, 2 * height);
  large.scale(2, 2);
  paint(large);
  const context = createCanvas(width, height);
  context.imageSmoothingQuality = "high";
  context.drawImage(large.canvas, 0, 0, width, height);
  return context.canvas.toDataURL().split(",")[1];
}

function sprite(paint) {
  return picture(256, 256, (context) => {
    context.scale(2.56, 2.56);
    paint(createBrush(context, { outline: OUTLINE }));
  });
}

/** How far the open head reaches from its foot, up, down and to either side. */
function measureHead(look) {
  const [side, unit] = [400, 4];
  const context = createCanvas(side, side);
  context.setTransform(unit, 0, 0, unit, 0, 30 * unit);
  paintHead(createBrush(context, { outline: OUTLINE }), look);
  const { data } = context.getImageData(0, 0, side, side);
  let [height, depth, halfWidth] = [0, 0, 0];
  for (let at = 0; at < side * side; at += 1) {
    if (data[at * 4 + 3] < 20) continue;
    height = Math.max(height, 80 - Math.floor(at / side) / unit);
    depth = Math.max(depth, Math.floor(at / side) / unit - 80);
    halfWidth = Math.max(halfWidth, Math.abs((at % side) / unit - 50));
  }
  return { height, depth, halfWidth };
}

/** The head's foot at (x, y) of the picture, so many pixels to the unit. */
function placeHead(context, x, y, scale) {
  context.translate(x - 50 * scale, y - 50 * scale);
  context.scale(scale, scale);
}

function portrait(look, head, hasDew, createHeadBrush) {
  return picture(384, 384, (context) => {
    const scale = Math.min(182 / head.halfWidth, 322 / (head.height + head.depth));
    const foot = 168 + ((head.height - head.depth) * scale) / 2;
    placeHead(context, 192, foot, scale);
    const brush = createBrush(context, { outline: 4.2 / scale });
    const end = 50 + (369 - foot) / scale;
    brush.within(() => {
      context.translate(0, end - 57);
      paintLeaf(brush, "M50 57 C46 59.5 38 59 33.5 54.5 C39 51 47 52.5 50 57 Z");
      paintLeaf(brush, "M50 56.5 C54 59 62 58.5 66.5 53.5 C61 50.5 53 52 50 56.5 Z");
    });
    paintStem(brush, `M50 36 Q50.6 52 50 ${end}`, 2.7);
    paintHead(createHeadBrush?.(context, scale) ?? brush, look);
    if (hasDew) for (const drop of [...DEW_DROPS.slice(0, 2), [39, end - 2.6, 1.7]]) paintDrop(brush, drop);
  });
}

function isletFlower(look, head) {
  return picture(124, 184, (context) => {
    const scale = Math.min(59 / head.halfWidth, 116 / head.height);
    const foot = 4 + head.height * scale;
    const green = createBrush(context, { outline: 2.6, bold: true });
    paintLeaf(green, "M62 164 C48 165 32 156 27 139 C44 137 58 147 62 164 Z", DARK_GREEN);
    paintLeaf(green, "M62 160 C76 161 92 151 96 133 C79 132 66 143 62 160 Z", DARK_GREEN);
    paintStem(green, `M62 168 C60 150 64 135 62 ${foot - 24}`, 6, DARK_GREEN);
    placeHead(context, 62, foot, scale);
    paintHead(createBrush(context, { outline: 3.1 / scale, bold: true }), look);
  });
}

function plant(brush, look, time, fit) {
  paintGreenery(brush, 3);
  paintHead(brush, look, time, fit);
}

globalThis.paintPot = () => picture(360, 520, (context) => paintPot(context));

globalThis.paintStages = () => ({
  seed: sprite(paintSeed),
  sprout: sprite(paintSprout),
  leaves: sprite((brush) => paintGreenery(brush, 2)),
  bud: sprite((brush) => plant(brush, DEFAULT_LOOK, 0, 1)),
});

/** The first of the frames is the bud of the stages, and is not among these. */
globalThis.paintLook = (look, frames) => {
  const head = measureHead(look);
  const fit = Math.min(1, 48.8 / head.height);
  const bloom = Array.from({ length: frames - 1 }, (_, index) =>
    sprite((brush) => plant(brush, look, (index + 1) / (frames - 1), fit)),
  );
  const dew = sprite((brush) => {
    plant(brush, look, 1, fit);
    brush.about([50, 50], { scale: fit }, () =>
      DEW_DROPS.slice(0, 2).forEach((drop) => paintDrop(brush, drop)),
    );
    paintDrop(brush, DEW_DROPS[2]);
  });
  return {
    bloom,
    dew,
    portrait: portrait(look, head, false),
    portraitDew: portrait(look, head, true),
    islet: isletFlower(look, head),
  };
};

/** For a species that is still to be found: the portrait in black, with gaps for lines. */
globalThis.paintSilhouette = (species) => {
  const look = { species, color: "light" };
  return portrait(look, measureHead(look), false, (context, scale) =>
    createBrush(context, { outline: 8 / scale, bold: true, cutting: true }),
  );
};
