// What grows on the islet, from near enough to see each blade.
import { seeded } from "../strokes.mjs";

/**
 * A low dome: 4 centimetres higher at the middle than one metre away from it.
 */
const topAt = ({ islet }, x, z) => islet.top + 0.04 * (1 - (x - islet.x) ** 2 - (z - islet.z) ** 2);

/** A blade that narrows to its tip. */
function blade(brush, { x, y }, height, lean, width) {
  brush.beginPath();
  brush.moveTo(x - width, y);
  brush.quadraticCurveTo(x + lean * height * 0.15 - width, y - height * 0.7, x + lean * height, y - height);
  brush.quadraticCurveTo(x + lean * height * 0.15 + width, y - height * 0.65, x + width, y);
  brush.fill();
}

function bareSoil(brush, view, radius, chance) {
  const { x, z } = view.islet;
  for (let i = 0; i < 2600; i += 1) {
    // Crumbs go from the rim inwards, so the middle ones lie on top: the first at the full radius,
    // number 1950 at half of it.
    const [angle, share] = [chance() * Math.PI * 2, Math.sqrt(1 - i / 2600)];
    // The patch is 1.7 times as deep as it is wide. growMeadow() divides by the same 1.7 to find
    // its edge, so change both together.
    const [dx, dz] = [Math.cos(angle) * share * radius, Math.sin(angle) * share * radius * 1.7];
    const at = view.project(x + dx, topAt(view, x + dx, z + dz) + 0.035 * (1 - share * share), z + dz);
    const size = 1 + 2.6 * chance() ** 2;
    brush.fillStyle = `hsl(${22 + 10 * chance()} 18% ${12 + 13 * chance() ** 2}%)`;
    brush.beginPath();
    brush.ellipse(at.x, at.y, size * 1.4, size * 0.8, 0, 0, Math.PI * 2);
    brush.fill();
  }
}

/** Grass that is tall at the rim and short in the middle, round a patch of soil with the radius `bare`. */
export function growMeadow(brush, view, { bare = 0 } = {}) {
  const { islet } = view;
  const chance = seeded(31);
  // The soil reaches a little under the first blades. It draws from the same `chance`, so the
  // grass differs between a bare and a covered islet.
  if (bare > 0) bareSoil(brush, view, bare * 1.15, chance);
  const blades = Array.from({ length: 15_000 }, () => {
    const [angle, reach] = [chance() * Math.PI * 2, Math.sqrt(chance()) * 0.97 * islet.radius];
    return { dx: Math.cos(angle) * reach, dz: Math.sin(angle) * reach };
  });
  // A larger `dz` is farther away; painting from far to near lets front blades cover those behind.
  for (const { dx, dz } of blades.sort((a, b) => b.dz - a.dz)) {
    const inner = Math.hypot(dx, dz / 1.7);
    // A ragged edge: with `bare` at 0.4, blades begin somewhere between 0.34 and 0.5.
    if (inner < bare * (0.85 + 0.4 * chance())) continue;
    const tuft =
      0.5 + 0.25 * Math.sin(dx * 8 + dz * 3) + 0.25 * Math.sin(dz * 9 - dx * 5 + 2 * Math.sin(dx * 4));
    // Rises from 0.12 beside the soil to 1 at 0.7 beyond it, and governs height, colour and
    // flowers.
    const wild = Math.min(1, Math.max(0.12, (inner - bare) / 0.7));
    const [x, z] = [islet.x + dx, islet.z + dz];
    const at = view.project(x, topAt(view, x, z) - 0.012, z);
    // Metres, turned into picture units by `at.metre`. The seventh power keeps tall blades rare: a
    // draw of 0.5 adds under a millimetre, a draw near 1 adds 9 centimetres.
    const height = (0.018 + wild * (0.05 * tuft * tuft + 0.09 * chance() ** 7)) * at.metre;
    const sun = 0.45 * chance() + 0.4 * tuft + 0.15 * (1 - wild);
    brush.fillStyle = `hsl(${135 - 62 * sun} ${20 + 16 * sun}% ${15 + 42 * sun}% / 0.92)`;
    const lean = (chance() - 0.45) * 1.1;
    blade(brush, at, height, lean, 0.5 + 0.6 * chance());
    // Flowers stand in the tall grass, on about seven blades in a thousand.
    if (wild < 0.6 || chance() > 0.007) continue;
    brush.fillStyle = "#fffbe8";
    brush.beginPath();
    brush.ellipse(at.x + lean * height, at.y - height - 2, 2.4, 1.7, 0, 0, Math.PI * 2);
    brush.fill();
  }
}

/** Clumps of rushes behind the islet's flanks; some carry a head. */
export function growReeds(brush, view) {
  const chance = seeded(8);
  // Each row is the offset aside and back from the islet's middle, the height in metres, and the
  // count.
  const clumps = [
    [-0.98, 0.42, 0.62, 34],
    [-0.76, 0.72, 0.36, 22],
    [-1.1, 0.1, 0.3, 16],
    [1.02, 0.38, 0.44, 26],
    [0.84, 0.7, 0.26, 16],
  ];
  for (const [dx, dz, tall, count] of clumps) {
    for (let i = 0; i < count; i += 1) {
      const aside = chance() - 0.5;
      const at = view.project(view.islet.x + dx + aside * 0.14, 0.09, view.islet.z + dz + chance() * 0.1);
      const height = tall * (0.35 + 0.65 * chance()) * at.metre;
      // Every ninth rush from the first, so the clump of 34 has four heads; the clumps of 0.3 and
      // 0.26 have none.
      const hasHead = i % 9 === 0 && tall > 0.33;
      const lean = (aside * 0.75 + (chance() - 0.5) * 0.2) * (hasHead ? 0.4 : 1);
      brush.fillStyle = `hsl(${110 + 30 * chance()} 24% ${12 + 22 * chance()}%)`;
      blade(brush, at, height, lean, hasHead ? 1.1 : 1.2 + chance());
      if (!hasHead) continue;
      brush.fillStyle = "#3a2c20";
      brush.beginPath();
      // These shares put the head close to the curve that blade() draws; if that curve changes,
      // they must follow.
      brush.ellipse(at.x + lean * height * 0.79, at.y - height * 0.9, 2.4, 10, lean * 1.6, 0, Math.PI * 2);
      brush.fill();
    }
  }
}
