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
/** A painted cup and heart weigh more than drawn ones, and would hide the species. */
const CUP_SCALE = 0.84;
/**
 * Applies to the table's heart radius, or to 7 where the table gives none: 7 * 0.8 makes 5.6. A
 * `heart` in the character replaces the product and is not scaled.
 */
const HEART_SCALE = 0.8;
/** In a flower that opens all round, the cup lies close under the heart and leaves the lower petals free. */
const NESTLED_CUP = { scale: 0.56, foot: 38.6 };
/**
 * The point where head and stem meet, and the pivot for sheets, spikes and sepals. Petals start 2
 * above it, at y 43, while the flower is still shut.
 */
const NECK = [50, 45];
/**
 * The starting colours of the cup, which `paintCup` blends towards the flower's own. The line
 * colour is set after the spread so that it wins over the derived one.
 */
const BUD_SHADES = { ...shadesOf(flowerColors.bud), line: "#557044" };
/**
 * Stands in for the derived shades of a pearl flower, so the character's `vivid` and `lift` have
 * no effect there.
 */
const PEARL = { edge: "#FFFFFF", body: "#F6F0F6", deep: "#C4B8E0", line: "#7C739F" };
const SHEEN = ["#F9B9D5", "#FFE9EE", "#FFFBF2", "#B5DDFA", "#E2C6F7"];

/** The closed bud, point for point like the cup: it parts at its tip and sinks into the cup's shape. */
const CLOSED_CUP = [
  50, 13, 37, 26, 38, 43, 50, 45, 62, 43, 63, 26, 50, 13, 50, 13, 50, 13, 50, 13, 48, 20, 48, 26, 50, 34, 48,
  26, 48, 20, 50, 13, 50, 13, 50, 13, 50, 13,
];

/** `fit` shrinks the open head about its foot. */
export function paintHead(brush, { species, color }, time = 1, fit = 1) {
  // The species must be a key of both this table and `characters`, because fields of both entries
  // are read straight away.
  const bloom = speciesBlooms[species];
  const isPearl = color === "pearl";
  const own = characters[species];
  // On a pearl flower the species' own colours are only a breath.
  const paled = (colour) => colour && (isPearl ? blend(colour, "#DDD0F2", 0.62) : colour);
  // `paled` hands a missing colour back as it is, so a species without a throat, rib or lip still
  // fails the later truth tests. Crown, disc and stamens are not paled and keep their full colour
  // on a pearl flower.
  const character = { ...own, throat: paled(own.throat), rib: paled(own.rib), lip: paled(own.lip) };
  // A bold brush deepens the colour further: a tulip's 1.5 becomes 1.725.
  const vivid = (own.vivid ?? 1) * (brush.bold ? 1.15 : 1);
  const shades = isPearl ? PEARL : shadesOf(speciesTint(species, color), { ...own, vivid });
  // One full circle among the rings is enough to make the flower round. The answer decides the
  // cup's size and height, the form of the hollow and whether the sepals vanish, so these agree
  // with each other.
  const isRound = character.round ?? bloom.petals.some(isCircle);
  const flower = { brush, species, bloom, character, shades, isPearl, isRound, time };

  // The shrinking sets in between times 0.2 and 0.7, so the bud has its full size whatever `fit`
  // is. The pivot is the foot of the head, which therefore stays on the stem.
  brush.about([50, 50], { scale: mix(1, fit, between(time, 0.2, 0.7)) }, () => {
    // Up to this moment the cup alone stands for the flower. The order below runs from back to
    // front: leaves and hollow lie under the petals, and fine marks and stamens lie on them.
    if (time > 0.2) {
      if (character.foliage) paintFoliage(flower);
      paintHollow(flower);
      paintPetals(flower);
      paintSheets(flower);
      if (!brush.bold) paintFineMarks(flower, bloom.marks?.flat());
      paintEye(flower);
    }
    // Painted at every moment, since at time 0 it is the bud itself. It comes after the petals to
    // cover their feet, and before lip, column and heart, which stand in front of it.
    paintCup(flower);
    if (character.lip) paintLip(flower, bloom.marks[0][0].part);
    if (character.column) paintColumn(flower);
    paintHeart(flower);
    if (!brush.bold) paintFineMarks(flower, bloom.over);
  });
  // Outside the scaled block, so `fit` leaves the sepals at their own size.
  paintCalyx(flower);
}

