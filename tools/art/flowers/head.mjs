// The head of a flower at a moment of its opening: 0 is the green bud, 1 the open flower.
import { HEART_CENTRE, letter } from "../../../src/garden/art/bloomParts.ts";
import { flowerColors } from "../../../src/garden/art/flowerPalette.ts";
import { BUD } from "../../../src/garden/art/flowerParts.ts";
import { petal } from "../../../src/garden/art/petal.ts";
import { speciesBlooms } from "../../../src/garden/art/speciesBlooms.ts";
import { speciesTint } from "../../../src/garden/model/flowerSpecies.ts";
import { between, disc, mix } from "./brush.mjs";
import { characters } from "./characters.mjs";
import { GOLD, GREEN } from "./greenery.mjs";
import { blend, blendShades, shadesOf, veil } from "./shades.mjs";

const HEART = [HEART_CENTRE.x, HEART_CENTRE.y];
/** A painted cup weighs more than a drawn one, and would hide the species. */
const CUP_SCALE = 0.9;
const NECK = [50, 45];
const BUD_SHADES = { ...shadesOf(flowerColors.bud), line: "#557044" };
const PEARL = { edge: "#FFFFFF", body: "#F6F0F6", deep: "#C4B8E0", line: "#7C739F" };
const SHEEN = ["#F9B9D5", "#FFE9EE", "#FFFBF2", "#B5DDFA", "#E2C6F7"];

/** The closed bud, point for point like the cup: it parts at its tip and sinks into the cup's shape. */
const CLOSED_CUP = [
  50, 13, 37, 26, 38, 43, 50, 45, 62, 43, 63, 26, 50, 13, 50, 13, 50, 13, 50, 13, 48, 20, 48, 26, 50, 34, 48,
  26, 48, 20, 50, 13, 50, 13, 50, 13, 50, 13,
];

/** `fit` shrinks the open head about its foot. */
export function paintHead(brush, { species, color }, time = 1, fit = 1) {
  const bloom = speciesBlooms[species];
  const isPearl = color === "pearl";
  const own = characters[species];
  // On a pearl flower the species' own colours are only a breath.
  const paled = (colour) => colour && (isPearl ? blend(colour, "#DDD0F2", 0.62) : colour);
  const character = { ...own, throat: paled(own.throat), rib: paled(own.rib), lip: paled(own.lip) };
  const vivid = (own.vivid ?? 1) * (brush.bold ? 1.15 : 1);
  const shades = isPearl ? PEARL : shadesOf(speciesTint(species, color), { ...own, vivid });
  const flower = { brush, species, bloom, character, shades, isPearl, time };

  brush.about([50, 50], { scale: mix(1, fit, between(time, 0.2, 0.7)) }, () => {
    if (time > 0.2) {
      if (character.foliage) paintFoliage(flower);
      paintHollow(flower);
      paintPetals(flower);
      paintSheets(flower);
      if (!brush.bold) paintFineMarks(flower, bloom.marks?.flat());
      paintEye(flower);
    }
    paintCup(flower);
    if (character.lip) paintLip(flower, bloom.marks[0][0].part);
    paintHeart(flower);
    if (!brush.bold) paintFineMarks(flower, bloom.over);
  });
  paintCalyx(flower);
}

function paintPetals(flower) {
  const { brush, bloom, character, time } = flower;
  const rings = character.double
    ? [ringBehind(bloom.petals[0], character.double), ...bloom.petals]
    : bloom.petals;
  rings.forEach((ring, index) => {
    const delay = (0.14 * index) / Math.max(1, rings.length - 1);
    const growth = between(time, 0.18 + delay, 0.72 + delay);
    const spread = between(time, 0.26 + delay, 0.86 + delay);
    const petals = ring.map(({ centre, size: [inner, length, width], angle, ...rest }) => ({
      ...rest,
      centre: [50, mix(NECK[1] - 2, centre[1], growth)],
      size: [
        inner * spread,
        mix(22, length, growth),
        mix(Math.min(width, 3.5), width * (character.plump ?? 1), growth),
      ],
      angle: -90 + fromUpright(angle) * spread,
    }));
    const isFan = ring.length > 1 && ring.every(({ angle }) => angle < 0 && angle > -180);
    if (character.whorl) return paintWhorl(flower, petals);
    // The middle of a fan stands behind its sides; in a circle every other petal lies on top.
    const rank = (each, at) => (isFan ? Math.abs(each.angle + 90) : at % 2);
    const ranked = petals.map((each, at) => [rank(each, at), each]).sort((a, b) => a[0] - b[0]);
    for (const [, each] of ranked) brush.within(() => paintPetal(flower, each));
  });
}

