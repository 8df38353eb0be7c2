// An arm in its wide sleeve, about the neck. `side` is -1 on the picture's left and 1 on its right.
// Its angles are 0 when it hangs and grow outwards.
import { GOLD, LINEN, ROBE, STONE } from "./brush.mjs";
import { blend, hull, oval, plus, radians } from "./shapes.mjs";

const SHOULDER = [92, 72];
const UPPER = 150;
const FORE = 128;
const SECTIONS = 14;

const heading = (angle, side) => [side * Math.sin(radians(angle)), Math.cos(radians(angle))];

/** An arm that would reach out of the frame turns towards us, and looks shorter. */
function inFrame([x, y]) {
  const beyond = Math.abs(x) - 200;
  return beyond > 0 ? [Math.sign(x) * (200 + 72 * Math.tanh(beyond / 72)), y] : [x, y];
}

export function armJoints(pose, side) {
  const name = side < 0 ? "left" : "right";
  const [upper, fore, reach, wrist] = ["Upper", "Fore", "Reach", "Wrist"].map((joint) => pose[name + joint]);
  const shoulder = [side * SHOULDER[0], SHOULDER[1]];
  const elbow = inFrame(plus(shoulder, heading(upper, side), UPPER));
  const cuff = inFrame(plus(elbow, heading(fore, side), FORE * reach));
  return { side, shoulder, elbow, cuff, fore, wrist, hand: plus(cuff, heading(fore + wrist, side), 26) };
}

/** The sleeve's cross-sections, from under the scarf to the cuff. `drag` is how far the cloth is left behind. */
function sections({ side, shoulder, elbow, cuff, fore }, drag) {
  const along = heading(fore, side);
  const level = Math.abs(along[0]);
  const raised = Math.max(0, -along[1]);
  return Array.from({ length: SECTIONS + 1 }, (_, index) => {
    const t = index / SECTIONS;
    let points = [
      [side * 58, 42],
      blend(shoulder, elbow, 0.25),
      plus(elbow, plus(elbow, blend(shoulder, cuff, 0.5), -1), 0.45),
      cuff,
    ];
    while (points.length > 1) points = points.slice(1).map((point, step) => blend(points[step], point, t));
    const radius = 33 + t * (24 + 16 * level - 8 * raised);
    const middle = plus(plus(points[0], [0, 30 * level * (1 - raised) * t * t]), drag, t * t);
    // Round at the shoulder, a flat ring at the cuff, and never reaching past it.
    const toCuff = Math.hypot(...plus(cuff, points[0], -1));
    const thickness = Math.min(radius, 17 + 0.55 * toCuff);
    const ring = Array.from({ length: 36 }, (__, step) => {
      const angle = radians(10 * step);
      return plus(
        plus(middle, along, thickness * Math.cos(angle)),
        [along[1], -along[0]],
        radius * Math.sin(angle),
      );
    });
    return { middle, radius, ring };
  });
}

export function paintSleeve(brush, arm, drag) {
  const rings = sections(arm, drag);
  const sleeve = new Path2D();
  rings.slice(1).forEach(({ ring }, index) => sleeve.addPath(hull([...rings[index].ring, ...ring])));
  const { middle, radius } = rings.at(-1);
  const turn = 90 - arm.side * arm.fore;
  brush.solid(sleeve, ROBE, {
    depth: 20,
    inside: () =>
      brush.at(middle, { turn }, () => {
        brush.fill(oval(-19, 0, 19, radius + 4), GOLD.body);
        brush.fill(oval(-13, 0, 19, radius + 6), LINEN.body);
      }),
  });
  brush.at(middle, { turn }, () => brush.fill(oval(2, 0, 12, radius - 7), "#3F6557"));
}

export function paintHand(brush, { side, hand, fore, wrist }) {
  const mitten = oval(0, 3, 28, 34);
  mitten.addPath(oval(-24, -2, 11, 18, 32));
  brush.at(hand, { turn: -side * (fore + wrist), flip: -side }, () =>
    brush.solid(mitten, STONE, { depth: 9, shadow: 0.25, line: 0.85 }),
  );
}