/**
 * Builds the rings from back to front, works out where each petal is at this moment, then hands
 * the ring to `paintWhorl` or paints its petals one by one in an order of its own.
 */
function paintPetals(flower) {
  const { brush, bloom, character, time } = flower;
  const rings = [
    ...(character.double ? [ringBetween(bloom.petals[0], character.double, "behind")] : []),
    ...bloom.petals,
    ...(character.inner ?? []).map((stretch, index) =>
      ringBetween(bloom.petals.at(-1), stretch, "petalSide", 0.5 + 0.3 * index),
    ),
  ];
  // Later rings open later, by at most 0.14 in all: three rings wait 0, 0.07 and 0.14. The last
  // one then finishes spreading at 0.86 + 0.14 = 1, just as the flower is open. The `Math.max`
  // avoids dividing zero by zero when there is a single ring.
  rings.forEach((ring, index) => {
    const delay = (0.14 * index) / Math.max(1, rings.length - 1);
    const growth = between(time, 0.18 + delay, 0.72 + delay);
    const spread = between(time, 0.26 + delay, 0.86 + delay);
    // A petal begins as a narrow upright blade inside the bud and moves towards its place in the
    // table. One of length 12 starts at 16.8, and one of length 20 starts at 22, where the cap
    // holds. `plump` widens the grown petal and leaves the starting width alone.
    const petals = ring.map(({ centre, size: [inner, length, width], angle, ...rest }) => ({
      ...rest,
      ...(character.shape && { shape: character.shape }),
      centre: [50, mix(NECK[1] - 2, centre[1], growth)],
      size: [
        inner * spread,
        mix(Math.min(22, length * 1.4), length, growth),
        mix(Math.min(width, 3.5), width * (character.plump ?? 1), growth),
      ],
      angle: -90 + fromUpright(angle) * spread,
    }));
    // Judged by the table's angles and not by the current ones, which all stand near -90 early on.
    // A fan lies wholly above the horizontal, strictly between -180 and 0.
    const isFan = ring.length > 1 && ring.every(({ angle }) => angle < 0 && angle > -180);
    // A whorl depends on the ring's own sequence, so it must leave before the sorting. The return
    // ends this ring and not the whole loop.
    if (character.whorl) return paintWhorl(flower, petals);
    // The middle of a fan stands behind its sides; in a circle every other petal lies on top.
    const rank = (each, at) => (isFan ? Math.abs(each.angle + 90) : at % 2);
    // Low ranks are painted first and so lie behind. In a fan at -150, -90 and -30 the ranks are
    // 60, 0 and 60, which puts the middle petal at the back. Equal ranks keep the ring's order, as
    // the sort is stable.
    const ranked = petals.map((each, at) => [rank(each, at), each]).sort((a, b) => a[0] - b[0]);
    for (const [, each] of ranked) brush.within(() => paintPetal(flower, each));
  });
}

/**
 * Takes the step between the first two petals for the whole ring, so the ring must be evenly
 * spaced with rising angles. Five petals 72 apart give 360 and count as a circle; five petals 30
 * apart give 150 and do not. The limit of 359 leaves room for rounded angles.
 */
function isCircle(ring) {
  return ring.length > 1 && (ring[1].angle - ring[0].angle) * ring.length > 359;
}

/** A petal in each gap of the ring. */
function ringBetween(ring, stretch, fill, shift = 0.5) {
  // The ring needs at least two petals, as the step is read from them. A circle has as many gaps
  // as petals, while an open fan has one fewer, so its last petal gets no partner. Five petals 72
  // apart put the first new one 36 further on.
  const step = ring[1].angle - ring[0].angle;
  const gaps = isCircle(ring) ? ring : ring.slice(0, -1);
  return gaps.map(({ size: [inner, length, width], angle, ...rest }) => ({
    ...rest,
    size: [inner, length * stretch, width * Math.min(1, stretch + 0.1)],
    angle: angle + step * shift,
    fill,
  }));
}

/** The far side of the cup, so that nothing shines through between the petals' feet. */
function paintHollow({ brush, character, shades, isRound, time }) {
  const fill = brush.radial([50, 26], 14, [
    [0.3, character.throat ?? shades.deep],
    [1, shades.deep],
  ]);
  // In a round flower a plain disc is enough. It climbs from y 38 to 27 while its radius grows to
  // 8, keeping pace with the petals' feet as they leave the neck.
  if (isRound)
    return brush.fill(disc(50, mix(38, 27, between(time, 0.2, 0.75)), 8 * between(time, 0.2, 0.5)), fill);
  brush.about([50, 42], { scale: between(time, 0.2, 0.8) }, () =>
    brush.body(new Path2D("M33.5 31 Q50 18 66.5 31 Q62 45 50 45 Q38 45 33.5 31 Z"), fill, shades),
  );
}

