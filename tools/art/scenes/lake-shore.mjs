// The lake with the companion's islet. The app places lights, flowers and the companion by this picture:
// mist line at row 640, open water to row 1150, the companion's feet at (360, 927), flowers on rows 897 to 965.
import { drawIslet, drawLilies, drawReflection } from "../drawn/shore.mjs";
import { land, water } from "../landscape.mjs";

/**
 * Keep this a whole number. The mirror shader pastes it in front of ".0", so 636 gives 1272.0 and
 * 632.0, while 636.5 would give 632.5.0, which is not a number in GLSL. There, row 700 reads row
 * 572 of the far layer, and rows above 640 stay at 632, clear of the part that far leaves
 * transparent below row 639. The mist's 640.0 in the painting is written by hand and does not
 * follow a change here.
 */
const HORIZON = 636;

/**
 * Shader text put in front of the far and painting layers, so both share one horizon, one seed and
 * one set of colours. The defines stand before the land text because a GLSL macro only works below
 * its definition. toFixed(1) writes 636 as 636.0, which keeps sums such as HORIZON + 3.0 in
 * floats.
 */
const lake = `
#define HORIZON ${HORIZON.toFixed(1)}
#define SEED 8.6
${land}
Air weather() {
  return Air(vec3(0.42, 0.60, 0.63), vec3(0.93, 0.89, 0.81), vec3(1.0, 0.92, 0.79), vec3(0.68, 0.78, 0.77), vec3(0.15, 0.30, 0.27), vec2(-0.08, 0.10));
}`;

/**
 * Shaders read other layers by name, as painted reads far, so renaming a layer means changing its
 * readers too. Motion in the painting turns by whole multiples of TAU, three for the rings and two
 * for the sway, so that the last frame meets the first. The plants' sway grows with height, from
 * nothing at row 878 to 2.2 pixels at row 778, which keeps the ground still. Islet colours are
 * already multiplied by alpha, so its haze is multiplied by land.a as well; otherwise haze would
 * show around the islet's outline.
 */
export default {
  width: 720,
  height: 1280,
  seconds: 10,
  fps: 24,
  film: "lake-shore-loop.mp4",
  pictures: [{ file: "lake-shore-loop-poster.jpg" }],
  layers: [
    { name: "islet", detail: 2, draw: drawIslet },
    { name: "reflection", draw: drawReflection },
    { name: "lilies", detail: 2, draw: drawLilies },
    {
      name: "far",
      still: true,
      detail: 1.5,
      shader: `${lake}
void main() { vec2 p = place(); color = p.y > HORIZON + 3.0 ? vec4(0.0) : vec4(look(vec3(0.0, EYE, 0.0), rayTo(p)), 1.0); }`,
    },
    {
      name: "mirror",
      still: true,
      shader: `
void main() { vec2 p = place(); color = at(far, vec2(p.x, min(${2 * HORIZON}.0 - p.y, ${HORIZON - 4}.0))); }`,
    },
    {
      name: "painted",
      still: true,
      shader: `
void main() { vec2 p = place(); color = brushed(far, p, 5.0); }`,
    },
    {
      name: "painting",
      shader: `${lake}\n${water}
vec3 over(vec3 c, vec4 layer) { return c * (1.0 - layer.a) + layer.rgb; }
void main() {
  vec2 p = place(); Air a = weather();
  vec3 c = at(painted, p).rgb;
  // 1 at the islet's shore.
  vec2 off = (p - vec2(357.0, 946.0)) / vec2(244.0, 54.0); float away = length(off);
  if (p.y > HORIZON) {
    // The water is calm in the islet's lee, but for the rings that leave its shore.
    float rings = sin(away * 24.0 + 5.0 * noise(off * 2.2) - moment * TAU * 3.0) * exp(-max(away - 1.0, 0.0) * 2.6);
    vec2 s = ripples(p) * mix(0.65, 1.0, smoothstep(1.0, 4.0, away)) + vec2(0.0, rings * 0.007);
    c = lakeAt(p, s, mix(a.shade * 1.25, a.zenith * 0.8, 0.6));
    // The sun's path runs on past the islet, on the crests of the ripples.
    vec2 path = (p - vec2(375.0, 930.0)) / vec2(330.0, 230.0);
    c = mix(c, mix(a.horizon, a.haze, 0.45), exp(-dot(path, path)) * (0.26 + 0.22 * smoothstep(-0.004, 0.012, s.y)));
    vec2 q = p + s * vec2(300.0, 260.0);
    vec4 image = (at(reflection, q) + at(reflection, q + vec2(0.6, 2.0)) + at(reflection, q - vec2(0.6, 2.0))) / 3.0;
    c = over(c, vec4(image.rgb * vec3(0.66, 0.76, 0.84), image.a) * 0.8);
    c = mix(c, a.horizon, smoothstep(0.7, 1.0, rings + 0.45 * noise(off * 5.0)) * 0.2);
    c = over(c, at(lilies, p + vec2(0.8, 0.5) * sin(moment * TAU * 2.0 + p.x * 0.02)) * 0.85);
  }
  c = inMist(c, p, 640.0, a);
  float sway = sin(moment * TAU * 2.0 + p.x * 0.02) * pow(max(0.0, 878.0 - p.y) / 100.0, 1.5) * 2.2;
  vec4 land = at(islet, p + vec2(sway, 0.0));
  // The lake's haze lies on the islet too, and thicker towards its back.
  land.rgb = mix(land.rgb, mix(a.haze, a.glow, 0.3) * land.a, mix(0.15, 0.03, smoothstep(850.0, 990.0, p.y)));
  c = over(c, land);
  float band = (p.y - 880.0) / 34.0;
  if (abs(band) < 2.6) c = mix(c, a.horizon, exp(-band * band) * smoothstep(0.25, 0.85, livingClouds(p * vec2(0.006, 0.035), 2)) * (0.34 - 0.24 * land.a));
  color = vec4(onPaper(c, p, 0.014), 1.0);
}`,
    },
  ],
};
