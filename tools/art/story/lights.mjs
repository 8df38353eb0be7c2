// The story's lights: the cold crowd, the one gold light, and their long reflections.
import { seeded } from "../strokes.mjs";
import { between } from "./takes.mjs";

const TAU = Math.PI * 2;
// The hues of the tiles in the shield demo.
const COLD = ["110 170 255", "150 140 255", "90 205 255", "130 185 255"];
/**
 * Bare channels, so that glow() can put an opacity after them.
 */
export const GOLD = "255 186 84";

const chance = seeded(4);
const crowd = Array.from({ length: 30 }, (_, index) => {
  // The golden angle spreads them evenly, as seeds in a flower.
  const [angle, reach] = [index * 2.39996, Math.sqrt((index + 1.2) / 31)];
  // `reach` runs from 0.2 to 0.99, and its root gives each light an equal share of the area. `up`
  // therefore stays between about 0.27 and 1.17 metres, clear of the water. `blinks` must be
  // whole, or the beat would jump where a lap ends.
  return {
    x: Math.cos(angle) * reach * 1.08,
    up: 0.72 + Math.sin(angle) * reach * 0.46,
    z: (chance() - 0.55) * 1.5,
    size: 0.5 + 0.9 * chance() ** 2,
    hue: COLD[index % COLD.length],
    phases: [chance(), chance(), chance(), chance()].map((share) => share * TAU),
    blinks: 2 + (index % 3),
    // Every second is there from the first frame.
    late: index % 2 === 0 ? -0.5 : 0.45 * chance(),
    lingers: chance(),
  };
});

/** A soft light, steep at its middle and wide at its rim. */
export function glow(brush, x, y, radius, hue, strength, stretch = 1) {
  // Less than about one step in 255 would not show, so faded lights cost no gradient.
  if (strength < 0.004) return;
  const shine = brush.createRadialGradient(0, 0, 0, 0, 0, radius);
  for (let step = 0; step <= 12; step += 1) {
    // The power crowds the stops near the middle, where the light falls fastest: the first lies at
    // 0.019 of the radius, not at 0.083.
    const far = (step / 12) ** 1.6;
    shine.addColorStop(
      far,
      `rgb(${hue} / ${Math.min(1, (strength * (1 - far) ** 2) / (1 + 14 * far * far))})`,
    );
  }
  brush.save();
  // The gradient is made round the origin, so the brush moves there first; the scale then flattens
  // or lengthens gradient and square together.
  brush.translate(x, y);
  brush.scale(1, stretch);
  brush.fillStyle = shine;
  brush.fillRect(-radius, -radius, radius * 2, radius * 2);
  brush.restore();
}

/**
 * One light's place and brightness. `ago` looks back by a share of a lap, for the tail that
 * drawCrowd() paints.
 */
function coldLight(view, light, { moment, arrived, sunk }, ago = 0) {
  const turn = TAU * (moment - ago);
  const [a, b, c, d] = light.phases;
  // During the arrival the tail also looks back along the way in. Once `arrived` is 1 it must not,
  // or late lights would trail off towards places they have left.
  const come = between(light.late, light.late + 0.5, arrived - (arrived < 1 ? ago : 0));
  // Each light takes 0.55 of the sinking: those with `lingers` near 0 start at once, those near 1
  // start at 0.45 and end at 1. So at `sunk` 1 none is left.
  const gone = between(0.45 * light.lingers, 0.55 + 0.45 * light.lingers, sunk);
  // The second remainder keeps the beat from 0 to 1 even for a negative moment.
  const beat = (((moment * light.blinks + d / TAU) % 1) + 1) % 1;
  const blink = between(0, 0.08, beat) * (1 - between(0.08, 0.5, beat));
  // Lights come in from 2.7 times their distance and drift out to 1.55 times as they sink. The
  // swings use whole multiples of `turn`, so the path closes after one lap.
  const x =
    light.x * (1 + 1.7 * (1 - come) + 0.55 * gone) +
    0.11 * Math.sin(turn + a) +
    0.035 * Math.sin(3 * turn + b);
  const high = light.up + 0.06 * Math.sin(2 * turn + c) + 0.025 * Math.sin(3 * turn + a) + 0.3 * (1 - come);
  const up = high + (0.04 - high) * gone;
  const z = view.islet.z + light.z + 0.9 * (1 - come) + 2.6 * gone;
  const strength = Math.sqrt(come) * (1 - gone) ** 1.3;
  // `below` is the same point as far under the water as the light is above it, which is where its
  // reflection lies.
  return { ...view.project(x, up, z), below: view.project(x, -up, z).y, strength, blink, beat, light };
}

function goldLight(view, { moment, sown }) {
  // Sown, the light rests at 0.66 - 0.48 = 0.18 metres, level with the soil's 0.185, and its
  // bobbing has died away.
  const up = 0.66 + 0.018 * Math.sin(TAU * moment) * (1 - sown) - 0.48 * sown;
  const breath = 1 + 0.1 * Math.sin(TAU * moment - 1);
  return { ...view.project(0, up, view.islet.z), below: view.project(0, -up, view.islet.z).y, breath };
}

export const soilOf = (view) => view.project(view.islet.x, 0.185, view.islet.z);