/**
 * Signed turn from upright, from -180 up to but not including 180, so that a petal opens by the
 * shorter way. An angle of 162 gives 792 % 360 - 180 = -108, not 252. Adding 540 keeps the left
 * side of the remainder positive, because JavaScript's % takes its sign from there.
 */
function fromUpright(angle) {
  return ((angle + 90 + 540) % 360) - 180;
}

/** The first petal is painted once more, where the last one has covered it. */
function paintWhorl(flower, petals) {
  // Each petal covers part of the one before, so the last also covers the first, which should lie
  // over it. Before time 0.6 this is left alone.
  const { brush } = flower;
  for (const each of petals) paintPetal(flower, each);
  if (flower.time < 0.6) return;
  const [{ centre, angle }] = petals;
  // A quarter circle from the petal's axis back towards smaller angles. It takes in the half of
  // the first petal that faces the last one, so the repainting leaves its other half under the
  // second petal.
  const half = new Path2D();
  half.moveTo(...centre);
  half.arc(...centre, 60, ((angle - 90) * Math.PI) / 180, (angle * Math.PI) / 180);
  brush.within(() => {
    brush.context.clip(half);
    paintPetal(flower, petals[0]);
  });
}

/**
 * Places one petal and picks the way to paint it: a bare thread, a quill or a blade. The beads of
 * a lavender come through here as well.
 */
function paintPetal(flower, { centre, size, shape, angle, fill, line }) {
  const { brush, character } = flower;
  const [inner, length, width] = size;
  const [cos, sin] = [Math.cos((angle * Math.PI) / 180), Math.sin((angle * Math.PI) / 180)];
  // Turns petal measures into canvas points: `along` runs from 0 at the foot to 1 at the tip, and
  // `across` counts widths to either side. For an upright petal, at(1, 1) lies one width to the
  // right of the tip. The points are arrays, which a template string writes as "x,y", ready for a
  // path.
  const at = (along, across = 0) => [
    centre[0] + (inner + along * length) * cos - across * width * sin,
    centre[1] + (inner + along * length) * sin + across * width * cos,
  ];
  // A thread has fixed colours, whatever the flower's shades are, and returns before any outline
  // is built.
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
  // The sign tells the right half of the flower from the left, so that quills on both sides bend
  // upward. A cosine of exactly 0 would cancel the bend, hence the 1.
  if (character.curls) return paintQuill(flower, at, fill, Math.sign(cos) || 1);
  // Shapes without a softer version fall back to the table's own `petal`. Narrow petals get less
  // relief: a width of 3.5 gives 0.5, and from 7 on it is 1.
  const outline = new Path2D(SOFTER_PETALS[shape]?.(at) ?? petal(...centre, angle, ...size, shape));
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
    // Bends the petal's axis by adding a sideways shift that grows along it. With shift 0 and side
    // 1 it is about +0.54 halfway and -1.2 at the tip, so the quill sags first and then curls up.
    // A shift of 0.9 leaves just -0.3 at the tip.
    const bent = (along, across = 0) =>
      at(along * length, across + side * (along * (shift + 1.4) - 2.6 * along ** 4));
    const outline = `M${bent(0, -0.5)} C${bent(0.55, -0.7)} ${bent(0.9, -1.2)} ${bent(1)} C${bent(0.96, 1.3)} ${bent(0.55, 0.7)} ${bent(0, 0.5)} Z`;
    paintBlade(flower, new Path2D(outline), bent, { fill, line: 0.65, relief: 0.25 });
  }
}

/**
 * Keyed by the table's shape names. Each entry writes its outline through `at`, so size, angle and
 * growth are already in the points.
 */
