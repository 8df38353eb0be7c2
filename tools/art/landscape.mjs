/*
 * Builds two pieces of GLSL as text, for a scene to join into its shader. In the land part, look
 * marches a ray over the heights of ground until it dips below them, halves the last step six
 * times to find the slope, then lights it and sinks it in haze; a ray that meets nothing gives the
 * sky. The water part uses LENS, EYE, onWater and Air from the land part, so it has to come after
 * it. Its waves are worked out once, when the module loads, and written into the text as
 * constants, which ripples adds up.
 */
import { seeded } from "./strokes.mjs";

// A lake among hills, seen from just above the water. A scene defines HORIZON, the picture row of the far
// shore, and SEED, which picks the hills, before this text, and weather() after it.
export const land = `
const float LENS = 1063.0;   // picture units per unit of view at distance 1
#ifndef EYE
#define EYE 1.6              // metres above the water
#endif

vec3 rayTo(vec2 p) { return normalize(vec3((p.x - 360.0) / LENS, (HORIZON - p.y) / LENS, 1.0)); }
vec2 onWater(vec2 p) { float far = LENS * EYE / max(p.y - HORIZON, 0.4); return vec2((p.x - 360.0) / LENS * far, far); }

float ridges(vec2 p, int octaves) {
  float sum = 0.0, part = 0.5, last = 1.0;
  for (int i = 0; i < octaves; i++) {
    float n = 1.0 - abs(noise(p) * 2.0 - 1.0); n *= n;
    sum += n * part * last; last = clamp(n * 1.6, 0.0, 1.0); part *= 0.5; p = turn * p * 2.07 + 3.1;
  }
  return sum;
}

// Woods: one pointed crown in each cell, tall near the shore.
float woods(vec2 p, float cell) {
  vec2 q = p / cell; ivec2 c = ivec2(floor(q)); float top = 0.0;
  for (int j = -1; j <= 1; j++) for (int i = -1; i <= 1; i++) {
    vec3 r = random3(ivec3(c + ivec2(i, j), 3));
    float d = length(q - vec2(c + ivec2(i, j)) - 0.15 - 0.7 * r.xy);
    top = max(top, (0.55 + 0.75 * r.z) * (1.0 - d / 0.8));
  }
  return top;
}

struct Air { vec3 zenith, horizon, glow, haze, shade; vec2 sun; };

vec3 skyTo(vec3 d, Air air) {
  float up = d.y / length(d.xz);
  vec3 c = mix(air.horizon, air.zenith, smoothstep(0.0, 0.62, up));
  vec2 s = vec2(d.x / d.z, up) - air.sun;
  c = mix(c, air.glow, 0.85 * exp(-dot(s, s * vec2(1.0, 2.6)) * 16.0));
  float veil = clouds(vec2(d.x / d.z * 2.2, up * 7.0) + vec2(SEED - 1.3, clouds(vec2(d.x / d.z * 3.0, up * 5.0), 3)), 5);
  return mix(c, mix(air.glow, vec3(1.0), 0.15), 0.42 * smoothstep(0.46, 0.78, veil) * smoothstep(0.02, 0.2, up) * smoothstep(0.75, 0.25, up));
}

Air weather();

float ground(vec2 p) {
  float away = length(p), side = p.x / p.y - 0.066;
  float shore = 330.0 + 260.0 * noise(p * 0.004 + 3.0) + 900.0 * exp(-side * side * 90.0);
  float near = smoothstep(0.0, 700.0, away - shore), far = smoothstep(1500.0, 4200.0, away);
  float gap = 1.0 - 0.72 * exp(-side * side * 60.0);
  float h = -3.0 + 5.0 * smoothstep(0.0, 60.0, away - shore);
  h += gap * (near * 230.0 * ridges(p * 0.0011 + 7.0 + SEED, 7) + far * 950.0 * ridges(p * 0.00042 + 21.0 + SEED * 0.7, 8));
  float wooded = smoothstep(-1.0, 4.0, h) * smoothstep(2600.0, 900.0, away);
  return h + wooded * 13.0 * max(0.0, woods(p, 8.0));
}
vec3 look(vec3 from, vec3 d) {
  Air a = weather();
  vec3 sky = skyTo(d, a);
  float t = 150.0, last = t; bool hit = false;
  for (int i = 0; i < 520; i++) {
    vec3 p = from + d * t; float h = p.y - ground(p.xz);
    if (h < 0.0) { hit = true; break; }
    last = t; t += max(h * 0.45, t * 0.0022);
    if (t > 7500.0 || p.y > 900.0) break;
  }
  if (!hit) return sky;
  for (int i = 0; i < 6; i++) { float m = 0.5 * (last + t); vec3 p = from + d * m; if (p.y < ground(p.xz)) t = m; else last = m; }
  vec3 p = from + d * t; float e = t * 0.0012;
  vec3 n = normalize(vec3(ground(p.xz - vec2(e, 0)) - ground(p.xz + vec2(e, 0)), 2.0 * e, ground(p.xz - vec2(0, e)) - ground(p.xz + vec2(0, e))));
  vec3 sun = normalize(vec3(a.sun.x + 0.35, 0.38, 0.75));
  float lit = max(dot(n, sun), 0.0), open = 0.5 + 0.5 * n.y;
  vec3 c = a.shade * (0.45 + 0.8 * open) * (0.8 + 0.4 * noise(p.xz * 0.05)) + a.glow * vec3(0.34, 0.36, 0.2) * lit;
  vec2 s = vec2(d.x / d.z, d.y) - a.sun;
  vec3 haze = mix(a.haze, a.glow, 0.7 * exp(-dot(s, s) * 22.0));
  float fog = 1.0 - exp(-t / 2300.0);
  float low = 1.0 - exp(-max(0.0, t - 200.0) / 420.0 * exp(-max(p.y, 0.0) / 26.0));
  c = mix(c, haze, fog);
  c = mix(c, mix(haze, vec3(1.0), 0.25), 0.75 * low);
  return c;
}
`;

