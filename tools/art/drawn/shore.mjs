// The islet in the morning, lit from behind like the hills. Every thing on it knows the row at which it would
// meet the water, so the same drawing, turned over about those rows, is its reflection.
import { seeded } from "../strokes.mjs";
import { oval, penFor } from "./pen.mjs";

const MIDDLE = { x: 357, y: 930 };
/** How many rows the turf lies above the water. */
const BANK = 15;

/** A point of the turf; `reach` is 1 at its edge, which has bays and spits. */
function onTurf(angle, reach) {
  // The waves repeat 3, 7 and 13 times in a turn. Whole numbers make the edge meet itself after a
  // full circle; a fraction would leave a step at angle 0. Together they move the edge by at most
  // 0.105 of its reach.
  const edge =
    1 + 0.05 * Math.sin(angle * 3 + 0.6) + 0.035 * Math.sin(angle * 7 + 2) + 0.02 * Math.sin(angle * 13);
  return {
    x: MIDDLE.x + Math.cos(angle) * reach * edge * 222,
    y: MIDDLE.y + Math.sin(angle) * reach * edge * 47,
  };
}

/**
 * The 120 points are 3 degrees apart and `Z` closes the last gap. `lower` moves the whole outline
 * down without changing its size, which is how the bank gets its height.
 */
const coast = (reach, lower = 0) =>
  `M${Array.from({ length: 120 }, (_, i) => onTurf((i / 60) * Math.PI, reach))
    .map(({ x, y }) => [x, y + lower])
    .join(" ")}Z`;

/** From the hills' blue-green shade at 0 to the sun's cream at 1. */
function green(sun, alpha = 1) {
  const tones = [
    [38, 70, 66],
    [66, 106, 86],
    [112, 148, 102],
    [170, 188, 124],
    [236, 228, 176],
  ];
  // Callers may pass values outside 0 to 1, and these are clamped. The upper limit is 0.999
  // because a full 1 would give place 4, where only one tone is left and `to` would be undefined.
  // For example, 0.6 gives place 2.4: four tenths of the way from the third tone to the fourth.
  const place = Math.max(0, Math.min(0.999, sun)) * 4;
  const [from, to] = tones.slice(Math.floor(place));
  return `rgb(${from.map((value, i) => value + (to[i] - value) * (place % 1)).join(" ")} / ${alpha})`;
}

/**
 * The tip lies at column x + lean * high and row y - high, and callers rely on this to set flowers
 * and heads on a blade. The control points stay near the root's column, so a blade rises first and
 * bends near its top.
 */
const bladeOf = (x, y, high, lean, wide) =>
  `M${x - wide} ${y} q${lean * high * 0.15} ${-high * 0.75} ${lean * high + wide} ${-high}` +
  `Q${x + lean * high * 0.15 + wide} ${y - high * 0.65} ${x + wide} ${y}Z`;

function stone(pen, [x, y, wide, high], seed) {
  const chance = seeded(seed);
  const corners = Array.from({ length: 9 }, (_, i) => {
    // The random part is at most 0.6 of a ninth of the circle, so the corners stay in order round
    // the stone.
    const angle = ((i + 0.6 * chance()) / 9) * 2 * Math.PI;
    const [reach, up] = [0.86 + 0.24 * chance(), Math.sin(angle)];
    // Corners above the middle rise by up to 0.85 of the height and those below sink by only 0.3.
    // The lowest can lie 0.13 of the height under the water row, about 5 rows for a height of 36.
    return [x + Math.cos(angle) * wide * reach, y - high * 0.2 - up * high * (up > 0 ? 0.85 : 0.3) * reach];
  });
  const between = (a, b, share) => a.map((value, i) => value + (b[i] - value) * share);
  const sides = corners.map((corner, i) => {
    // Each corner is rounded by a curve from 35% along one side to 35% along the next, leaving the
    // middle 30% straight. `at(-1)` and the remainder by 9 join the last corner to the first.
    const [before, after] = [corners.at(i - 1), corners[(i + 1) % 9]];
    return `${between(corner, before, 0.35)} Q${corner} ${between(corner, after, 0.35)}`;
  });
  const outline = `M${sides.join("L")}Z`;
  pen.shape(outline, pen.ramp(0, y - high, 0, y, "#8b9c93", "#5c7671", "#3c5856"), () => {
    const top = corners.map(([cx, cy]) => [
      cx + (chance() - 0.5) * wide * 0.3,
      cy - high * (0.5 + 0.25 * chance()),
    ]);
    pen.fill(`M${top.join(" ")}Z`, pen.ramp(0, y - high, 0, y - high * 0.3, "#d5d1b9", "#98a99b"), 0.7);
    for (let i = 0; i < wide * 5; i += 1) {
      const spot = oval(
        x + (chance() * 2 - 1) * wide,
        y - chance() * high,
        0.6 + 3 * chance() ** 2,
        0.4 + chance(),
      );
      pen.fill(spot, chance() < 0.6 ? "#2c47451c" : "#f0ead024");
    }
    const moss = x + (chance() - 0.5) * wide * 1.4;
    for (let i = 0; i < wide * 7; i += 1) {
      // The sum of two random numbers gathers the moss round its middle, and the square keeps most
      // of it near the top.
      const [aside, down] = [chance() + chance() - 1, chance() ** 2];
      pen.fill(
        oval(moss + aside * wide * 0.7, y - high * (1 - 0.6 * down), 1.6, 1),
        green(0.72 - 0.5 * down, 0.4),
      );
    }
    pen.rim(outline, 0, 2.6, "#263f3fb0", 1);
  });
  // The offset changes sign at the islet's middle column, so stones to the left and right of it
  // catch the light on opposite sides.
  pen.rim(outline, x < MIDDLE.x ? 0.8 : -0.8, -1.2, "#fff1d2b0");
}

