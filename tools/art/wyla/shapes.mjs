// Points and outlines. Angles are in degrees.
export const radians = (degrees) => (degrees * Math.PI) / 180;
export const plus = ([x, y], [dx, dy], times = 1) => [x + dx * times, y + dy * times];
export const blend = (from, to, share) => from.map((value, axis) => value + (to[axis] - value) * share);

export function oval(x, y, rx, ry, turn = 0) {
  const shape = new Path2D();
  shape.ellipse(x, y, rx, ry, radians(turn), 0, 2 * Math.PI);
  return shape;
}

/** A closed, smooth line through all the points. */
export function through(points) {
  const at = (index) => points[(index + points.length) % points.length];
  const slope = (index) => plus(at(index + 1), at(index - 1), -1);
  const shape = new Path2D();
  shape.moveTo(...at(0));
  points.forEach((point, index) => {
    const next = at(index + 1);
    shape.bezierCurveTo(
      ...plus(point, slope(index), 1 / 6),
      ...plus(next, slope(index + 1), -1 / 6),
      ...next,
    );
  });
  shape.closePath();
  return shape;
}

/** The smallest convex outline round the points. It always winds the same way, so that several add up. */
export function hull(points) {
  const sorted = [...points].sort((a, b) => a[0] - b[0] || a[1] - b[1]);
  const bends = (a, b, c) => (b[0] - a[0]) * (c[1] - a[1]) > (b[1] - a[1]) * (c[0] - a[0]);
  function half(run) {
    const kept = [];
    for (const point of run) {
      while (kept.length > 1 && !bends(kept.at(-2), kept.at(-1), point)) kept.pop();
      kept.push(point);
    }
    return kept.slice(0, -1);
  }
  const shape = new Path2D();
  for (const point of [...half(sorted), ...half(sorted.toReversed())]) shape.lineTo(...point);
  shape.closePath();
  return shape;
}
