// The calm lake behind the app's screens. Moonlight is drawn over it around column 430, so the light stands there.
import { land, water } from "../landscape.mjs";

/**
 * Shared by the view, mirror and painting layers, so the real and the mirrored land agree on
 * horizon, seed and colours. The defines must stay above the land text.
 */
const lake = `
#define HORIZON 652.0
#define SEED 4.3
${land}
Air weather() {
  return Air(vec3(0.36, 0.54, 0.59), vec3(0.93, 0.86, 0.77), vec3(1.0, 0.89, 0.74), vec3(0.62, 0.74, 0.74), vec3(0.12, 0.26, 0.25), vec2(0.066, 0.07));
}`;

/**
 * The mirror is not a flipped copy of the view: it looks at the land again from an eye as far
 * below the water as the real one is above, with the ray's height reversed. Rows above 653 repeat
 * that row's ray, so the mirror has no empty part.
 */
export default {
  width: 720,
  height: 1280,
  seconds: 10,
  fps: 24,
  film: "mobile-background-loop-v2.mp4",
  pictures: [
    { file: "mobile-background-loop-v2-poster.jpg" },
    { file: "mobile-background-loop-v2-poster-enhanced.jpg", enlarge: 1.5 },
  ],
  layers: [
    {
      name: "view",
      still: true,
      detail: 1.5,
      shader: `${lake}
void main() { vec2 p = place(); color = p.y > HORIZON + 3.0 ? vec4(0.0) : vec4(look(vec3(0.0, EYE, 0.0), rayTo(p)), 1.0); }`,
    },
    {
      name: "mirror",
      still: true,
      shader: `${lake}
void main() { vec2 p = place(); vec3 d = rayTo(vec2(p.x, max(p.y, HORIZON + 1.0))); d.y = -d.y; color = vec4(look(vec3(0.0, -EYE, 0.0), d), 1.0); }`,
    },
    {
      name: "painted",
      still: true,
      shader: `
void main() { color = brushed(view, place(), 5.0); }`,
    },
    {
      name: "painting",
      shader: `${lake}\n${water}
void main() {
  vec2 p = place(); Air a = weather();
  vec3 c = at(painted, p).rgb;
  if (p.y > HORIZON) {
    c = lakeAt(p, ripples(p), mix(a.shade * 1.25, a.zenith * 0.55, 0.45));
  }
  color = vec4(onPaper(inMist(c, p, HORIZON, a), p, 0.014), 1.0);
}`,
    },
  ],
};