function tuft(pen, { x, y, high, sun, count, blooms }, seed) {
  const chance = seeded(seed);
  for (let i = 0; i < count; i += 1) {
    const aside = chance() - 0.5;
    // The same `aside` sets both root and lean, so outer blades lean outwards; the added 0.14 tips
    // the whole tuft a little to the right.
    const [root, tall, lean] = [x + aside * 11, high * (0.45 + 0.55 * chance()), aside * 1.5 + 0.14];
    const lit = sun + 0.2 * (chance() - 0.5);
    const paint = pen.ramp(0, y, 0, y - tall, green(lit - 0.17, 0.5), green(lit), green(lit + 0.24));
    pen.fill(bladeOf(root, y + 2 * chance(), tall, lean, 0.5 + 0.4 * chance()), paint);
    if (blooms && i % 3 === 0) pen.fill(oval(root + lean * tall, y - tall, 1.5, 1.1), "#fdf8e4");
  }
}

function rushes(pen, [x, y, high, count], seed) {
  const chance = seeded(seed);
  const size = high / 110;
  for (let i = 0; i < count; i += 1) {
    const aside = chance() - 0.5;
    // Stalks 3, 14, 25 and so on carry a head, which makes four in a bunch of 44. Bunches of 70 or
    // lower have none.
    const hasHead = i % 11 === 3 && high > 70;
    const tall = high * (hasHead ? 0.66 + 0.42 * chance() : 0.35 + 0.65 * chance());
    const [root, lean] = [
      x + aside * 34 * size,
      (aside * 0.7 + 0.25 * (chance() - 0.4)) * (hasHead ? 0.45 : 1),
    ];
    const sun = 0.04 + 0.32 * chance();
    const paint = pen.ramp(0, y, 0, y - tall, green(sun - 0.12), green(sun + 0.08), green(sun + 0.26));
    pen.fill(
      bladeOf(root, y + 3 * chance(), tall, lean, (hasHead ? 0.8 : 1 + chance()) * Math.max(0.8, size)),
      paint,
    );
    if (!hasHead) continue;
    // The head sits at 0.88 of the stalk's height but only 0.76 of its sideways lean, because the
    // blade bends most near its tip.
    pen.placed({ x: root + lean * tall * 0.76, y: y - tall * 0.88, degrees: lean * 80, scale: size }, () => {
      pen.line("M0 -7 V7", "#cfc4a0", 4.6);
      pen.line("M0.4 -6.4 V7", "#55584a", 4.2);
    });
  }
}

// Column, row at the water, half width and height.
const STONES = [
  [168, 912, 34, 36],
  [128, 934, 30, 27],
  [206, 897, 22, 20],
  [101, 946, 15, 10],
  [140, 968, 29, 25],
  [176, 980, 17, 13],
  [118, 972, 10, 6],
  [222, 995, 34, 25],
  [262, 1000, 16, 11],
  [196, 997, 9, 5],
  [322, 999, 19, 11],
  [347, 1001, 9, 6],
  [424, 994, 12, 8],
  [462, 996, 31, 22],
  [503, 991, 19, 15],
  [484, 1002, 9, 5],
  [562, 974, 35, 30],
  [592, 952, 22, 17],
  [596, 976, 12, 7],
  [626, 963, 9, 5],
  [548, 912, 25, 22],
  [66, 958, 8, 4],
];
// Column, row at the water, height and number of stalks.
const RUSHES = [
  [150, 904, 128, 44],
  [196, 892, 78, 26],
  [108, 926, 72, 20],
  [578, 924, 104, 36],
  [528, 898, 58, 18],
  [612, 942, 46, 12],
];