const SOFTER_PETALS = {
  /** The three teeth, rounded like silk. */
  frill: (at) =>
    `M${at(0)} C${at(0.3, -1.05)} ${at(0.62, -1.15)} ${at(0.82, -1.02)} Q${at(1.04, -0.88)} ${at(0.94, -0.36)} ` +
    `C${at(1.08, -0.26)} ${at(1.08, 0.26)} ${at(0.94, 0.36)} Q${at(1.04, 0.88)} ${at(0.82, 1.02)} ` +
    `C${at(0.62, 1.15)} ${at(0.3, 1.05)} ${at(0)} Z`,
  /** Broad, with a small point in the middle of its edge. */
  peaked: (at) =>
    `M${at(0)} C${at(0.2, -1.3)} ${at(0.88, -1.25)} ${at(0.94, -0.3)} Q${at(0.96, -0.1)} ${at(1.04)} ` +
    `Q${at(0.96, 0.1)} ${at(0.94, 0.3)} C${at(0.88, 1.25)} ${at(0.2, 1.3)} ${at(0)} Z`,
  /** Widest near its blunt tip. */
  spoon: (at) =>
    `M${at(0)} C${at(0.35, -0.75)} ${at(0.9, -1.35)} ${at(1)} C${at(0.9, 1.35)} ${at(0.35, 0.75)} ${at(0)} Z`,
  /** A fan of crumpled silk. */
  crinkled: (at) =>
    `M${at(0)} C${at(0.1, -0.7)} ${at(0.4, -1.2)} ${at(0.68, -1.08)} Q${at(0.88, -0.98)} ${at(0.89, -0.66)} ` +
    `Q${at(1.03, -0.5)} ${at(0.98, -0.2)} Q${at(1.07, 0.04)} ${at(0.98, 0.28)} Q${at(1.01, 0.56)} ${at(0.88, 0.7)} ` +
    `Q${at(0.86, 1)} ${at(0.68, 1.08)} C${at(0.4, 1.2)} ${at(0.1, 0.7)} ${at(0)} Z`,
};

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
  // Rings further back are toned apart from those in front: `petalBack` towards the edge colour,
  // `behind` towards the deep one. Any other fill, or none, takes the plain body colour.
  const body =
    { petalBack: blend(shades.body, shades.edge, 0.3), behind: blend(shades.body, shades.deep, 0.5) }[fill] ??
    shades.body;
  // From foot to tip the colour runs from deep to light; `blush` turns this round. The gradient's
  // radius is the distance from foot to tip, so the last stop falls on the tip.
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
    // Later layers cover earlier ones: sheen, throat, rib, then veins. A bold brush stops before
    // the veins.
    inside() {
      if (isPearl) paintSheen(brush, outline, at(0.3, -1), at(0.9, 1));
      if (throat) {
        // Solid for the first half of its reach, then fading to nothing. On a petal 20 long with a
        // reach of 0.47 it ends at 9.4 and is solid up to 4.7. A throat therefore needs a `reach`
        // beside it.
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
        // Spreads the veins evenly about the middle: three stand at -0.4, 0 and 0.4, five run from
        // -0.625 to 0.625. A single vein is set to 0 because the formula would divide by zero.
        // Outer veins end sooner, following the rounded tip.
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
  calla: "M50 46 C31 42 21 22 34 10 C42 3 55 5 65 -2 C63 8 79 18 66 37 C61 43 54 47 50 46 Z",
};

/** A morning glory is one round skin: its petals are only the ribs of a star, white in the throat. */
function paintTrumpet(flower) {
  const { brush, shades } = flower;
  // Counts in fifths of a turn, clockwise from the top, so whole numbers fall on the star's tips
  // and halves between them: polar(0, 26.5) is the point 50, 0.
  const polar = (turns, far) => [
    50 + far * Math.sin((turns * 2 * Math.PI) / 5),
    26.5 - far * Math.cos((turns * 2 * Math.PI) / 5),
  ];
  const fifths = [0, 1, 2, 3, 4];
  const rim = fifths.map(
    (k) =>
      `C${polar(k + 0.2, 23.5)} ${polar(k + 0.3, 26.5)} ${polar(k + 0.5, 25)} C${polar(k + 0.7, 26.5)} ${polar(k + 0.8, 23.5)} ${polar(k + 1, 26.5)}`,
  );
  const skin = new Path2D(`M${polar(0, 26.5)} ${rim.join(" ")} Z`);
  const fill = brush.radial(polar(0, 0), 26, [
    [0.36, "white"],
    [0.62, shades.body],
    [1, shades.deep],
  ]);
  brush.body(skin, fill, shades, {
    inside() {
      if (flower.isPearl) paintSheen(brush, skin, [28, 10], [72, 44]);
      for (const k of fifths) {
        const rib = new Path2D(`M${polar(k - 0.4, 6)} L${polar(k, 26.5)} L${polar(k + 0.4, 6)} Z`);
        brush.fill(rib, veil("white", 0.62));
        if (!brush.bold)
          brush.stroke(`M${polar(k + 0.5, 11)} L${polar(k + 0.5, 25)}`, veil(shades.line, 0.3), 0.4);
      }
    },
  });
  if (!brush.cutting) return;
  for (const k of fifths) {
    brush.body(new Path2D(`M${polar(k - 0.3, 7)} L${polar(k, 26.5)} L${polar(k + 0.3, 7)} Z`), fill, shades);
  }
}

/** Petals that the table gives as fixed paths. They rise out of the bud and widen. */
function paintSheets(flower) {
  const { brush, bloom, species, character, time } = flower;
  // The marks are shared out by `isFine`: these larger ones belong here, and the fine ones go to
  // `paintFineMarks`.
  const sheets = (bloom.marks ?? [])
    .flat()
    .filter(({ isFine }) => !isFine)
    .map(({ part }) => part);
  if (species === "lavender") return paintSpikes(flower, sheets);
  if (species === "morning_glory") {
    const scale = mix(0.12, 1, between(time, 0.24, 0.92));
    return brush.about([50, 24], { scale }, () => paintTrumpet(flower));
  }
  // A lip is painted later by `paintLip`, over the cup, and must not appear twice. For the species
  // that pass, the sheets merely say that there is something to paint: the outline comes from
  // `SOFTER_SHEETS`, so each of them needs an entry there.
  if (character.lip || sheets.length === 0) return;
  const stretch = {
    scaleX: mix(0.2, 1, between(time, 0.24, 0.9)),
    scaleY: mix(0.62, 1, between(time, 0.18, 0.7)),
  };
  brush.about(NECK, stretch, () => {
    const wide = species === "calla" ? 17 : 33;
    const at = (along, across = 0) => [50 + across * wide, 44 - along * 41];
    paintBlade(flower, new Path2D(SOFTER_SHEETS[species]), at, { fill: "petalSide", veins: 7 });
    if (species === "calla") paintCallaInside(flower);
  });
}

/** The spadix, slender as a flame, and the edge of the spathe, rolled over. */
function paintCallaInside({ brush, shades }) {
  const gold = brush.linear(
    [50, 8],
    [50, 36],
    [
      [0, GOLD.edge],
      [0.6, GOLD.body],
    ],
  );
  brush.body(new Path2D("M47.6 36 C47 27 48.5 19 53 12 C52.5 20 53 28 52.4 36 Z"), gold, GOLD, {
    relief: 0.3,
    line: 0.8,
  });
  // Its outer edge repeats the right-hand curve of the calla's outline in `SOFTER_SHEETS`, number
  // for number. Change both together, or the fold leaves the rim.
  const fold = new Path2D("M65 -2 C63 8 79 18 66 37 C61 43 54 47 50 46 C73 26 60 12 65 -2 Z");
  brush.body(fold, shades.edge, shades, { relief: 0.4, line: 0.8 });
}

/** The long style of a hibiscus, dusted with pollen. */
function paintColumn({ brush, character, time }) {
  brush.about(HEART, { scale: between(time, 0.7, 1) }, () => {
    const stalk = "M50 24 Q52 12 59 3";
    brush.stroke(stalk, blend(character.throat, "#401536", 0.4), 1.5 + brush.outline * 1.4);
    brush.stroke(stalk, "#FFF1DE", 1.5);
    for (const [x, y] of [
      [53, 7.5],
      [58, 9],
      [54.6, 4.6],
      [60, 6.2],
      [52, 10.8],
      [56.4, 12],
    ]) {
      brush.body(disc(x, y, 1.25), GOLD.body, GOLD, { relief: 0.1, line: 0.5, shadow: 0.2 });
    }
    brush.body(disc(59.4, 2.4, 1.8), character.throat, GOLD, { relief: 0.1, line: 0.5 });
  });
}

function paintLip({ brush, character, time }, { d }) {
  const shades = { deep: blend(character.lip, "#6A1F55", 0.3), line: blend(character.lip, "#401536", 0.6) };
  brush.within(() => {
    // Hung from the cup, where it is seen.
    brush.context.translate(0, -5);
    // The width starts from nothing at time 0.65 while the height is fixed, so the lip unfolds
    // sideways. The text replacement touches the first capital Z alone and puts a curve along the
    // top edge before closing, so `d` has to be a single closed outline.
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
        size: [0, size * 2.3, size * 0.9],
        shape: "round",
        angle,
        fill: "petalSide",
        line: 0.75,
      });
    floret(50, 10, -90, 2.8);
    for (const { cx, cy, r } of beads) {
      // A bead's distance from the middle becomes a lean, and the floret itself grows from the
      // stalk at x 50. A bead at 54 leans 12 degrees when shut and 38 when spread.
      floret(50, cy + 3, -90 + (cx - 50) * mix(3, 9.5, spread), r);
      if (cx > 50) floret(50, cy + 5.5, -90, r * 0.72);
    }
  }
  const growth = between(time, 0.18, 0.75);
  // The middle spike comes last and is larger, so it stands in front of the two that lean out.
  for (const [turn, scale] of [
    [-23, 0.96],
    [23, 0.96],
    [0, 1.12],
  ]) {
    brush.about(NECK, { turn: turn * spread, scale: scale * mix(0.6, 1, growth) }, paintSpike);
  }
}

