// The lake with the companion's islet. The app places lights, flowers and the companion by this picture:
// mist line at row 640, open water to row 1150, the islet's top an ellipse around (355, 927) with radii 222 and 60.
import { isletAt } from "../islet.mjs";
import { land, water } from "../landscape.mjs";
import { seeded } from "../strokes.mjs";

const HORIZON = 636;
const LENS = 1063;
const EYE = 1.6;
// The islet in metres. Seen from the eye's height, this round top is the ellipse above.
const ISLET = { x: -0.027, z: 5.62, radius: 1.15, top: 0.12 };

const lake = `
#define HORIZON ${HORIZON.toFixed(1)}
#define SEED 8.6
${land}
Air weather() {
  return Air(vec3(0.42, 0.60, 0.63), vec3(0.93, 0.89, 0.81), vec3(1.0, 0.92, 0.79), vec3(0.68, 0.78, 0.77), vec3(0.15, 0.30, 0.27), vec2(-0.08, 0.10));
}`;

const islet = isletAt(ISLET);

function growGrass(brush) {
  const chance = seeded(12);
  const blades = [];
  for (let i = 0; i < 9000; i += 1) {
    const angle = chance() * Math.PI * 2;
    const reach = Math.sqrt(chance()) * 1.02 * ISLET.radius;
    const [x, z] = [ISLET.x + Math.cos(angle) * reach, ISLET.z + Math.sin(angle) * reach];
    // Grass grows in tufts, and stays short in the middle, where the companion stands.
    const tuft = 0.5 + 0.25 * Math.sin(x * 7 + z * 3) + 0.25 * Math.sin(z * 11 - x * 5 + 2 * Math.sin(x * 4));
    const trodden = Math.min(1, Math.hypot(x * 0.8, z - 5.45) / 0.42);
    blades.push({
      x,
      z,
      tall: (0.012 + 0.022 * tuft + 0.03 * chance() ** 4) * (0.25 + 0.75 * trodden),
      lean: (chance() - 0.35) * 1.1,
      sun: 0.34 * chance() + 0.34 * tuft + 0.2 * Math.min(1, (z - 4.4) / 2.4) + 0.22 * (1 - trodden),
      wide: 0.9 + 0.9 * chance(),
    });
  }
  blades.sort((a, b) => b.z - a.z);
  brush.lineCap = "round";
  for (const { x, z, tall, lean, sun, wide } of blades) {
    const near = LENS / z;
    const height = tall * near;
    const dome = 0.04 * (1 - ((x - ISLET.x) ** 2 + (z - ISLET.z) ** 2));
    const left = 360 + x * near;
    const root = HORIZON + (EYE - ISLET.top - dome) * near + 2;
    brush.strokeStyle = `hsl(${124 - 62 * sun} ${15 + 17 * sun}% ${23 + 40 * sun}% / 0.8)`;
    brush.lineWidth = wide;
    brush.beginPath();
    brush.moveTo(left, root);
    brush.quadraticCurveTo(
      left + lean * height * 0.2,
      root - height * 0.7,
      left + lean * height,
      root - height,
    );
    brush.stroke();
  }
}

export default {
  width: 720,
  height: 1280,
  seconds: 10,
  fps: 24,
  film: "lake-shore-loop.mp4",
  pictures: [{ file: "lake-shore-loop-poster.jpg" }],
  layers: [
    { name: "grass", detail: 2, draw: growGrass },
    {
      name: "far",
      still: true,
      detail: 1.5,
      shader: `${lake}
void main() { vec2 p = place(); color = p.y > HORIZON + 3.0 ? vec4(0.0) : vec4(look(vec3(0.0, EYE, 0.0), rayTo(p)), 1.0); }`,
    },
    {
      name: "near",
      still: true,
      detail: 2,
      shader: `${lake}\n${islet}
void main() {
  vec2 p = place(); color = vec4(0.0);
  if (p.y < 780.0) return;
  vec4 found = lookNear(vec3(0.0, EYE, 0.0), rayTo(p));
  color = found.a > 0.0 ? vec4(found.rgb, 1.0) : vec4(0.0);
}`,
    },
    {
      name: "bed",
      still: true,
      shader: `${lake}\n${islet}
void main() {
  vec2 p = place(); color = vec4(0.0);
  if (p.y < 840.0) return;
  // Looking on from where the view enters the water, bent downwards.
  vec3 d = rayTo(p), bent = normalize(d - vec3(0.0, 0.12, 0.0));
  vec4 found = lookNear(vec3(0.0, EYE, 0.0) - d * EYE / d.y - bent * 2.2, bent);
  float under = max(-found.a, 0.0) / -bent.y;
  color = vec4(found.rgb, found.a > -1.0 ? exp(-under * 1.5) : 0.0);
}`,
    },
    {
      name: "mirror",
      still: true,
      shader: `${lake}\n${islet}
void main() {
  vec2 p = place(); p.y = max(p.y, HORIZON + 1.0);
  vec3 d = rayTo(p); d.y = -d.y; vec3 from = vec3(0.0, -EYE, 0.0);
  // Only what stands above the water is mirrored: start where the ray leaves it.
  vec4 found = p.y > 780.0 ? lookNear(from + d * (EYE / d.y - 2.2), d) : vec4(0.0);
  color = found.a > 0.0 ? found : vec4(look(from, d), 0.0);
}`,
    },
    {
      name: "painted",
      still: true,
      shader: `
void main() { vec2 p = place(); color = brushed(far, p, 5.0); }`,
    },
    {
      name: "paintedNear",
      still: true,
      detail: 1.5,
      shader: `
void main() { color = brushed(near, place(), 3.2); }`,
    },
    {
      name: "painting",
      shader: `${lake}\n${water}
void main() {
  vec2 p = place(); Air a = weather();
  vec3 c = at(painted, p).rgb;
  if (p.y > HORIZON) {
    vec2 s = ripples(p);
    vec4 ground = at(bed, p + s.yx * vec2(450.0, 800.0) * (p.y / size.y));
    vec3 sunlit = ground.rgb * mix(a.zenith, vec3(1.0), 0.35) * (1.15 + 10.0 * (s.x + s.y));
    c = lakeAt(p, s, mix(mix(a.shade * 1.25, a.zenith * 0.6, 0.45), sunlit, ground.a * 0.85));
  }
  c = inMist(c, p, 640.0, a);
  vec4 land = at(paintedNear, p), blades = at(grass, p);
  c = mix(c, land.rgb / max(land.a, 0.01), land.a);
  c = c * (1.0 - blades.a) + blades.rgb;
  color = vec4(onPaper(c, p, 0.014), 1.0);
}`,
    },
  ],
};