/** All that stands, from back to front, each with its row at the water. */
function standing(pen) {
  // The islet and its reflection each call this, and they match only because every seed is fixed.
  // Each `draw` starts its own sequence when it runs, so the order of painting doesn't change a
  // shape.
  const chance = seeded(12);
  // Grass is sorted by its row on the turf, but stones and rushes are listed by their row at the
  // water. Taking off `BANK` brings both to one scale: a stone at 912 sorts as 897.
  const things = [
    ...STONES.map((one, i) => ({ row: one[1], order: one[1] - BANK, draw: () => stone(pen, one, i + 3) })),
    ...RUSHES.map((one, i) => ({ row: one[1], order: one[1] - BANK, draw: () => rushes(pen, one, i + 40) })),
  ];
  for (let i = 0; i < 2600; i += 1) {
    // The square root spreads the tufts evenly over the area; without it they would crowd the
    // middle. Every sixth goes to the edge instead, between 0.95 and 1.03.
    const reach = i % 6 === 0 ? 0.95 + 0.08 * chance() : Math.sqrt(chance());
    const { x, y } = onTurf(chance() * 2 * Math.PI, reach);
    const patch =
      0.5 +
      0.25 * Math.sin(x * 0.045 + y * 0.11) +
      0.25 * Math.sin(y * 0.23 - x * 0.021 + 2 * Math.sin(x * 0.03));
    // Short where the companion and the week's flowers stand.
    const wild = Math.max(0, reach - 0.72) / 0.28;
    const isFront = y > MIDDLE.y;
    // `wild` is 0 up to a reach of 0.72 and 1 at the edge. There the grass grows to 24 at the
    // front but 40 at the back, where it hides nothing. The high powers make tall tufts rare.
    const high =
      5 + 3 * patch + wild * (isFront ? 7 * patch + 9 * chance() ** 5 : 12 * patch + 20 * chance() ** 4);
    const sun =
      0.27 +
      0.25 * patch +
      0.25 * Math.exp(-(((x - 365) / 130) ** 2)) -
      (y - MIDDLE.y) * 0.0028 -
      wild * (isFront ? 0.15 : 0.08);
    const grass = {
      x,
      y: y + (isFront ? wild * 7 * chance() : 0),
      high,
      sun,
      count: 7,
      blooms: wild > 0.2 && chance() < 0.03,
    };
    things.push({ row: y + BANK, order: y, draw: () => tuft(pen, grass, i) });
  }
  return things.sort((a, b) => a.order - b.order);
}

export function drawIslet(brush) {
  const pen = penFor(brush);
  pen.fill(coast(1.01, BANK - 1), "#33504b", 0.8);
  pen.fill(coast(1.01, BANK * 0.45), green(0.13), 1);
  pen.fill(coast(0.98), pen.round(365, 900, 250, green(0.56), green(0.38), green(0.2)), 2);
  for (const { draw } of standing(pen)) draw();
}

/**
 * Each thing is flipped about its own row: row r maps to 2.3 * r - 1.3 * r = r, and a point 10
 * rows above it lands 13 below. The last coast, painted over them, covers whatever falls within
 * its outline.
 */
export function drawReflection(brush) {
  const pen = penFor(brush);
  pen.fill(coast(1.02, 2.5 * BANK), green(0.16, 0.85), 4);
  // Ripples draw a reflection out.
  for (const { row, draw } of standing(pen)) pen.placed({ y: 2.3 * row, scaleY: -1.3 }, draw);
  pen.fill(coast(1.01, BANK * 1.5), "#27423f", 2);
}

// Column, row and half width.
const PADS = [
  [104, 1112, 27],
  [152, 1132, 20],
  [84, 1150, 33],
  [140, 1178, 25],
  [190, 1104, 12],
  [44, 1108, 18],
  [606, 1062, 21],
  [648, 1080, 26],
  [574, 1086, 14],
  [676, 1050, 15],
  [620, 1108, 17],
];

/** Lily pads, which lead the eye from the viewer's feet to the islet. */
export function drawLilies(brush) {
  const pen = penFor(brush);
  const chance = seeded(4);
  for (const [x, y, wide] of PADS) {
    const notch = chance() * 2 * Math.PI;
    const edge = (angle) => [Math.cos(notch + angle) * wide, Math.sin(notch + angle) * wide];
    // The long arc runs from 0.17 round to -0.17 radians and leaves the notch open. The veins,
    // from 0.7 to 5.6, all miss it.
    const pad = `M0 0 L${edge(0.17)} A${wide} ${wide} 0 1 1 ${edge(-0.17)}Z`;
    const sun = 0.24 + 0.14 * chance();
    pen.placed({ x, y: y + 1.8, scaleY: 0.36 }, () => pen.fill(pad, "#23424490", 1));
    pen.placed({ x, y, scaleY: 0.36 }, () => {
      pen.fill(pad, pen.ramp(0, -wide, 0, wide, green(sun + 0.24), green(sun)));
      for (let vein = 1; vein < 9; vein += 1) pen.line(`M0 0 L${edge(vein * 0.7)}`, green(0.8, 0.16), 1);
      pen.rim(pad, 0, -2.4, green(0.95, 0.6));
    });
  }
  for (const [x, y, scale] of [
    [122, 1140, 1],
    [626, 1072, 0.75],
  ]) {
    pen.fill(oval(x, y + 7 * scale, 14 * scale, 5 * scale), "#f6e6dc50", 2);
    // The list's order is the order of overlap: later petals lie over earlier ones.
    for (const degrees of [-14, 14, -42, 42, 0, -74, 74, -28, 28])
      pen.placed({ x, y, scale, degrees }, () =>
        pen.stroke(
          [0, 2, 0, -4, 0, -12, 0, -19],
          7.5,
          pen.ramp(0, 0, 0, -19, "#d9b3ac", "#f8e9df", "#fffaf0"),
        ),
      );
  }
}
