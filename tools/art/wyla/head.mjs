// The head, about the middle of the face.
import { GOLD, LINEN, ROBE, STONE } from "./brush.mjs";
import { oval, through } from "./shapes.mjs";

const RIM = "#33291F";
export const EYE_ROW = 20;
const FLECKS = [
  [-46, -58, 3.4],
  [-33, -66, 2],
  [58, -50, 2.6],
];

/**
 * Turning moves both eyes by 36 and narrows the gap by up to a tenth, alike in both directions as
 * yaw is squared. With a gap of 100 they sit at -50 and 50 for yaw 0, and at -9 and 81 for yaw 1.
 */
const eyeMiddle = ({ yaw, pitch, eyeGap }, side) => [
  36 * yaw + (side * eyeGap * (1 - 0.1 * yaw ** 2)) / 2,
  EYE_ROW + 22 * pitch,
];

function paintEye(brush, { lids, joy, gazeX, gazeY, eyeSize: r }) {
  const open = 1 - Math.max(lids, joy);
  // Below this only a line is left: arched upwards when joy outweighs lids, sagging otherwise, a
  // tie included. The limit also keeps the half-height of the inner clip further down at 0.08 r or
  // more.
  if (open < 0.22) {
    const [ends, middle] = joy > lids ? [0.3 * r, -1.05 * r] : [0.1 * r, 0.95 * r];
    brush.stroke(`M${-0.82 * r} ${ends} Q0 ${middle} ${0.82 * r} ${ends}`, RIM, 0.3 * r);
    return;
  }
  // Lids come down from above and joy pushes up from below. With lids 0.5 and joy 0 the middle
  // drops 0.225 r, so the top edge falls by 0.725 r while the bottom rises by 0.275 r.
  const drop = (lids - 0.5 * joy) * 0.45 * r;
  const eye = oval(0, drop, 0.96 * r, r * open);
  brush.fill(eye, RIM);
  brush.within(() => {
    brush.context.clip(oval(0, drop, 0.82 * r, r * open - 0.14 * r));
    const [x, y] = [0.2 * r * gazeX, drop + 0.24 * r * gazeY];
    const iris = brush.linear(
      [0, y - 0.6 * r],
      [0, y + 0.85 * r],
      [
        [0, "#4A2F19"],
        [0.5, "#C9802A"],
        [1, "#FFD77A"],
      ],
    );
    brush.fill(eye, iris);
    brush.fill(oval(x, y - 0.13 * r, 0.62 * r, 0.64 * r), "#2B1E15");
    // Scaled by open, so that the glint sinks with the lid.
    brush.fill(oval(x - 0.28 * r, y - 0.38 * r * open, 0.27 * r, 0.27 * r), "#FFFDF4");
    brush.fill(oval(x + 0.33 * r, y + 0.25 * r, 0.11 * r, 0.11 * r), "#FFF4DA");
  });
}

function paintFace(brush, pose) {
  const { yaw, pitch, eyeSize, brows, blush } = pose;
  for (const [x, y, r] of FLECKS) brush.fill(oval(x + 22 * yaw, y + 16 * pitch, r, r), "#8F978E66");
  for (const side of [-1, 1]) {
    const [column, row] = eyeMiddle(pose, side);
    const cheek = oval(column + 20 * side, row + eyeSize + 17, 22, 13);
    // Painted within the pebble's clip, so a cheek pushed aside by yaw ends at the edge of the
    // face.
    brush.haze(cheek, `rgba(244,148,128,${0.55 + 0.35 * blush})`, 11);
    brush.at([column, row - eyeSize - 19 - 7 * brows], { turn: side * (4 + 4 * brows) }, () =>
      brush.stroke("M-11 1 Q0 -4 11 1", "#7F8A83", 5.5),
    );
  }
}

function paintEyes(brush, pose) {
  const { flatRoundEyes } = pose;
  for (const side of [-1, 1]) {
    brush.at(eyeMiddle(pose, side), {}, () => {
      if (flatRoundEyes) {
        const [rx, ry] = flatRoundEyes;
        brush.haze(oval(0, 0, rx + 3, ry + 3), STONE.body, 7);
        const patch = new Path2D();
        patch.roundRect(-rx, -ry, 2 * rx, 2 * ry, ry);
        brush.fill(patch, STONE.body);
      }
      paintEye(brush, pose);
    });
  }
}

function paintSprout(brush, [x, y], turn) {
  const leaf = new Path2D("M0 0 C4 -24 30 -32 50 -24 C46 -2 22 10 0 0 Z");
  const green = { light: "#DDF0A8", body: "#A5CF72", deep: "#6CA356", line: ROBE.line };
  brush.at([x, y], { turn }, () => {
    brush.stroke("M0 6 Q-3 -8 1 -20", ROBE.line, 12);
    brush.at([0, -18], { flip: -1, scale: 0.78, turn: -4 }, () =>
      brush.solid(leaf, green, { depth: 7, shadow: 0 }),
    );
    brush.at([1, -18], { turn: -4 }, () => brush.solid(leaf, green, { depth: 7, shadow: 0 }));
    brush.stroke("M0 6 Q-3 -8 1 -20", green.body, 5.5);
  });
}

export function paintHead(brush, pose) {
  const { yaw, pitch, trail } = pose;
  // Before the pebble, which hides the stem's foot 6 below this point.
  paintSprout(brush, [4 + 10 * yaw, -118 + 3 * pitch], trail + 6);
  // A pebble, fuller at the cheeks than at the crown.
  const pebble = new Path2D(
    "M0 -122 C78 -122 132 -62 132 14 C132 84 76 118 0 118 C-76 118 -132 84 -132 14 C-132 -62 -78 -122 0 -122 Z",
  );
  brush.solid(pebble, STONE, {
    depth: 20,
    inside() {
      brush.haze(oval(-36, -72, 66, 34, -22), "#F6F6ECC0", 36);
      paintFace(brush, pose);
    },
  });
  // Outside the pebble's inside step, since solid shades over whatever that paints and would dull
  // the eyes.
  paintEyes(brush, pose);
}

/** About the neck. */
export function paintScarf(brush, { trail }) {
  // The hanging end comes first so that the wrap covers its top. It swings with 0.3 of the trail,
  // the sprout with all of it.
  brush.at([46, 44], { turn: -7 + 0.3 * trail }, () =>
    brush.solid(new Path2D("M-24 0 C-30 40 -28 80 -24 116 Q4 128 32 112 C32 76 28 36 22 0 Z"), GOLD, {
      depth: 12,
      inside: () => brush.stroke("M-30 88 Q4 100 36 84 M-30 102 Q4 114 36 98", LINEN.light, 5),
    }),
  );
  const wrap = through([
    [0, -30],
    [84, -26],
    [106, 14],
    [78, 52],
    [0, 70],
    [-78, 52],
    [-106, 14],
    [-84, -26],
  ]);
  brush.solid(wrap, GOLD, {
    depth: 14,
    inside: () => brush.stroke("M-84 24 Q-20 62 62 38", `${GOLD.deep}B0`, 4),
  });
}
