// The sprout: a curved stem and two leaves, the larger at its tip, as in the garden's pot.
import { seeded } from "../strokes.mjs";
import { GOLD, glow, soilOf } from "./lights.mjs";
import { between } from "./takes.mjs";

/**
 * Measured along the stem, so the bent tip stands lower than this.
 */
const HEIGHT = 150;

/** The stem's points from the soil up. Its tip comes out bowed and lifts as it grows. */
function stemOf(grown, sway) {
  // Fast, then slow: halfway through its rise the stem already has two thirds of its length, about
  // 100.
  const length = HEIGHT * (1 - (1 - between(0, 0.85, grown)) ** 1.6);
  const bow = 1.9 * (1 - between(0.15, 0.8, grown));
  const points = [{ x: 0, y: 0, angle: 0 }];
  for (let step = 1; step <= 40; step += 1) {
    const share = step / 40;
    // Angles count from upright, in radians. The fourth power keeps the bow near the tip: halfway
    // up it has a sixteenth of its strength. Fully bowed, the tip points downwards; fully grown,
    // it leans by 0.48.
    const angle = -0.24 + 0.72 * share * share + bow * share ** 4 + sway * share;
    const { x, y } = points.at(-1);
    // Always 40 equal steps, however short the stem, so drawSprout() can hang a leaf on a fixed
    // point.
    points.push({ x: x + (Math.sin(angle) * length) / 40, y: y - (Math.cos(angle) * length) / 40, angle });
  }
  return points;
}

/** Light comes through it: bright between the veins, gold at the rim. */
function drawLeaf(brush, { x, y }, angle, length, open, side) {
  if (length < 1) return;
  const wide = length * (0.07 + 0.29 * open);
  // The same curve as the midrib stroked at the end, whose control point lies at -0.15 of the
  // length. Change both together, or the veins leave the rib.
  const rib = (share) => [length * share, -0.3 * length * share * (1 - share)];
  brush.save();
  brush.translate(x, y);
  // Mirrored before it is turned, so with `side` -1 the same angle leans to the left. The quarter
  // turn makes angle 0 point up, as on the stem.
  brush.scale(side, 1);
  brush.rotate(angle - Math.PI / 2);
  const outline = new Path2D();
  outline.moveTo(0, 0);
  outline.bezierCurveTo(length * 0.14, -wide * 1.5, length * 0.7, -wide * 1.25, length, 0);
  outline.bezierCurveTo(length * 0.72, wide * 0.55, length * 0.26, wide * 1.15, 0, 0);
  const skin = brush.createLinearGradient(length * 0.55, -wide, length * 0.35, wide * 0.7);
  ["#e2e88e", "#9bc558", "#56933e", "#2d6434"].forEach((tone, index) => skin.addColorStop(index / 3, tone));
  brush.fillStyle = skin;
  brush.shadowColor = "rgb(255 214 130 / 0.75)";
  brush.shadowBlur = 16;
  brush.fill(outline);
  // The glow belongs to the leaf's body; left on, it would also blur round every vein.
  brush.shadowBlur = 0;
  // Keeps the veins inside and cuts the rim's outer half away; the restore at the end lifts it.
  brush.clip(outline);
  brush.strokeStyle = "rgb(255 240 180 / 0.85)";
  brush.lineWidth = 2;
  brush.stroke(outline);
  brush.lineWidth = 0.9;
  brush.strokeStyle = `rgb(244 252 200 / ${0.45 * open})`;
  brush.beginPath();
  for (const share of [0.14, 0.3, 0.46, 0.62]) {
    const [along, across] = rib(share);
    for (const way of [-1, 0.75]) {
      brush.moveTo(along, across);
      brush.quadraticCurveTo(
        along + length * 0.07,
        across + way * wide * 0.5,
        along + length * 0.22,
        across + way * wide * 0.8,
      );
    }
  }
  brush.stroke();
  brush.lineWidth = 1.6;
  brush.strokeStyle = "rgb(240 250 195 / 0.8)";
  brush.beginPath();
  brush.moveTo(0, 0);
  brush.quadraticCurveTo(length / 2, -0.15 * length, length, 0);
  brush.stroke();
  brush.restore();
}

/** Crumbs that the stem throws aside, and that stay lying round its foot. */
function drawCrumbs(brush, grown) {
  // Seeded anew for each frame, so a crumb keeps its path.
  const chance = seeded(6);
  const flown = between(0, 0.22, grown);
  for (let i = 0; i < 30; i += 1) {
    const [aside, high, size] = [chance() * 2 - 1, chance(), 1.4 + 2.4 * chance()];
    // The sine lifts the crumbs and brings them down again: highest at `flown` 0.5, back on the
    // ground at 1. The last term leaves them heaped up to 5 high beside the stem.
    const y = 2 + 5 * chance() - 26 * high * Math.sin(Math.PI * flown) - 5 * (1 - Math.abs(aside)) * flown;
    brush.fillStyle = `hsl(28 42% ${16 + 20 * chance()}% / ${between(0, 0.04, grown)})`;
    brush.beginPath();
    brush.ellipse(aside * (6 + 22 * flown), y, size * 1.3, size * 0.85, aside, 0, Math.PI * 2);
    brush.fill();
  }
}

export function drawSprout(brush, view, { grown }) {
  if (grown <= 0) return;
  const foot = soilOf(view);
  // The origin stays at the soil when this returns, so whatever is drawn next on the brush is
  // shifted too.
  brush.translate(foot.x, foot.y);
  // The sway dies out as `grown` nears 1, so the sprout ends at rest.
  const stem = stemOf(grown, 0.07 * Math.sin(grown * 9) * (1 - grown));
  glow(brush, 8, -HEIGHT * 0.8 * grown, 240, GOLD, 0.4 * between(0.1, 0.9, grown));
  brush.lineCap = "round";
  const thick = 0.6 + 0.4 * between(0, 0.6, grown);
  // Gold edge, green body, and the light along one side.
  for (const [tone, width, shift] of [
    [() => "#f3e3a0", 9.4, 0],
    [(share) => `hsl(${88 + 18 * share} 42% ${44 - 6 * share}%)`, 7.6, -0.3],
    [() => "#b9dc78", 2.2, 1.7],
  ]) {
    // Piece by piece, since width and tone change along the stem; the round caps close the joints.
    for (let step = 1; step < stem.length; step += 1) {
      const share = step / stem.length;
      brush.strokeStyle = tone(share);
      brush.lineWidth = width * thick * (1 - 0.5 * share);
      brush.beginPath();
      // On an empty path the first lineTo only sets the starting point.
      for (const { x, y } of [stem[step - 1], stem[step]]) brush.lineTo(x + shift * (1 - 0.5 * share), y);
      brush.stroke();
    }
  }
  // The tip's leaf opens first, the lower one follows.
  const [first, second] = [between(0.25, 0.92, grown), between(0.42, 1, grown)];
  // Point 27 of 40 is about two thirds up the stem.
  drawLeaf(brush, stem[27], 0.1 + 0.85 * second, 80 * between(0.22, 0.95, grown), second, -1);
  const tip = stem.at(-1);
  // By `grown` 0.15 this leaf is already about 25 long, so the stem comes up carrying it. Its
  // angle is added to the tip's, so it lifts as the bow straightens.
  drawLeaf(
    brush,
    tip,
    tip.angle + 0.62 * first,
    112 * (0.22 * between(0, 0.15, grown) + 0.78 * first),
    first,
    1,
  );
  // Last, so that the crumbs lie over the stem's foot.
  drawCrumbs(brush, grown);
}
