// The companion's tall pot, 360 by 520: its rim is 282 wide about x 181, and a plant takes root at (177, 42).
import { createBrush, disc } from "./brush.mjs";
import { veil } from "./shades.mjs";

const GLAZE = { edge: "#FFFBF2", body: "#F1E6D2", deep: "#C9B594", line: "#7E7058" };
const GREEN_GLAZE = { edge: "#A9CDBB", body: "#7FAA97", deep: "#4F7F6D", line: "#3B5F52" };
const SOIL = { deep: "#3B2A1C", line: "#4A3726" };

function ellipse(x, y, rx, ry) {
  const shape = new Path2D();
  shape.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI);
  return shape;
}

export function paintPot(context) {
  // The brush's soft edges are made for units of this size.
  context.translate(181, 0);
  // Four pixels to the unit make the picture 90 by 130 units, with x 0 on the pot's axis. The
  // shift to 181 comes before the scale, so it counts in pixels.
  context.scale(4, 4);
  const brush = createBrush(context, { outline: 0.65 });
  // The gradient runs from -42 to 42 whatever shape it fills, so the highlight at 0.26 falls near
  // x -20 on foot, belly and rim alike.
  const rounded = ({ edge, body, deep }) =>
    brush.linear(
      [-42, 0],
      [42, 0],
      [
        [0, body],
        [0.26, edge],
        [0.62, body],
        [1, deep],
      ],
    );

  // Painted from the foot up to the soil, since each shape covers part of the one before: the
  // belly hides the foot's top at 112.
  brush.body(
    new Path2D("M-20 112 L-23 122 C-20 131 20 131 23 122 L20 112 Z"),
    rounded(GREEN_GLAZE),
    GREEN_GLAZE,
  );
  const belly = new Path2D(
    "M-30 14 C-31 25 -41 32 -41 53 C-41 78 -27 98 -21 114 C-16 122 16 122 21 114 C27 98 41 78 41 53 C41 32 31 25 30 14 Z",
  );
  brush.body(belly, rounded(GLAZE), GLAZE, {
    relief: 2,
    inside() {
      brush.fill(new Path2D("M-45 82 Q0 102 45 82 V130 H-45 Z"), rounded(GREEN_GLAZE));
      // The curve of the green glaze's edge, four units higher: move both together.
      brush.stroke("M-45 78 Q0 98 45 78", "#E3B25A", 1);
      brush.stroke("M-38 27 Q0 42 38 27", veil(GREEN_GLAZE.body, 0.8), 0.9);
      // The app's mark.
      brush.stroke("M-13 61 Q0 78 13 61", GREEN_GLAZE.body, 4.4);
      brush.fill(disc(0, 55, 5), "#F2B83D");
      brush.stroke("M-32 43 Q-35.5 54 -32 67", veil("white", 0.7), 2.2);
    },
  });
  brush.body(new Path2D("M-35 7 L-34 14 C-30 24 30 24 34 14 L35 7 Z"), rounded(GLAZE), GLAZE, {
    shadow: 0.7,
  });
  brush.body(ellipse(0, 7.2, 35, 6.7), GLAZE.edge, GLAZE, { relief: 0.4 });
  const earth = brush.linear(
    [0, 2],
    [0, 12],
    [
      [0, "#4A3524"],
      [1, "#7C5C3E"],
    ],
  );
  // Four units narrower than the mouth on either side, which leaves 16 pixels of glaze as a lip.
  brush.body(ellipse(0, 7.4, 31, 5.1), earth, SOIL, { relief: 0.1, line: 0.6, shadow: 0 });
}
