// Drawing by hand on a canvas. Outlines are SVG path data in the picture's own units.

/** `stops` are colours spread evenly, or pairs of place and colour. */
function withStops(gradient, stops) {
  stops.forEach((stop, index) =>
    gradient.addColorStop(...(Array.isArray(stop) ? stop : [index / (stops.length - 1), stop])),
  );
  return gradient;
}

const pathOf = (outline) => (typeof outline === "string" ? new Path2D(outline) : outline);

export const oval = (x, y, wide, high = wide) =>
  `M${x - wide} ${y} a${wide} ${high} 0 1 0 ${2 * wide} 0 a${wide} ${high} 0 1 0 ${-2 * wide} 0Z`;

export const box = (x, y, wide, high) => `M${x} ${y} h${wide} v${high} h${-wide}Z`;

/** The point at `t` of a cubic curve given as eight numbers. */
export function along(curve, t) {
  const weights = [(1 - t) ** 3, 3 * t * (1 - t) ** 2, 3 * t * t * (1 - t), t ** 3];
  return [0, 1].map((axis) => weights.reduce((sum, weight, i) => sum + weight * curve[2 * i + axis], 0));
}

export function penFor(brush) {
  function kept(draw) {
    brush.save();
    draw();
    brush.restore();
  }

  function fill(outline, paint, blur = 0) {
    kept(() => {
      // A filter counts in drawn pixels, whatever the transform.
      const { a, b } = brush.getTransform();
      if (blur > 0) brush.filter = `blur(${blur * Math.hypot(a, b)}px)`;
      brush.fillStyle = paint;
      brush.fill(pathOf(outline), "evenodd");
    });
  }

  function line(outline, paint, width = 1) {
    Object.assign(brush, { strokeStyle: paint, lineWidth: width, lineCap: "round", lineJoin: "round" });
    brush.stroke(pathOf(outline));
  }

  function within(outline, draw) {
    kept(() => {
      brush.clip(pathOf(outline), "evenodd");
      draw();
    });
  }

  const round = (x, y, radius, ...stops) =>
    withStops(brush.createRadialGradient(x, y, 0, x, y, radius), stops);

  return {
    fill,
    line,
    within,
    round,
    ramp: (x0, y0, x1, y1, ...stops) => withStops(brush.createLinearGradient(x0, y0, x1, y1), stops),

    /** Fills a shape, and lets `shade` paint inside it. */
    shape(outline, paint, shade) {
      fill(outline, paint);
      if (shade) within(outline, shade);
    },

    /** A stroke along a cubic curve that swells in its middle and ends in two points: a fold, a leaf, a lock. */
    stroke(curve, width, paint, blur = 0) {
      const sides = [[], []];
      for (let step = 0; step <= 24; step += 1) {
        const t = step / 24;
        const [[x, y], [nextX, nextY]] = [along(curve, t), along(curve, t + 0.01)];
        const half = (Math.sin(Math.PI * t) * width) / 2 / Math.hypot(nextX - x, nextY - y);
        sides[0].push([x + (nextY - y) * half, y - (nextX - x) * half]);
        sides[1].unshift([x - (nextY - y) * half, y + (nextX - x) * half]);
      }
      fill(`M${sides.flat().join(" ")}Z`, paint, blur);
    },

    /** The edge of a shape that faces a light lying in the direction `dx`, `dy`. */
    rim(outline, dx, dy, paint, blur = 0.6) {
      const lit = new Path2D(box(-200, -200, 1200, 1700));
      lit.addPath(pathOf(outline), new DOMMatrix().translate(-dx, -dy));
      within(outline, () => fill(lit, paint, blur));
    },

    /** Light added round a point; `rgb` is three numbers in a string. */
    glow(x, y, wide, high, rgb, strength) {
      kept(() => {
        brush.globalCompositeOperation = "screen";
        brush.transform(wide, 0, 0, high, x, y);
        const fading = [1, 0.72, 0.4, 0.18, 0.06, 0].map((share) => `rgb(${rgb} / ${share * strength})`);
        brush.fillStyle = round(0, 0, 1, ...fading);
        brush.fillRect(-1, -1, 2, 2);
      });
    },

    /** Draws with the origin moved, turned by `degrees` and scaled. */
    placed({ x = 0, y = 0, degrees = 0, scale = 1, scaleY = scale }, draw) {
      kept(() => {
        brush.translate(x, y);
        brush.rotate((degrees * Math.PI) / 180);
        brush.scale(scale, scaleY);
        draw();
      });
    },
  };
}