/** A petal in each gap of the ring. */
function ringBehind(ring, stretch) {
  const step = ring[1].angle - ring[0].angle;
  const gaps = step * ring.length > 359 ? ring : ring.slice(0, -1);
  return gaps.map(({ size: [inner, length, width], angle, ...rest }) => ({
    ...rest,
    size: [inner, length * stretch, width],
    angle: angle + step / 2,
    fill: "behind",
  }));
}

/** The far side of the cup, so that nothing shines through between the petals' feet. */
function paintHollow({ brush, character, shades, time }) {
  const scale = between(time, 0.3, 0.9);
  const fill = brush.radial([50, 26], 14, [
    [0.3, character.throat ?? shades.deep],
    [1, shades.deep],
  ]);
  brush.about([50, 42], { scale }, () =>
    brush.body(new Path2D("M33.5 31 Q50 18 66.5 31 Q62 45 50 45 Q38 45 33.5 31 Z"), fill, shades),
  );
}

function fromUpright(angle) {
  return ((angle + 90 + 540) % 360) - 180;
}

/** The first petal is painted once more, where the last one has covered it. */
function paintWhorl(flower, petals) {
  const { brush } = flower;
  for (const each of petals) paintPetal(flower, each);
  if (flower.time < 0.6) return;
  const [{ centre, angle }] = petals;
  const half = new Path2D();
  half.moveTo(...centre);
  half.arc(...centre, 60, ((angle - 90) * Math.PI) / 180, (angle * Math.PI) / 180);
  brush.within(() => {
    brush.context.clip(half);
    paintPetal(flower, petals[0]);
  });
}

function paintPetal(flower, { centre, size, shape, angle, fill, line }) {
  const { brush, character } = flower;
  const [inner, length, width] = size;
  const [cos, sin] = [Math.cos((angle * Math.PI) / 180), Math.sin((angle * Math.PI) / 180)];
  const at = (along, across = 0) => [
    centre[0] + (inner + along * length) * cos - across * width * sin,
    centre[1] + (inner + along * length) * sin + across * width * cos,
  ];
  if (fill === "petalLine") {
    const stops = [
      [0, "#4A2670"],
      [0.3, "#5E318C"],
      [0.45, "#FFFFFF"],
      [0.62, "#6F5BD0"],
      [1, "#5546B8"],
    ];
    return brush.stroke(`M${at(0)} L${at(0.95)}`, brush.linear(at(0), at(1), stops), brush.bold ? 1.7 : 1.15);
  }
  if (character.curls) return paintQuill(flower, at, fill, Math.sign(cos) || 1);
  const outline = new Path2D(shape === "frill" ? ruffle(at) : petal(...centre, angle, ...size, shape));
  paintBlade(flower, outline, at, { fill, line, relief: Math.min(1, width / 7) });
}

/** A spider mum's petal bends upward at its tip; a shorter one stands before it. */
function paintQuill(flower, at, fill, side) {
  for (const [length, shift] of fill === "behind"
    ? [[1, 0]]
    : [
        [0.95, 0],
        [0.55, 0.9],
      ]) {
    const bent = (along, across = 0) =>
      at(along * length, across + side * (along * (shift + 1.4) - 2.6 * along ** 4));
    const outline = `M${bent(0, -0.5)} C${bent(0.55, -0.7)} ${bent(0.9, -1.2)} ${bent(1)} C${bent(0.96, 1.3)} ${bent(0.55, 0.7)} ${bent(0, 0.5)} Z`;
    paintBlade(flower, new Path2D(outline), bent, { fill, line: 0.65, relief: 0.25 });
  }
}

