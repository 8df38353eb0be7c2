// The robe from the neck to the ground. Standing and sitting have the same points, so one flows into the other.
import { between, mix } from "../flowers/brush.mjs";
import { GOLD, LINEN, ROBE, STONE } from "./brush.mjs";
import { blend, oval, plus, through } from "./shapes.mjs";

// One half each, from the hip to the hem, about the middle of the ground.
const STANDING = [
  [170, -290],
  [190, -110],
  [180, -42],
  [96, -24],
];
/**
 * Must keep the same number of points, in the same order, as STANDING, since paintRobe pairs them
 * by index. At `sit` 0.5 the hip lies halfway between [170, -290] and [182, -196], at [176, -243].
 */
const SITTING = [
  [182, -196],
  [234, -104],
  [208, -20],
  [104, -2],
];

function paintKnees(brush, ground) {
  brush.at(ground, {}, () => {
    for (const side of [1, -1]) {
      // Points are relative to the ground, and `side` mirrors them. The inner ones reach 40 past
      // the middle, so the knees overlap, and the one painted last, side -1, lies on top.
      const knee = through(
        [
          [-40, -62],
          [40, -132],
          [150, -186],
          [226, -140],
          [236, -60],
          [190, 0],
          [60, 6],
          [-30, -12],
        ].map(([x, y]) => [side * x, y]),
      );
      brush.solid(knee, ROBE, {
        depth: 26,
        line: 0.8,
        inside() {
          const hem = `M${-50 * side} -40 Q${110 * side} 8 ${250 * side} -62`;
          brush.stroke(hem, GOLD.body, 7);
          brush.stroke(`M${60 * side} -84 Q${110 * side} -104 ${160 * side} -100`, `${ROBE.deep}70`, 5);
        },
      });
    }
  });
}

/** `inPocket` paints what sticks out of the pocket. */
export function paintRobe(brush, { sit, stretch }, { neck, ground, pocket }, inPocket) {
  const skirt = STANDING.map((point, index) => blend(point, SITTING[index], sit));
  const half = (side) => [
    plus(neck, [50 * side, -8]),
    plus(neck, [98 * side, 62]),
    plus(blend(neck, [ground[0], neck[1]], 0.4), [134 * side, mix(270, 200, sit) + 0.3 * stretch]),
    ...skirt.map(([x, y]) => plus(ground, [x * side, y])),
  ];
  // The second half is reversed so that the outline runs down one side, over the middle of the hem
  // and up the other. In the same order, it would cross itself.
  const robe = through([...half(1), plus(ground, [0, mix(-22, -6, sit)]), ...half(-1).toReversed()]);

  // Feet come before the robe, so the hem covers their upper part.
  for (const side of [-1, 1]) {
    const foot = oval(ground[0] + side * 58, ground[1] - 24 - 12 * sit, 46, 24, side * 6);
    brush.solid(foot, STONE, { depth: 10, shadow: 0 });
  }
  const seated = between(sit, 0.5, 0.95);
  brush.solid(robe, ROBE, {
    depth: 44,
    inside() {
      const [x, y] = ground;
      const top = plus(neck, [0, 30]);
      // `top` is an array, which the template writes as "x,y", a form that a path accepts.
      const front = `M${top} Q${x + 30} ${y - mix(480, 280, sit)} ${x + 72} ${y + 10} H${x - 62} Q${x - 30} ${y - mix(480, 280, sit)} ${top}`;
      brush.stroke(`M${x - 210} ${y - 92} Q${x} ${y - 34} ${x + 210} ${y - 92}`, GOLD.body, 7);
      brush.stroke(front, GOLD.body, 15);
      // The linen covers the inner half of the wide gold stroke, so the outer half stays as a
      // trim.
      brush.solid(new Path2D(front), LINEN, { depth: 14, shadow: 0, line: 0.35 });
      for (const side of [-1, 1]) {
        const fold = `M${x + side * 96} ${y - 330} Q${x + side * 138} ${y - 160} ${x + side * 134} ${y - 20} Q${x + side * 112} ${y - 160} ${x + side * 96} ${y - 330}`;
        brush.haze(new Path2D(fold), `${ROBE.deep}90`, 7);
      }
    },
  });
  // Painted after the robe and before the pocket, so the pocket hides the lower end of what sticks
  // out.
  inPocket?.();
  brush.within(() => {
    brush.context.clip(robe);
    // The pocket fades out over `sit` 0.3 to 0.7 while the knees fade in over 0.5 to 0.95, so the
    // two overlap for a while.
    brush.context.globalAlpha = 1 - between(sit, 0.3, 0.7);
    brush.at(pocket, { turn: 5 }, () =>
      brush.solid(new Path2D("M-48 -14 Q0 -6 48 -14 V34 Q46 72 0 74 Q-46 72 -48 34 Z"), ROBE, {
        depth: 10,
        shadow: 0.2,
        line: 0.7,
        inside: () => brush.stroke("M-48 0 Q0 8 48 0", GOLD.body, 6),
      }),
    );
  });
  if (seated === 0) return;
  brush.within(() => {
    brush.context.clip(robe);
    brush.context.globalAlpha = seated;
    paintKnees(brush, ground);
  });
}