/** The glossy leaves between the petals of an orange blossom. */
function paintFoliage({ brush, time }) {
  const growth = between(time, 0.5, 1);
  if (growth === 0) return;
  // Steps of 72 degrees with 90 left out, so no leaf points straight down over the stem.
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

/**
 * Called twice, for marks under the cup and for those over the heart. A species may lack either
 * list, hence the empty default. The ink appears during the last fifth of the opening.
 */
function paintFineMarks({ brush, shades, time, species }, marks = []) {
  const shown = between(time, 0.8, 1);
  for (const { part } of marks.filter(({ isFine }) => isFine)) {
    const isOfHeart = (part.fill ?? part.stroke) === "heartLine";
    const colour = species === "anemone" ? "#3B2F55" : isOfHeart ? GOLD.line : shades.line;
    const ink = veil(colour, (part.opacity ?? 0.8) * shown);
    if (part.kind === "circle") {
      brush.within(() => {
        // Lets the dots land just where something is painted already, so none hangs in the air
        // beside a petal.
        brush.context.globalCompositeOperation = "source-atop";
        brush.fill(disc(part.cx, part.cy, part.r * 0.75), ink);
      });
    } else brush.stroke(part.d, ink, part.width * 0.95);
  }
  // The anthers belong to the lily alone, and the length test keeps a call without marks from
  // adding them.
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
      // Crests sit half a step between the dips and serve as control points, which gives twelve
      // rounded ripples. The remainder leads the last curve back to the first dip.
      const [dips, crests] = [round(12, 9.6), round(12, 12.4, 0.5)];
      const edge = crests.map((crest, index) => `Q${crest} ${dips[(index + 1) % 12]}`);
      const fill = brush.radial(HEART, 11, [
        [0.55, "#D9661F"],
        [1, crown],
      ]);
      brush.body(new Path2D(`M${dips[0]} ${edge.join(" ")} Z`), fill, GOLD, { relief: 0.3, line: 0.8 });
    }
    if (seeds) {
      const fill = brush.radial(HEART, 15, [
        [0.3, "#B9772E"],
        [0.8, seeds],
      ]);
      brush.body(disc(50, 25.5, 13), fill, { deep: "#3E2412", line: "#3E2412" }, { relief: 0.15 });
      if (!brush.bold) paintGrains(brush, [50, 25.5], 12.4, 130, veil("#E8B45A", 0.75));
    }
  });
}

