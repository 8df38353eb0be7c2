// Seed, stem, leaves and dew: what all species have in common.
import { GREENERY, SPROUT } from "../../../src/garden/art/flowerParts.ts";
import { disc } from "./brush.mjs";
import { veil } from "./shades.mjs";

export const GREEN = { edge: "#BFDD86", body: "#8DBB5C", deep: "#55893F", line: "#365C31" };
/** Darker than the islet's grass. */
export const DARK_GREEN = { edge: "#6FA552", body: "#437F3F", deep: "#2C5C33", line: "#1C3A25" };
export const GOLD = { edge: "#FFE9A0", body: "#F6BE42", deep: "#DE8E25", line: "#9A5F1B" };

export function paintStem(brush, path, width = 3.3, green = GREEN) {
  brush.stroke(path, green.line, width + brush.outline * 1.6);
  brush.stroke(path, green.deep, width);
  brush.within(() => {
    brush.context.translate(-width * 0.18, 0);
    brush.stroke(path, green.body, width * 0.42);
  });
}

/** A leaf's path begins at its foot, and its first curve ends at the tip. */
export function paintLeaf(brush, path, green = GREEN) {
  const numbers = path.match(/[\d.]+/g).map(Number);
  const [foot, tip] = [numbers.slice(0, 2), numbers.slice(6, 8)];
  const [dx, dy] = [tip[0] - foot[0], tip[1] - foot[1]];
  const side = Math.sign(dx);
  const at = (along, up = 0) =>
    `${foot[0] + dx * along + dy * up * side} ${foot[1] + dy * along - dx * up * side}`;
  const stops = [
    [0, green.deep],
    [0.5, green.body],
    [1, green.edge],
  ];
  brush.body(new Path2D(path), brush.linear(foot, tip, stops), green, {
    relief: 0.7,
    inside() {
      const rib = `M${at(0)} Q${at(0.5, 0.05)} ${at(1)}`;
      brush.fill(new Path2D(`${rib} L${at(1, -1)} L${at(0, -1)} Z`), veil(green.deep, 0.28));
      if (brush.bold) return;
      brush.stroke(rib, veil("#E9F4C4", 0.85), 0.65);
      for (const along of [0.2, 0.4, 0.6]) {
        for (const up of [0.15, -0.11]) {
          brush.stroke(
            `M${at(along, 0.02)} Q${at(along + 0.06, up * 0.7)} ${at(along + 0.17, up)}`,
            veil("#E9F4C4", 0.45),
            0.4,
          );
        }
      }
    },
  });
}

export function paintGreenery(brush, stage) {
  for (const leaf of GREENERY[stage].leaves) paintLeaf(brush, leaf);
  // On into the head, where it shows between the lower petals of a round flower.
  paintStem(brush, GREENERY[stage].stem + (stage === 3 ? " Q49.6 41 50 37" : ""));
}

/** It lies on the soil: its lowest point is the root. */
export function paintSeed(brush) {
  const stops = [
    [0, GOLD.edge],
    [0.5, GOLD.body],
    [1, GOLD.deep],
  ];
  const shape = new Path2D(
    "M50 77 C56 79 59 84 59 88 C59 93 55 96 50 96 C45 96 41 93 41 88 C41 84 45 79 50 77 Z",
  );
  brush.body(shape, brush.radial([47, 84], 15, stops), GOLD, {
    inside() {
      brush.stroke("M50 77 Q54.5 87 51 96", veil(GOLD.line, 0.35), 0.6);
      brush.stroke("M44.2 87 Q44.6 84 46.8 82", veil("white", 0.85), 1.3);
    },
  });
}

export function paintSprout(brush) {
  brush.about([59, 65.5], { scale: 1.35 }, () => paintLeaf(brush, SPROUT.leaf));
  paintLeaf(brush, "M53 71 C49 72 43 69 42 63 C48 61 53 65 53 71 Z");
  paintStem(brush, SPROUT.stem.replace("M51 79", "M50 82"), 2.6);
  paintSeed(brush);
}

/** A bead with a spark. Two pointed drops under the heart would look like tears. */
export function paintDrop(brush, [x, y, size]) {
  const r = size * 1.05;
  const water = { deep: "#7DB9DC", line: "#5B93B8" };
  const stops = [
    [0, "#8CC6E8"],
    [0.55, "#D3EEFB"],
    [1, "#FFFFFF"],
  ];
  brush.body(disc(x, y, r), brush.linear([x - r, y - r], [x + r * 0.6, y + r], stops), water, {
    line: 0.55,
    relief: 0.15,
    shadow: 0.45,
  });
  const [sx, sy, ray] = [x - 0.38 * r, y - 0.4 * r, 0.95 * r];
  const tips = [`${sx + ray} ${sy}`, `${sx} ${sy + ray}`, `${sx - ray} ${sy}`, `${sx} ${sy - ray}`];
  brush.fill(new Path2D(`M${tips[3]} ${tips.map((tip) => `Q${sx} ${sy} ${tip}`).join(" ")} Z`), "white");
}