/** The frill's three teeth, rounded like silk. */
function ruffle(at) {
  return (
    `M${at(0)} C${at(0.3, -1.05)} ${at(0.62, -1.15)} ${at(0.82, -1.02)} Q${at(1.04, -0.88)} ${at(0.94, -0.36)} ` +
    `C${at(1.08, -0.26)} ${at(1.08, 0.26)} ${at(0.94, 0.36)} Q${at(1.04, 0.88)} ${at(0.82, 1.02)} ` +
    `C${at(0.62, 1.15)} ${at(0.3, 1.05)} ${at(0)} Z`
  );
}

/** Any petal. `at` gives its points: along it from foot to tip, and across it from -1 to 1. */
function paintBlade(
  flower,
  outline,
  at,
  { fill, line = 1, relief = 1, veins = flower.character.veins ?? 5 },
) {
  const { brush, character, shades, isPearl } = flower;
  const { throat, reach, rib, blush } = character;
  const [foot, tip] = [at(0), at(1)];
  const length = Math.hypot(tip[0] - foot[0], tip[1] - foot[1]);
  const body =
    { petalBack: blend(shades.body, shades.edge, 0.3), behind: blend(shades.body, shades.deep, 0.5) }[fill] ??
    shades.body;
  const stops = blush
    ? [
        [0.2, shades.edge],
        [0.62, body],
        [1, shades.deep],
      ]
    : [
        [0.12, shades.deep],
        [0.6, body],
        [1, shades.edge],
      ];
  brush.body(outline, brush.radial(foot, length, stops), shades, {
    line,
    relief,
    inside() {
      if (isPearl) paintSheen(brush, outline, at(0.3, -1), at(0.9, 1));
      if (throat) {
        const wash = [
          [0.5, throat],
          [1, veil(throat, 0)],
        ];
        brush.fill(outline, brush.radial(foot, length * reach, wash));
      }
      if (rib) {
        const stripe = new Path2D(`M${foot} Q${at(0.45, -0.42)} ${at(0.88)} Q${at(0.45, 0.42)} ${foot}`);
        brush.fill(
          stripe,
          brush.linear(foot, tip, [
            [0.35, veil(rib, 0.9)],
            [0.95, veil(rib, 0.1)],
          ]),
        );
      }
      if (brush.bold) return;
      const ink = brush.linear(foot, tip, [
        [0.15, veil(shades.line, 0.34)],
        [0.92, veil(shades.line, 0)],
      ]);
      for (let vein = 0; vein < veins; vein += 1) {
        const across = veins === 1 ? 0 : (vein / (veins - 1) - 0.5) * (veins > 3 ? 1.25 : 0.8);
        brush.stroke(
          `M${foot} Q${at(0.4, across * 1.1)} ${at(0.93 - 0.2 * across ** 2, across * 0.8)}`,
          ink,
          0.36,
        );
      }
    },
  });
}

function paintSheen(brush, shape, from, to) {
  const stops = SHEEN.map((colour, index) => [index / (SHEEN.length - 1), veil(colour, 0.72)]);
  brush.fill(shape, brush.linear(from, to, stops));
}

/** At the size of a portrait the table's bell is a box, and its spathe lacks a calla's tip. */
const SOFTER_SHEETS = {
  bellflower:
    "M50 48 C33 46 30 34 29 24 Q28 15 22 10 Q31 9 35 14 Q35 8 37 4 Q42 7 44 11 Q46 5 50 2 Q54 5 56 11 Q58 7 63 4 Q65 8 65 14 Q69 9 78 10 Q72 15 71 24 C70 34 67 46 50 48 Z",
  calla: "M50 46 C31 42 25 22 37 10 C44 3 54 5 63 -1 C63 8 75 20 64 38 C60 44 54 47 50 46 Z",
};