function paintCup({ brush, bloom, shades: own, isPearl, isRound, time }) {
  const size = isRound ? NESTLED_CUP.scale : (bloom.cup ?? 1) * CUP_SCALE;
  const rise = isRound ? 50 - NESTLED_CUP.foot : 0;
  // Takes the cup's path apart into x and y in turn and lifts each y by `rise`, which is 11.4 for
  // a round flower. The pattern drops minus signs, so the coordinates must be absolute and not
  // negative. Their count and order must match the 38 numbers of `CLOSED_CUP`, or the blending
  // pairs the wrong points.
  const open = letter(1, false, { cup: size })[0]
    .d.match(/[\d.]+/g)
    .map((value, at) => Number(value) - (at % 2) * rise);
  const parted = between(time, 0.16, 0.92);
  // Fattens the bud by up to 14 percent, sideways only, before it parts; the second factor takes
  // the swelling back as the cup opens.
  const swell = 1 + 0.14 * between(time, 0, 0.25) * (1 - parted);
  const [x, y, ...curves] = open.map((value, at) => {
    const closed = at % 2 === 0 ? 50 + (CLOSED_CUP[at] - 50) * swell : CLOSED_CUP[at];
    return mix(closed, value, parted);
  });
  const shape = new Path2D(`M${x} ${y} C${curves.join(" ")} Z`);
  // At time 0 the sign makes this 0, so the closed bud is purely green. Since the ramp begins at
  // -0.1, the first moment after that already shows some colour.
  const tinted = between(time, -0.1, 0.18) * Math.sign(time);
  const shades = blendShades(BUD_SHADES, own, tinted);
  // The colour comes down from the tip.
  const foot = blend(BUD_SHADES.deep, own.deep, between(time, 0.08, 0.4));
  const stops = [
    [0.05, foot],
    [0.5, shades.body],
    [0.9, shades.edge],
  ];
  brush.body(shape, brush.radial([51, 52 - rise * parted], mix(42, 30 * size, parted), stops), shades, {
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
      const bottom = 50 - rise * parted;
      const ink = brush.radial([50, bottom], 30 * size, [
        [0.1, veil(shades.line, 0.36 * parted)],
        [1, veil(shades.line, 0)],
      ]);
      for (const side of [-4, -3, -2, -1, 0, 1, 2, 3, 4]) {
        brush.stroke(
          `M50 ${bottom} q${side * 4.7 * size} ${-5 * size} ${side * 5.4 * size} ${-24 * size}`,
          ink,
          0.36,
        );
      }
    },
  });
}

