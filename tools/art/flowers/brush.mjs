// The one way in which every part of a plant is painted: soft, lit from the upper left, thinly outlined.
import { veil } from "./shades.mjs";

export const mix = (from, to, share) => from + (to - from) * share;

/** 0 before `from`, 1 after `to`, and eased between them. */
export function between(time, from, to) {
  const share = Math.min(1, Math.max(0, (time - from) / (to - from)));
  return share * share * (3 - 2 * share);
}

export function disc(x, y, radius) {
  const shape = new Path2D();
  shape.arc(x, y, radius, 0, 2 * Math.PI);
  return shape;
}

/**
 * `outline` is the width of a line in the plant's units. A `bold` brush leaves out what is fine. A `cutting` one
 * paints only shapes, black, and cuts their lines out.
 */
export function createBrush(context, { outline, bold = false, cutting = false }) {
  context.lineCap = "round";
  context.lineJoin = "round";

  function within(paint) {
    context.save();
    paint();
    context.restore();
  }

  // A canvas measures shadows in pixels, whatever its transform.
  function castShadow(colour, blur, x, y) {
    const { a, b } = context.getTransform();
    const unit = Math.hypot(a, b);
    Object.assign(context, {
      shadowColor: colour,
      shadowBlur: blur * unit,
      shadowOffsetX: x * unit,
      shadowOffsetY: y * unit,
    });
  }

  function withStops(gradient, stops) {
    for (const [at, colour] of stops) gradient.addColorStop(at, colour);
    return gradient;
  }

  function fill(shape, style) {
    context.fillStyle = style;
    context.fill(shape);
  }

  function stroke(shape, style, width) {
    context.strokeStyle = style;
    context.lineWidth = width;
    context.stroke(typeof shape === "string" ? new Path2D(shape) : shape);
  }

  /** What an edge casts into the shape, on the side that (x, y) points away from. */
  function innerGlow(shape, colour, blur, x, y) {
    const outside = new Path2D("M-200 -200 H300 V300 H-200 Z");
    outside.addPath(shape);
    within(() => {
      castShadow(colour, blur, x, y);
      context.fillStyle = colour;
      context.fill(outside, "evenodd");
    });
  }

  function cutOut(shape, width) {
    within(() => {
      context.fill(shape);
      context.globalCompositeOperation = "destination-out";
      context.lineWidth = width;
      context.stroke(shape);
    });
  }

  /** `inside` paints on the shape, under its light and its outline. */
  function body(shape, style, shades, { inside, line = 1, shadow = 0.42, relief = 1 } = {}) {
    if (cutting) return cutOut(shape, outline * line);
    within(() => {
      // Only on what is painted already: the pictures are tinted as a whole, and a halo would show.
      context.globalCompositeOperation = "source-atop";
      castShadow(veil(shades.line, shadow), 2.4, 0.35, 0.6);
      fill(shape, shades.deep);
    });
    fill(shape, style);
    within(() => {
      context.clip(shape);
      inside?.();
      innerGlow(shape, veil(shades.deep, 0.55), 2.4 * relief, -0.9 * relief, -0.9 * relief);
      innerGlow(shape, veil("white", 0.7), 1.3 * relief, 0.8 * relief, 0.9 * relief);
    });
    stroke(shape, shades.line, outline * line);
  }

  return {
    context,
    outline,
    bold,
    cutting,
    within,
    fill: cutting ? () => undefined : fill,
    stroke: cutting ? () => undefined : stroke,
    body,
    linear: (from, to, stops) => withStops(context.createLinearGradient(...from, ...to), stops),
    radial: (centre, radius, stops) =>
      withStops(context.createRadialGradient(...centre, 0, ...centre, radius), stops),
    /** Paints scaled and turned about a point. */
    about([x, y], { scale = 1, scaleX = scale, scaleY = scale, turn = 0 }, paint) {
      if (scaleX === 0 || scaleY === 0) return;
      within(() => {
        context.translate(x, y);
        context.rotate((turn * Math.PI) / 180);
        context.scale(scaleX, scaleY);
        context.translate(-x, -y);
        paint();
      });
    },
  };
}