/** The skin between a morning glory's three ribs. */
function paintTrumpet(flower) {
  const skin = new Path2D("M50 46 L20 22 C20 8 36 2 50 8 C64 2 80 8 80 22 Z");
  const at = (along, across = 0) => [50 + across * 46, 44 - along * 40];
  paintBlade({ ...flower, character: { ...flower.character, rib: null } }, skin, at, {
    fill: "behind",
    veins: 9,
  });
}

/** Petals that the table gives as fixed paths. They rise out of the bud and widen. */
function paintSheets(flower) {
  const { brush, bloom, species, character, time } = flower;
  const sheets = (bloom.marks ?? [])
    .flat()
    .filter(({ isFine }) => !isFine)
    .map(({ part }) => part);
  if (species === "lavender") return paintSpikes(flower, sheets);
  if (character.lip) return;
  const stretch = {
    scaleX: mix(0.2, 1, between(time, 0.24, 0.9)),
    scaleY: mix(0.62, 1, between(time, 0.18, 0.7)),
  };
  brush.about(NECK, stretch, () => {
    if (species === "morning_glory") paintTrumpet(flower);
    sheets.forEach(({ d: given, fill }, index) => {
      const d = (fill && SOFTER_SHEETS[species]) || given;
      if (!fill) {
        brush.stroke(d, GOLD.line, 3.6 + brush.outline * 1.5);
        return brush.stroke(
          d,
          brush.linear(
            [50, 10],
            [50, 30],
            [
              [0, GOLD.edge],
              [0.5, GOLD.body],
            ],
          ),
          3.6,
        );
      }
      const [dx, dy] =
        species === "morning_glory"
          ? [
              [0, -38],
              [-31, -24],
              [31, -24],
            ][index]
          : [0, -41];
      const wide = { morning_glory: 0.24, bellflower: 0.8, calla: 0.42 }[species];
      const at = (along, across = 0) => [
        50 + dx * along - dy * across * wide,
        44 + dy * along + dx * across * wide,
      ];
      paintBlade(flower, new Path2D(d), at, { fill, veins: species === "morning_glory" ? 3 : 7 });
      if (species === "calla") paintCallaFold(flower);
    });
  });
}

/** The edge of the spathe, rolled over. */
function paintCallaFold({ brush, shades }) {
  const fold = new Path2D("M63 -1 C63 8 75 20 64 38 C60 44 54 47 50 46 C70 26 60 12 63 -1 Z");
  brush.body(fold, shades.edge, shades, { relief: 0.4, line: 0.8 });
}

function paintLip({ brush, character, time }, { d }) {
  const shades = { deep: blend(character.lip, "#6A1F55", 0.3), line: blend(character.lip, "#401536", 0.6) };
  brush.within(() => {
    // Hung over the cup's rim, where it is seen.
    brush.context.translate(0, -9);
    brush.about([50, 46], { scaleX: 0.6 * between(time, 0.65, 1), scaleY: 1.1 }, () =>
      brush.body(
        new Path2D(d.replace("Z", "Q50 37 33 46 Z")),
        brush.radial([50, 41], 15, [
          [0, "#FFE9A0"],
          [0.45, character.lip],
          [1, blend(character.lip, "white", 0.45)],
        ]),
        shades,
        { relief: 0.5 },
      ),
    );
  });
}

/** Each bead of the table is a floret; two smaller spikes lean out beside the first. */
function paintSpikes(flower, beads) {
  const { brush, time } = flower;
  const spread = between(time, 0.3, 0.9);
  function paintSpike() {
    brush.stroke("M50 44 V8", GREEN.deep, 1.3);
    const floret = (x, y, angle, size) =>
      paintPetal(flower, {
        centre: [x, y],
        size: [0, size * 2.9, size * 1.05],
        shape: "round",
        angle,
        fill: "petalSide",
        line: 0.75,
      });
    floret(50, 10, -90, 2.8);
    for (const { cx, cy, r } of beads) {
      floret(50, cy + 3, -90 + (cx - 50) * mix(3, 9.5, spread), r);
      if (cx > 50) floret(50, cy + 5.5, -90, r * 0.72);
    }
  }
  const growth = between(time, 0.18, 0.75);
  for (const [turn, scale] of [
    [-27, 0.92],
    [27, 0.92],
    [0, 1],
  ]) {
    brush.about(NECK, { turn: turn * spread, scale: scale * mix(0.6, 1, growth) }, paintSpike);
  }
}

