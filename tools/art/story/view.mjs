// The islet before sunrise, seen from low over the water: the place of the story and of the first conversation.
import { isletAt } from "../islet.mjs";
import { land, water } from "../landscape.mjs";
import { growMeadow, growReeds } from "./meadow.mjs";

const LENS = 1063;

/** `eye` and `islet` are in metres, `horizon` is a row of the picture. */
export function viewOf({ horizon, eye, islet }) {
  return {
    horizon,
    eye,
    islet,
    /** Where a point lies in the picture, and how large a metre is there. `up` counts from the water. */
    project(x, up, z) {
      const metre = LENS / z;
      return { x: 360 + x * metre, y: horizon + (eye - up) * metre, metre };
    },
  };
}

/** A plain light from above and behind: the hour's own light is laid over the islet for each frame. */
const PLAIN = "Air(vec3(0.6), vec3(0.9), vec3(0.95), vec3(0.62), vec3(0.2), vec2(0.0, 0.1))";

const setting = ({ horizon, eye }, air) => `
#define HORIZON ${horizon.toFixed(1)}
#define EYE ${eye.toFixed(2)}
#define SEED 8.6
${land}
Air weather() { return ${air}; }`;

/** The layer `<name>Hills`: sky and far shore under this air. */
export const hillLayers = (view, name, air) => [
  {
    name: `${name}Far`,
    still: true,
    detail: 1.5,
    shader: `${setting(view, air)}
void main() { vec2 p = place(); color = p.y > HORIZON + 8.0 ? vec4(0.0) : vec4(look(vec3(0.0, EYE, 0.0), rayTo(vec2(p.x, min(p.y, HORIZON - 4.0)))), 1.0); }`,
  },
  {
    name: `${name}Hills`,
    still: true,
    shader: `void main() { color = brushed(${name}Far, place(), 4.0); }`,
  },
];

/** The layers `stonesAbove`, `stonesBelow` (their mirror image), `meadow` and `reeds`, all in plain light. */
export const isletLayers = (view, meadow) => [
  { name: "meadow", detail: 2, draw: (brush) => growMeadow(brush, view, meadow) },
  { name: "reeds", detail: 2, draw: (brush) => growReeds(brush, view) },
  {
    name: "near",
    still: true,
    detail: 1.5,
    shader: `${setting(view, PLAIN)}\n${isletAt(view.islet)}
void main() {
  vec2 p = place(); color = vec4(0.0);
  if (p.y < HORIZON + EYE * 110.0 || p.y > HORIZON + EYE * 460.0) return;
  vec4 found = lookNear(vec3(0.0, EYE, 0.0), rayTo(p));
  if (found.a > 0.0) color = vec4(found.rgb, 1.0);
}`,
  },
  {
    name: "stonesAbove",
    still: true,
    detail: 1.5,
    shader: "void main() { color = brushed(near, place(), 2.4); }",
  },
  {
    name: "stonesBelow",
    still: true,
    shader: `${setting(view, PLAIN)}\n${isletAt(view.islet)}
void main() {
  vec2 p = place(); color = vec4(0.0);
  if (p.y < HORIZON + EYE * 175.0 || p.y > HORIZON + EYE * 560.0) return;
  vec3 d = rayTo(p); d.y = -d.y;
  vec4 found = lookNear(vec3(0.0, -EYE, 0.0) + d * (EYE / d.y - 2.2), d);
  if (found.a > 0.0) color = vec4(found.rgb, 1.0);
}`,
  },
];

/**
 * What the last layer paints with. It defines `hills(p)` before this text, the sky and the far shore at its hour.
 * Far things are so far that the water mirrors them about the horizon.
 */
export const painter = (view) => `${setting(view, PLAIN)}
#define mirror stonesBelow
#define painted stonesBelow
${water}
const vec3 ISLET = vec3(${view.islet.x.toFixed(2)}, 0.16, ${view.islet.z.toFixed(2)});

vec3 screened(vec3 c, vec3 light) { return 1.0 - (1.0 - c) * (1.0 - clamp(light, 0.0, 1.0)); }
vec3 over(vec3 c, vec4 layer, vec3 light) { return c * (1.0 - layer.a) + layer.rgb * light; }

// Metres from the islet's middle, for a point of its top.
float fromMiddle(vec2 p) {
  float far = LENS * (EYE - ISLET.y) / max(p.y - HORIZON, 1.0);
  return length(vec2((p.x - 360.0) / LENS * far, far) - ISLET.xz);
}

float stars(vec2 p) {
  ivec2 cell = ivec2(floor(p / 26.0)); vec3 r = random3(ivec3(cell, 3)), s = random3(ivec3(cell, 4));
  if (r.z > 0.42) return 0.0;
  vec2 d = p - (vec2(cell) + 0.15 + 0.7 * r.xy) * 26.0;
  float big = pow(s.x, 5.0);
  return exp(-dot(d, d) / (0.55 + 1.5 * big)) * (0.16 + 0.7 * big) * (0.8 + 0.2 * sin(TAU * (moment + s.y)));
}

// Where the ripples make the water look from.
vec2 bent(vec2 p, vec2 slope) {
  float deep = (p.y - HORIZON) / 640.0;
  return p + vec2(slope.x * 900.0 * (0.15 + deep), slope.y * 1.5 * LENS);
}

vec3 nightWater(vec2 p, vec2 slope, vec3 below, vec3 onStones) {
  float deep = min((p.y - HORIZON) / 640.0, 1.0), blur = 3.0 + 16.0 * exp(-deep * 5.0);
  vec2 q = bent(p, slope); vec3 sky = vec3(0.0);
  for (int i = -1; i <= 1; i++) sky += hills(vec2(q.x, min(2.0 * HORIZON - q.y + float(i) * blur, HORIZON - 3.0))) / 3.0;
  vec2 close = mix(p, q, 0.35), flipped = vec2(close.x, 2.0 * (HORIZON + EYE * LENS / ISLET.z) - close.y);
  sky = over(sky, at(reeds, flipped) * 0.8, onStones * 0.5);
  sky = over(sky, at(stonesBelow, close), onStones * 0.7);
  vec3 c = mix(below, sky, clamp(0.92 * pow(1.0 - deep * 0.5, 2.0) + slope.y * 7.0 * deep, 0.0, 1.0));
  return mix(c, hills(vec2(p.x, HORIZON - 3.0)), exp((HORIZON - p.y) / 7.0) * 0.7);
}

// How thick the mist is: a bank at the far shore, and wisps that lie on the water round the islet.
float mistAt(vec2 p) {
  float bank = (p.y - HORIZON - 2.0) / 30.0, wisps = (p.y - HORIZON - EYE * 125.0) / 48.0;
  if (bank < -2.6 || wisps > 2.6) return 0.0;
  float thick = smoothstep(0.2, 0.85, livingClouds(vec2(p.x * 0.006, p.y * 0.034), 1));
  return exp(-bank * bank) * (0.2 + 0.45 * thick) + exp(-wisps * wisps) * thick * thick * 0.3;
}

vec3 withIslet(vec3 c, vec2 p, vec3 light) {
  c = over(c, at(stonesAbove, p), light);
  c = over(c, at(meadow, p), light);
  return over(c, at(reeds, p + vec2(sin(TAU * moment + p.x * 0.02), 0.0) * max(0.0, HORIZON + EYE * 200.0 - p.y) * 0.014), light);
}
`;