function drawCrowd(brush, view, cues) {
  // Lights not yet come or already sunk drop out before the pairs are compared.
  const lights = crowd.map((light) => coldLight(view, light, cues)).filter(({ strength }) => strength > 0.01);
  // Threads show between those that tug at each other.
  for (const [index, one] of lights.entries()) {
    for (const other of lights.slice(index + 1)) {
      // Full pull up to 40 apart, half at 80, none from 120; a weak light at either end weakens it
      // too.
      const pull =
        (1 - between(40, 120, Math.hypot(one.x - other.x, one.y - other.y))) * one.strength * other.strength;
      brush.strokeStyle = `rgb(${one.light.hue} / ${pull * (0.05 + 0.3 * Math.max(one.blink, other.blink))})`;
      brush.beginPath();
      brush.moveTo(one.x, one.y);
      // The curve passes halfway to its control point, so a thread sags by 7 at most.
      brush.quadraticCurveTo((one.x + other.x) / 2, (one.y + other.y) / 2 + 14 * pull, other.x, other.y);
      brush.stroke();
    }
  }
  for (const { x, y, metre, strength, blink, beat, light } of lights) {
    const size = (light.size * metre) / 230;
    const bright = strength * (0.62 + 0.5 * blink);
    // Thirteen fainter copies reach back 0.078 of a lap.
    for (let step = 1; step < 14; step += 1) {
      const past = coldLight(view, light, cues, step * 0.006);
      glow(brush, past.x, past.y, 9 * size, light.hue, strength * 0.3 * (1 - step / 14));
    }
    glow(brush, x, y, 120 * size, light.hue, bright * 0.3);
    glow(brush, x, y, 38 * size, light.hue, bright * 1.1);
    glow(brush, x, y, 70 * size, light.hue, strength * blink * 0.8, 0.045);
    glow(brush, x, y, 15 * size, "235 245 255", bright * 1.9);
    if (light.size < 0.8) continue;
    // The large ones ring, as a message does.
    brush.strokeStyle = `rgb(${light.hue} / ${strength * 0.4 * between(0, 0.08, beat) * (1 - between(0.05, 0.6, beat))})`;
    brush.beginPath();
    // The ring grows from 8 to 52 times `size`, quickly at first, and has faded out at 0.6 of the
    // beat, so its jump back to 8 is not seen.
    brush.arc(x, y, size * (8 + 44 * Math.sqrt(beat)), 0, TAU);
    brush.stroke();
  }
}

/** Sparks that rise, live for one lap and come again. */
function drawMotes(brush, from, spread, rise, strength, moment) {
  // Seeded anew on each call, so every spark keeps its own numbers from frame to frame.
  const luck = seeded(19);
  for (let i = 0; i < 34; i += 1) {
    const [start, aside, size, reach] = [luck(), luck() + luck() - 1, luck(), 0.4 + 0.6 * luck()];
    const age = (moment + start) % 1;
    const x = from.x + aside * spread * (0.45 + age) + 7 * Math.sin(TAU * (age + size));
    // Dark at both ends of its life, so a spark can return from the top to the foot unseen.
    const lit = strength * Math.sin(Math.PI * age) ** 2;
    glow(brush, x, from.y - age * rise * reach, 6 + 8 * size * size, "255 214 140", lit * 1.1);
  }
}

export function drawLights(brush, view, cues) {
  const { gold, flare, sown, soil, moment } = cues;
  // Overlapping lights add up. The mode stays set on the brush afterwards.
  brush.globalCompositeOperation = "lighter";
  drawCrowd(brush, view, cues);
  const { x, y, breath } = goldLight(view, cues);
  const size = breath * (1 - 0.5 * sown) * (0.4 + 0.6 * gold);
  glow(brush, x, y, 420 * size, "255 150 60", gold * 0.42);
  glow(brush, x, y, 150 * size, GOLD, gold * 0.95);
  glow(brush, x, y, 52 * size, "255 240 205", gold * 2.2);
  glow(brush, x, y, 250 * size, GOLD, gold * 0.4, 0.03);
  // The flare's two glows keep a fixed radius, because `size` shrinks while the light is being
  // sown.
  glow(brush, x, y, 380, GOLD, flare * 0.55);
  glow(brush, x, y, 460, "255 225 170", flare * 0.8, 0.025);
  drawMotes(brush, { x, y: y + 60 }, 120, 190, gold * 0.6 * (1 - sown), moment);

  const bed = soilOf(view);
  // The ember gives up 45 percent of its light to the sprout by the time that is half grown.
  const ember = soil * breath * (1 - 0.45 * between(0, 0.5, cues.grown));
  glow(brush, bed.x, bed.y - 6, 260, "255 150 60", ember * 0.34, 0.6);
  glow(brush, bed.x, bed.y, 105, GOLD, ember * 0.85, 0.32);
  glow(brush, bed.x, bed.y - 1, 40, "255 240 205", ember * 1.5, 0.36);
  glow(brush, bed.x, bed.y - 40, 46, GOLD, ember * 0.2, 3.4);
  drawMotes(brush, bed, 80, 230, soil * 0.85, moment);
}

/** Drawn for still water; the ripples break them. */
export function drawReflections(brush, view, cues) {
  brush.globalCompositeOperation = "lighter";
  for (const light of crowd) {
    const { x, below, strength, blink } = coldLight(view, light, cues);
    const bright = strength * (0.55 + 0.5 * blink);
    glow(brush, x, below + 20, 30 * light.size, light.hue, bright * 0.75, 4.5);
    glow(brush, x, below, 11 * light.size, "220 235 255", bright * 0.9, 3);
  }
  const { x, below, breath } = goldLight(view, cues);
  // The soil's share keeps a faint reflection here after `gold` has gone to 0.
  glow(
    brush,
    x,
    below + 30,
    150,
    "255 160 60",
    (cues.gold * 0.75 + cues.flare * 0.4 + cues.soil * 0.2) * breath,
    2.2,
  );
  glow(brush, x, below + 25, 44, "255 225 160", cues.gold * breath * 1.2, 4.2);
}