/** The glossy leaves between the petals of an orange blossom. */
function paintFoliage({ brush, time }) {
  const growth = between(time, 0.5, 1);
  if (growth === 0) return;
  for (const angle of [-126, -54, 18, 162]) {
    const leaf = new Path2D(petal(50, 26, angle, 4, 23 * growth, 6.5 * growth, "pointed"));
    brush.body(
      leaf,
      brush.radial(HEART, 28, [
        [0.4, GREEN.deep],
        [1, GREEN.body],
      ]),
      GREEN,
      { relief: 0.6 },
    );
  }
}

function paintFineMarks({ brush, shades, time, species }, marks = []) {
  const shown = between(time, 0.8, 1);
  for (const { part } of marks.filter(({ isFine }) => isFine)) {
    const isOfHeart = (part.fill ?? part.stroke) === "heartLine";
    const colour = species === "anemone" ? "#3B2F55" : isOfHeart ? GOLD.line : shades.line;
    const ink = veil(colour, (part.opacity ?? 0.8) * shown);
    if (part.kind === "circle") {
      brush.within(() => {
        brush.context.globalCompositeOperation = "source-atop";
        brush.fill(disc(part.cx, part.cy, part.r * 0.75), ink);
      });
    } else brush.stroke(part.d, ink, part.width * 0.95);
  }
  if (species !== "lily" || marks.length === 0) return;
  for (const [x, y] of [
    [44, 8],
    [50, 6],
    [56, 8],
  ])
    brush.stroke(`M${x - 1.1} ${y + 0.3} l2.2 -0.6`, veil("#C9692B", shown), 1.5);
}

/** What stands round the heart: stamens, a narcissus's crown, a sunflower's disc. */
function paintEye({ brush, character, time }) {
  const { stamens, crown, disc: seeds } = character;
  const round = (count, radius, turn = 0) =>
    Array.from({ length: count }, (_, index) => {
      const angle = (2 * Math.PI * (index + turn)) / count;
      return [HEART[0] + radius * Math.cos(angle), HEART[1] + radius * Math.sin(angle)];
    });
  brush.about([50, 30], { scale: between(time, 0.6, 0.98) }, () => {
    if (stamens && !brush.bold) {
      for (const tip of round(stamens.count, stamens.reach)) {
        brush.stroke(`M${HEART} L${tip}`, veil(stamens.colour, 0.7), 0.4);
        brush.fill(disc(...tip, 13 / stamens.count), stamens.colour);
      }
    }
    if (crown) {
      const [dips, crests] = [round(12, 9.6), round(12, 12.4, 0.5)];
      const edge = crests.map((crest, index) => `Q${crest} ${dips[(index + 1) % 12]}`);
      const fill = brush.radial(HEART, 11, [
        [0.55, "#D9661F"],
        [1, crown],
      ]);
      brush.body(new Path2D(`M${dips[0]} ${edge.join(" ")} Z`), fill, GOLD, { relief: 0.3, line: 0.8 });
    }
    if (seeds) {
      brush.body(disc(50, 24.6, 13), seeds, { deep: "#3E2412", line: "#3E2412" }, { relief: 0.15 });
      if (!brush.bold) for (const [x, y] of round(24, 11)) brush.fill(disc(x, y + 0.6, 0.6), "#C9923F");
    }
  });
}

