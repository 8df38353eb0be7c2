// The story that a newcomer sees first, and the sprout. Phones and tablets crop it: what matters lies within
// columns 120 to 600 and rows 580 to 900. The sprout's sound comes from tools/sound/onboarding.mjs.
import { drawLights, drawReflections } from "../story/lights.mjs";
import { drawSprout } from "../story/sprout.mjs";
import { takes } from "../story/takes.mjs";
import { hillLayers, isletLayers, painter, viewOf } from "../story/view.mjs";

/**
 * One view goes to the hills, the islet, the drawn layers and the painter, so that they all agree
 * on where things stand. The horizon must be a whole number, because hills() in the painting
 * writes it in front of ".0". The painting's star rows, 430 and 200, and the middle of its
 * darkened rim at row 700 are fixed and do not move with it.
 */
const view = viewOf({ horizon: 640, eye: 1.02, islet: { x: 0, z: 4.7, top: 0.12, radius: 1.15 } });

/**
 * A GLSL expression kept as a string, since it is handed on as shader text. It colours the night
 * hills, which the painting reads as nightHills.
 */
const BLUE_HOUR =
  "Air(vec3(0.04, 0.09, 0.20), vec3(0.12, 0.25, 0.42), vec3(0.22, 0.39, 0.57), vec3(0.085, 0.18, 0.32), vec3(0.008, 0.022, 0.04), vec2(0.06, 0.04))";
/**
 * Takes the same order of five colours and a vec2 as BLUE_HOUR. The painting blends from those
 * hills to these by height: with dawn at 0.5 the horizon has turned fully while row 410 has barely
 * begun, and even with dawn at 1 the rows above 157 keep the night.
 */
const DAWN =
  "Air(vec3(0.04, 0.13, 0.23), vec3(0.18, 0.36, 0.48), vec3(1.2, 0.72, 0.40), vec3(0.11, 0.23, 0.33), vec3(0.008, 0.03, 0.04), vec2(0.06, 0.0))";

/**
 * The order inside the painting matters: mist goes over the water and hills, then the islet over
 * the mist, then the lights, and the sprout last, so that neither mist nor glow veils it. The ring
 * on the water starts 1.2 units from the islet's middle and ends at 3.5; its strength follows a
 * half sine, so it is strongest at 2.35 and fades out by itself. Film names come from the keys of
 * takes, so renaming a take renames its film, and the stills' take names must follow.
 */
export default {
  width: 720,
  height: 1280,
  // Here moment is a share of the take, from 0 to 1, and is turned into seconds before the take is
  // asked for its values; the sprout's still, with moment 1, therefore shows the take's very end.
  // The take's own values are spread last and would replace seconds if they held that key. A name
  // that is not in takes throws.
  cues: (take = "story-loop-1", moment) => ({
    seconds: takes[take].seconds,
    ...takes[take].at(moment * takes[take].seconds),
  }),
  pictures: [
    ...[1, 2, 3].map((beat) => ({ file: `onboarding-story-${beat}.jpg`, take: `story-loop-${beat}` })),
    { file: "onboarding-sprout.jpg", take: "sprout", moment: 1 },
  ],
  films: Object.entries(takes).map(([take, { seconds, once, sound }]) => ({
    file: `onboarding-${take}.mp4`,
    fps: 24,
    crf: 22,
    take,
    seconds,
    once,
    sound,
  })),
  layers: [
    ...hillLayers(view, "night", BLUE_HOUR),
    ...hillLayers(view, "dawn", DAWN),
    ...isletLayers(view, { bare: 0.27 }),
    { name: "lights", moves: true, draw: (brush, cues) => drawLights(brush, view, cues) },
    { name: "gleams", moves: true, detail: 0.5, draw: (brush, cues) => drawReflections(brush, view, cues) },
    { name: "sprout", moves: true, draw: (brush, cues) => drawSprout(brush, view, cues) },
    {
      name: "painting",
      shader: `
uniform float arrived, sunk, gold, flare, sown, ring, soil, dawn, waves;
// Dawn climbs from the horizon.
vec3 hills(vec2 p) {
  float reached = smoothstep(0.0, 1.0, dawn * 2.1 - (${view.horizon}.0 - p.y) / 230.0);
  return mix(at(nightHills, p).rgb, at(dawnHills, p).rgb, reached);
}
${painter(view)}
const vec3 WARM = vec3(1.0, 0.66, 0.28);

void main() {
  vec2 p = place();
  float cold = (0.35 + 0.65 * smoothstep(0.0, 0.9, arrived)) * (1.0 - smoothstep(0.0, 0.8, sunk));
  float breath = 1.0 + 0.1 * sin(TAU * moment - 1.0), far = fromMiddle(p);
  vec3 hour = mix(vec3(0.13, 0.21, 0.33), vec3(0.33, 0.36, 0.38), dawn) + cold * vec3(0.07, 0.15, 0.32);
  vec3 c = hills(p), shine = at(lights, p).rgb;
  if (p.y > HORIZON) {
    vec2 slope = ripples(p) * waves;
    float front = length(onWater(p) - ISLET.xz) - 1.2 - 2.3 * ring;
    float swell = ring > 0.0 ? exp(-front * front * 16.0) * sin(3.14159 * ring) : 0.0;
    slope.y += swell * sin(front * 30.0) * 0.02;
    c = nightWater(p, slope, vec3(0.018, 0.06, 0.105), hour);
    c = screened(c, at(gleams, bent(p, slope * vec2(1.7, 1.0))).rgb * clamp(0.8 + 55.0 * slope.y, 0.15, 1.5) * (1.0 - 0.85 * at(stonesBelow, p + slope * 400.0).a));
    c = screened(c, WARM * swell * (0.2 + 0.2 * cos(front * 30.0)));
  } else {
    c += stars(p) * smoothstep(430.0, 200.0, p.y) * (1.0 - 0.6 * dawn);
  }
  c = mix(c, hills(vec2(p.x, HORIZON - 14.0)) * 0.7 + mix(vec3(0.10, 0.17, 0.25), vec3(0.20, 0.21, 0.22), dawn) + shine * 0.4, mistAt(p));
  float pool = (gold * breath + flare) * 1.5 / (1.0 + far * far * (1.6 + 8.0 * sown)) + soil * breath * 1.7 / (1.0 + far * far * 7.0);
  c = withIslet(c, p, hour + WARM * pool + shine * 0.9);
  c = over(screened(c, shine), at(sprout, p), vec3(1.0));
  vec2 rim = (p - vec2(360.0, 700.0)) / vec2(620.0, 900.0);
  color = vec4(onPaper(c * (1.0 - 0.3 * dot(rim, rim)), p, 0.011), 1.0);
}`,
    },
  ],
};