// Small waves from long to short, all within a fan around the wind. Each turns a whole number of times in
// the loop, so that the water ends where it began.
const chance = seeded(5);
/**
 * The count of 18 is also written into both shader arrays and the loop of ripples, so all of them
 * change together. The order from long to short matters too: ripples stops at the first wave too
 * fine for the pixel, and would lose any longer wave placed after it.
 */
const waves = Array.from({ length: 18 }, (_, index) => {
  // Used as radians per metre of water, so a wave is 2π divided by this long: 1.1 gives 5.7 metres
  // for the first, and 1.1 * 1.28 ** 17, about 73, gives 9 centimetres for the last.
  const steepness = 1.1 * 1.28 ** index;
  // For a chance from 0 to 1 this lies between 0.45 and 2.35 radians, where 1.57 would point
  // straight away from the viewer. Each wave draws twice, here and for its start, so another draw
  // or a different order changes the waves that follow.
  const angle = 1.4 + (chance() - 0.5) * 1.9;
  // Turns per second. As in deep water, the rate grows with the square root of the radians per
  // metre, here slowed to 0.55 of it. The first wave gets about 0.287, which over a loop of 10
  // seconds makes 2.87 turns, and ripples rounds that to 3.
  const pace = (Math.sqrt(9.8 * steepness) * 0.55) / (2 * Math.PI);
  // The vector along has the length of steepness, so its product with a point on the water is the
  // wave's phase there. The start shifts that phase and also, times 0.7, part of the bend; a range
  // of 40 spans several full turns in both.
  return {
    along: [Math.cos(angle) * steepness, Math.sin(angle) * steepness],
    steepness,
    pace,
    start: chance() * 40,
  };
});
/**
 * A row has to give exactly three numbers, one vec3 for each wave, in the same order in both
 * tables. Four decimals still hold the smallest weight, about 0.0082 for the last wave. That
 * weight, multiplied by the wave's own steepness in ripples, lets the slopes fall only slowly,
 * from 0.99 to 0.60 across the list.
 */
const table = (row) => waves.map((wave) => `vec3(${row(wave).map((value) => value.toFixed(4))})`).join(", ");

// The moving surface, for a scene with the layers painted, the far shore, and mirror, what still water would show.
export const water = `
const vec3 WAVES[18] = vec3[18](${table(({ along, steepness }) => [...along, steepness])});
const vec3 TURNS[18] = vec3[18](${table(({ pace, start, steepness }) => [pace, start, steepness ** -1.12])});

vec2 ripples(vec2 p) {
  vec2 w = onWater(p), sum = vec2(0.0);
  float footprint = w.y / LENS * (1.0 + w.y / EYE) * 0.33;
  for (int i = 0; i < 18; i++) {
    vec3 wave = WAVES[i], turn = TURNS[i]; float fine = wave.z * footprint;
    if (fine > 2.2) break;
    float way = dot(wave.xy, w), across = dot(vec2(-wave.y, wave.x), w);
    float bend = sin(across * 0.23 + turn.y) + 0.6 * sin(way * 0.11 + turn.y * 0.7);
    sum += wave.xy * cos(way + turn.y + bend - moment * TAU * max(1.0, round(turn.x * seconds))) * exp(-fine * fine) * turn.z;
  }
  float gusts = 0.45 + 1.1 * livingClouds(w * vec2(0.16, 0.09), 2);
  return sum * gusts * 0.007;
}
// Near the viewer the water is clear and shows what lies below, far away it mirrors the sky.
vec3 lakeAt(vec2 p, vec2 s, vec3 below) {
  float deep = (p.y - HORIZON) / (size.y - HORIZON), blur = 2.0 + 25.0 * exp(-deep * 5.0);
  vec3 m = vec3(0.0);
  for (int i = -2; i <= 2; i++) {
    vec2 q = p + vec2(s.x * 900.0 * (0.15 + deep), s.y * 2.0 * LENS + float(i) * blur * 0.4);
    m += at(mirror, vec2(q.x, max(q.y, HORIZON + 2.0))).rgb * 0.2;
  }
  float mirrors = pow(1.0 - deep * 0.6, 2.1) + s.y * 8.5 * deep;
  vec3 c = mix(below, m * vec3(0.95, 0.98, 0.98), clamp(mirrors, 0.0, 1.0));
  if (p.y > HORIZON + 60.0) return c;
  // The far shore melts into the water.
  vec3 shore = vec3(0.0);
  for (int i = -4; i <= 4; i++) shore += at(painted, vec2(p.x + float(i) * 9.0, HORIZON - 2.0)).rgb / 9.0;
  return mix(c, shore, exp((HORIZON - p.y) / 10.0) * 0.6);
}
vec3 inMist(vec3 c, vec2 p, float row, Air a) {
  float band = (p.y - row) / 27.0;
  if (abs(band) > 3.0) return c;
  float mist = smoothstep(0.22, 0.8, livingClouds(vec2(p.x * 0.008, p.y * 0.03), 2));
  return mix(c, mix(a.horizon, vec3(1.0), 0.22), exp(-band * band) * mist * 0.6);
}
`;
