// The garden's brush, with the rounder light that cloth and stone need.
import { createBrush } from "../flowers/brush.mjs";

export const STONE = { light: "#EEF0E8", body: "#C5C9C2", deep: "#97A29E", line: "#46524D" };
export const ROBE = { light: "#B4D8B8", body: "#7DB293", deep: "#467C6B", line: "#2C4F45" };
export const LINEN = { light: "#FFFDF4", body: "#F5EBD3", deep: "#D2BF98", line: "#6F6247" };
export const GOLD = { light: "#FFE6A3", body: "#F0BC55", deep: "#CE8A36", line: "#76501F" };
export const CLAY = { light: "#EBA584", body: "#C9735A", deep: "#9A4C41", line: "#5E2F2A" };

/** Blurs are dear, and lose nothing on a canvas this many times smaller. */
const COARSE = 4;

export function createFigureBrush(context, outline = 3.6) {
  const brush = createBrush(context, { outline });

  const { width, height } = context.canvas;
  const coarse = new OffscreenCanvas(width / COARSE, height / COARSE).getContext("2d", {
    willReadFrequently: true,
  });

  /** The shape with a blurred edge, moved by (x, y); or, `inverted`, everything but that. */
  function haze(shape, colour, blur, [x, y] = [0, 0], inverted = false) {
    const transform = new DOMMatrix().scale(1 / COARSE).multiply(context.getTransform());
    const unit = Math.hypot(transform.a, transform.b);
    coarse.reset();
    coarse.fillStyle = colour;
    if (inverted) {
      coarse.fillRect(0, 0, width, height);
      coarse.globalCompositeOperation = "destination-out";
    }
    coarse.setTransform(new DOMMatrix().translate(x * unit, y * unit).multiply(transform));
    coarse.filter = `blur(${(blur * unit) / 2}px)`;
    coarse.fill(shape);
    brush.within(() => {
      context.setTransform(COARSE, 0, 0, COARSE, 0, 0);
      context.drawImage(coarse.canvas, 0, 0);
    });
  }

  /** `depth` is how far light and shade reach in from the edge. The shape may be several that overlap. */
  function solid(shape, shades, { depth = 20, shadow = 0.4, line = 1, inside } = {}) {
    if (shadow > 0) {
      brush.within(() => {
        // Only on the figure itself: the app draws the shadow on the ground.
        context.globalCompositeOperation = "source-atop";
        context.globalAlpha *= shadow;
        haze(shape, ROBE.line, 16, [3, 10]);
      });
    }
    if (line > 0) brush.stroke(shape, shades.line, 2 * outline * line);
    brush.fill(shape, shades.light);
    brush.within(() => {
      context.clip(shape);
      haze(shape, shades.body, depth, [0.45 * depth, 0.5 * depth]);
      inside?.();
      context.globalAlpha *= 0.8;
      haze(shape, shades.deep, 1.3 * depth, [-0.7 * depth, -0.45 * depth], true);
    });
  }

  /** Paints with the origin at a point. */
  function at([x, y], { turn = 0, scale = 1, flip = 1 }, paint) {
    brush.within(() => {
      context.translate(x, y);
      context.rotate((turn * Math.PI) / 180);
      context.scale(scale * flip, scale);
      paint();
    });
  }

  return { ...brush, haze, solid, at };
}
