// The town beyond the glass. It lies low: the app writes on the sky above it.
import { seeded } from "../strokes.mjs";
import { box, oval, penFor } from "./pen.mjs";

/**
 * The tip stands 1.35 radii above `y`. The sides run down to row 940 whatever `y` is, so nothing
 * floats above the roofs in front.
 */
const dome = (x, y, r) =>
  `M${x - r} ${y} C${x - r * 1.2} ${y - r * 0.85} ${x - r * 0.3} ${y - r} ${x} ${y - r * 1.35} C${x + r * 0.3} ${y - r} ${x + r * 1.2} ${y - r * 0.85} ${x + r} ${y} V940 H${x - r}Z`;

const archway = (x, y, r) => `M${x - r} ${y + 3 * r} V${y} a${r} ${r} 0 0 1 ${2 * r} 0 V${y + 3 * r}Z`;

function mosque(pen, paint) {
  for (const part of [dome(500, 782, 33), dome(456, 802, 14), dome(544, 802, 14), box(436, 802, 128, 130)])
    pen.fill(part, paint);
  pen.line("M500 740 V728", paint, 1.6);
  for (let i = -2; i <= 2; i += 1) pen.fill(archway(500 + i * 11, 790, 2), "#ffd592c0");
}

function minaret(pen, x, top, paint) {
  for (const part of [
    dome(x, top + 12, 5),
    box(x - 6.5, top + 34, 13, 200),
    box(x - 9, top + 32, 18, 4),
    box(x - 10, top + 66, 20, 4),
  ])
    pen.fill(part, paint);
  pen.line(`M${x} ${top + 6} v-8`, paint, 1.2);
  pen.fill(archway(x, top + 20, 1.6), "#ffd592");
}

function palm(pen, x, y, size, paint) {
  pen.line(`M${x} ${y} q6 50 2 140`, paint, size * 0.11);
  for (let frond = 0; frond < 13; frond += 1) {
    // The 13 fronds turn from 0.55 radians below the horizontal on the right, over the top, to
    // about the same angle below it on the left.
    const angle = 0.55 - frond * 0.354;
    const [dx, dy] = [Math.cos(angle) * size, Math.sin(angle) * size];
    pen.stroke(
      [
        x,
        y,
        x + dx * 0.4,
        y + dy * 0.6 - 4,
        x + dx * 0.8,
        y + dy * 0.9 - 2,
        x + dx,
        y + dy * 0.8 + size * 0.3,
      ],
      size * 0.13,
      paint,
    );
  }
}

function houses(pen, row, paint, seed) {
  const chance = seeded(seed);
  // The loop moves on by each house's own width, 26 to 60 columns, so the last may reach past 660.
  // One extra column on each box closes the seam to the next house.
  for (let x = 70; x < 660;) {
    const [wide, top] = [26 + 34 * chance(), row + 26 * chance()];
    pen.fill(box(x, top, wide + 1, 140), paint);
    if (chance() < 0.4)
      pen.fill(chance() < 0.5 ? box(x + 5, top - 7, 11, 8) : dome(x + wide / 2, top + 1, 8), paint);
    for (let left = x + 7; left < x + wide - 5; left += 11)
      for (const down of [9, 24]) {
        // About three windows in ten are lit. The skipped ones still use up a random number, so
        // changing this share also changes the houses that follow.
        if (chance() > 0.3) continue;
        pen.glow(left, top + down + 2, 11, 11, "255 180 96", 0.3);
        pen.fill(archway(left, top + down, 1.9), `rgb(255 208 136 / ${0.5 + 0.5 * chance()})`);
      }
    x += wide;
  }
}

function nightSky(pen, chance) {
  for (let i = 0; i < 190; i += 1) {
    const [x, y, big] = [90 + 540 * chance(), 90 + 520 * chance(), chance() ** 5];
    // Stars fade towards the horizon: full strength down to row 460, then less, to about 0.06 at
    // row 610.
    pen.fill(
      oval(x, y, 0.6 + 1.2 * big),
      `rgb(236 240 255 / ${(0.35 + 0.65 * big) * Math.min(1, (620 - y) / 160)})`,
    );
  }
  pen.glow(566, 572, 130, 130, "150 180 220", 0.34);
  // The clip keeps the moon to a radius of 19. The smaller oval lies 10 units off its centre,
  // towards the upper left, and the crescent is what remains at the lower right.
  pen.within(oval(566, 572, 19), () => pen.fill(oval(566, 572, 30) + oval(558, 566, 17), "#fff3d2"));
}

export function drawTown(brush, isRaining) {
  const pen = penFor(brush);
  const chance = seeded(3);
  const sky = isRaining
    ? ["#25384e", "#37536a", "#4a6a7e", "#93a3a2"]
    : ["#111c3c", "#1d335c", "#35507c", "#b08c92"];
  pen.fill(
    box(0, 0, 720, 1280),
    pen.ramp(0, 90, 0, 850, [0, sky[0]], [0.5, sky[1]], [0.8, sky[2]], [1, sky[3]]),
  );
  if (!isRaining) nightSky(pen, chance);
  for (let i = 0; i < (isRaining ? 26 : 9); i += 1) {
    const [x, y, long] = [
      720 * chance() - 100,
      isRaining ? 130 + 600 * chance() : 340 + 420 * chance(),
      160 + 200 * chance(),
    ];
    pen.stroke(
      [x, y, x + long * 0.3, y - 8, x + long * 0.6, y + 6, x + long, y],
      isRaining ? 50 : 18,
      "#a9b8d41c",
      isRaining ? 14 : 5,
    );
  }
  const [far, middle, near] = isRaining
    ? ["#62798a", "#435b70", "#2d4257"]
    : ["#5d6088", "#373f68", "#212a4c"];
  // The rows go from far to near, each lower and darker than the last. They have seeds of their
  // own, so the town keeps its shape in rain and on a clear night, although the sky uses a
  // different count of random numbers.
  houses(pen, 800, far, 5);
  mosque(pen, middle);
  minaret(pen, 584, 722, middle);
  houses(pen, 826, middle, 9);
  palm(pen, 140, 790, 32, near);
  palm(pen, 176, 816, 23, near);
  palm(pen, 336, 822, 20, near);
  palm(pen, 612, 806, 26, near);
  houses(pen, 858, near, 14);
}