function paintCup({ brush, bloom, shades: own, isPearl, time }) {
  const open = letter(1, false, { cup: (bloom.cup ?? 1) * CUP_SCALE })[0]
    .d.match(/[\d.]+/g)
    .map(Number);
  const parted = between(time, 0.16, 0.92);
  const swell = 1 + 0.14 * between(time, 0, 0.25) * (1 - parted);
  const [x, y, ...curves] = open.map((value, at) => {
    const closed = at % 2 === 0 ? 50 + (CLOSED_CUP[at] - 50) * swell : CLOSED_CUP[at];
    return mix(closed, value, parted);
  });
  const shape = new Path2D(`M${x} ${y} C${curves.join(" ")} Z`);
  const tinted = between(time, -0.04, 0.22) * Math.sign(time);
  const shades = blendShades(BUD_SHADES, own, tinted);
  // The colour comes down from the tip.
  const foot = blend(BUD_SHADES.deep, own.deep, between(time, 0.08, 0.4));
  const stops = [
    [0.05, foot],
    [0.5, shades.body],
    [0.9, shades.edge],
  ];
  brush.body(shape, brush.radial([51, 52], mix(42, 27, parted), stops), shades, {
    shadow: 0.6,
    inside() {
      brush.within(() => {
        brush.context.globalAlpha = tinted;
        if (isPearl) paintSheen(brush, shape, [30, 30], [70, 46]);
      });
      if (brush.bold) return;
      brush.stroke(
        "M51 44 Q47 38 50 33",
        veil(shades.line, 1 - between(time, 0.2, 0.45)),
        brush.outline * 0.8,
      );
      // Veined, so that it reads as a petal and not as a bowl.
      const ink = brush.radial([50, 50], 27, [
        [0.1, veil(shades.line, 0.36 * parted)],
        [1, veil(shades.line, 0)],
      ]);
      for (const side of [-4, -3, -2, -1, 0, 1, 2, 3, 4]) {
        brush.stroke(
          `M50 50 Q${50 + side * 4.2} ${45 + Math.abs(side) * 0.2} ${50 + side * 4.9} 28`,
          ink,
          0.36,
        );
      }
    },
  });
}

function paintHeart({ brush, bloom, time }) {
  const radius = (bloom.heart ?? 7) * between(time, 0.56, 0.96);
  if (radius < 0.8) return;
  const [x, y] = [HEART[0], mix(31, HEART[1], between(time, 0.56, 0.96))];
  const stops = [
    [0, GOLD.edge],
    [0.5, GOLD.body],
    [1, GOLD.deep],
  ];
  brush.body(
    disc(x, y, radius),
    brush.radial([x - radius * 0.35, y - radius * 0.4], radius * 1.6, stops),
    GOLD,
    {
      line: 0.9,
      relief: 0.5,
      inside() {
        if (brush.bold) return;
        // Pollen, in the spiral of a real flower's heart.
        for (let grain = 1; grain < 46; grain += 1) {
          const [far, angle] = [radius * Math.sqrt(grain / 50), grain * 2.39996];
          brush.fill(
            disc(x + far * Math.cos(angle), y + far * Math.sin(angle), radius * 0.055),
            veil(GOLD.deep, 0.55),
          );
        }
        brush.fill(disc(x - 0.36 * radius, y - 0.4 * radius, 0.2 * radius), veil("white", 0.8));
      },
    },
  );
}

/** The sepals fold back and are left small under the cup. */
function paintCalyx({ brush, time }) {
  const folded = between(time, 0.15, 0.85);
  BUD.calyx.split(/(?=M)/).forEach((sepal, index) => {
    brush.within(() => {
      brush.context.translate(0, 5.6 * folded);
      brush.about(NECK, { turn: (index === 0 ? -34 : 34) * folded, scale: mix(1, 0.55, folded) }, () => {
        const fill = brush.linear(
          NECK,
          [50, 33],
          [
            [0, GREEN.deep],
            [1, GREEN.body],
          ],
        );
        brush.body(new Path2D(sepal), fill, GREEN, { relief: 0.4, line: mix(1, 1.5, folded) });
      });
    });
  });
}