function paintHeart({ brush, bloom, character, time }) {
  // Nothing shows until the radius reaches 0.8, which spares the very small discs at the start of
  // the growth. Meanwhile the heart moves from y 31 to its final place.
  const radius = (character.heart ?? (bloom.heart ?? 7) * HEART_SCALE) * between(time, 0.56, 0.96);
  if (radius < 0.8) return;
  const [x, y] = [HEART[0], mix(31, HEART[1] + (character.sink ?? 0), between(time, 0.56, 0.96))];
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
        paintGrains(brush, [x, y], radius * 0.96, 46, veil(GOLD.deep, 0.6));
        brush.fill(disc(x - 0.36 * radius, y - 0.4 * radius, 0.16 * radius), veil("white", 0.55));
      },
    },
  );
}

/** Pollen or seeds, in the spiral of a real flower's heart. */
function paintGrains(brush, [x, y], radius, count, colour) {
  for (let grain = 1; grain < count; grain += 1) {
    // The square root gives every grain the same share of the area, and 2.39996 radians is the
    // golden angle, so no rows form. Grain size shrinks with the count: 130 grains in a radius of
    // 12.4 are about 0.48 each.
    const [far, angle] = [radius * Math.sqrt(grain / count), grain * 2.39996];
    const size = (0.44 * radius) / Math.sqrt(count);
    brush.fill(disc(x + far * Math.cos(angle), y + far * Math.sin(angle), size), colour);
  }
}

/** The sepals fold back and are left small under the cup; a round flower hides them. */
function paintCalyx({ brush, isRound, time }) {
  const folded = between(time, 0.15, 0.85);
  // Splits before each M and keeps the letter, so every piece is a path of its own. The first
  // sepal turns one way and the rest the other.
  BUD.calyx.split(/(?=M)/).forEach((sepal, index) => {
    brush.within(() => {
      // In a round flower the sepals rise 6.4 with the nestled cup while shrinking to nothing;
      // otherwise they sink 5.6 and keep 0.55 of their size.
      brush.context.translate(0, (isRound ? NESTLED_CUP.foot - NECK[1] : 5.6) * folded);
      brush.about(
        NECK,
        { turn: (index === 0 ? -34 : 34) * folded, scale: mix(1, isRound ? 0 : 0.55, folded) },
        () => {
          const fill = brush.linear(
            NECK,
            [50, 33],
            [
              [0, GREEN.deep],
              [1, GREEN.body],
            ],
          );
          brush.body(new Path2D(sepal), fill, GREEN, { relief: 0.4, line: mix(1, 1.5, folded) });
        },
      );
    });
  });
}
