// The four companion pictures share their people, room and light; only the hour and the weather differ.
import { drawStudy, drawWindowSeat } from "./drawn/room.mjs";
import { drawTown } from "./drawn/town.mjs";

/**
 * Both scenes are laid out in these units, whatever a layer's `detail` or a picture's `enlarge`
 * is. The lamps, the mug's steam and the breathing body stand in the shaders as fixed points of
 * this frame, such as the desk lamp at 432, 816, so another size would mean moving them too.
 * Places count from the top left, with y downwards.
 */
const size = { width: 720, height: 1280 };

// The lamp's light in the air, and the unevenness of paint. The app dims these pictures, so they are kept bright.
const finish = `
vec3 finished(vec3 c, vec2 p, vec2 lamp, float strength) {
  float far = length(p - lamp);
  c *= 1.1 + 0.1 * (clouds(p * 0.035, 3) - 0.5);
  c = 1.0 - (1.0 - min(c, 1.0)) * (1.0 - vec3(1.0, 0.62, 0.28) * strength * (0.42 * exp(-far / 62.0) + 0.2 * exp(-far * far / 52000.0)));
  return onPaper(c, p, 0.016);
}`;

/** At the desk by night. */
export function atWork(who, file) {
  // A still picture, without seconds or film. The last shader reads the two drawn layers under
  // their names, so a renamed layer must be renamed in the shader as well. The room's colour
  // already carries its own alpha, which is why it is added whole and the town only by what the
  // room leaves open: at alpha 1 the town is hidden, at 0 it shows fully, and at 0.25 three
  // quarters of it come through. Lamplight and paper grain go over the joined picture last, so
  // both layers share them.
  return {
    ...size,
    pictures: [{ file, enlarge: 1.5 }],
    layers: [
      { name: "town", detail: 2, draw: (brush) => drawTown(brush, false) },
      { name: "indoors", detail: 2, draw: (brush) => drawStudy(brush, who) },
      {
        name: "picture",
        shader: `${finish}
void main() {
  vec2 p = place(); vec4 c = at(indoors, p);
  color = vec4(finished(c.rgb + at(town, p).rgb * (1.0 - c.a), p, vec2(432.0, 816.0), 1.0), 1.0);
}`,
      },
    ],
  };
}

/** Resting by the window while it rains. */
export function atWindow(who, name) {
  // The film lasts 8 seconds at 24 frames, 192 in all, and must end where it began. So each motion
  // makes a whole number of rounds while `moment` goes from 0 to 1: 2 breaths, 5 and 13 flickers,
  // 9, 11 and 13 falls of rain, one or two runs of a drop. A fraction there would show as a jump.
  // The street is blurred once, as a still layer, for the drops to bend. Its fourth powers let
  // lights outweigh the dark: one white sample among 48 black ones gives about 0.38, where a plain
  // mean gives 0.02.
  return {
    ...size,
    seconds: 8,
    fps: 24,
    film: `${name}.mp4`,
    pictures: [{ file: `${name}-poster.jpg` }],
    layers: [
      { name: "town", draw: (brush) => drawTown(brush, true) },
      { name: "indoors", detail: 2, draw: (brush) => drawWindowSeat(brush, who) },
      {
        name: "street",
        still: true,
        shader: `
void main() {
  vec2 p = place(); vec3 sum = vec3(0.0);
  // Out of focus: every light becomes a disc.
  for (int i = 0; i < 48; i++) {
    float far = sqrt((float(i) + 0.5) / 48.0) * 4.5, angle = float(i) * 2.39996;
    sum += pow(at(town, p + far * vec2(cos(angle), sin(angle))).rgb, vec3(4.0));
  }
  color = vec4(pow(sum / 48.0, vec3(0.25)), 1.0);
}`,
      },
      {
        name: "picture",
        shader: `${finish}
// Noise that rises through the loop and meets itself.
float rising(vec2 p, int rows) {
  p.y += moment * float(rows); ivec2 i = ivec2(floor(p)); vec2 f = fract(p); f = f * f * (3.0 - 2.0 * f);
  int a = ((i.y % rows) + rows) % rows, b = (a + 1) % rows;
  return mix(mix(random(ivec2(i.x, a)), random(ivec2(i.x + 1, a)), f.x), mix(random(ivec2(i.x, b)), random(ivec2(i.x + 1, b)), f.x), f.y);
}
// How a lens of water bends the view: xy the shift, z how much of a drop there is.
vec3 bead(vec2 p, vec2 middle, vec2 radius) {
  vec2 q = (p - middle) / radius; float far = dot(q, q);
  return far > 1.0 ? vec3(0.0) : vec3(q * sqrt(far) * 34.0, smoothstep(1.0, 0.75, far));
}
vec3 resting(vec2 p, float cell, int layer) {
  vec3 sum = vec3(0.0); ivec2 c = ivec2(floor(p / cell));
  for (int j = -1; j <= 1; j++) for (int i = -1; i <= 1; i++) {
    ivec2 k = c + ivec2(i, j); vec3 r = random3(ivec3(k, layer));
    if (r.z < 0.62) continue;
    float s = cell * (0.08 + 0.3 * (r.z - 0.62));
    vec3 b = bead(p, (vec2(k) + 0.2 + 0.6 * r.xy) * cell, vec2(s, s * 1.15));
    if (b.z > sum.z) sum = b;
  }
  return sum;
}
vec3 running(vec2 p, float wide, int layer) {
  vec3 sum = vec3(0.0); int c = int(floor(p.x / wide));
  for (int i = -1; i <= 1; i++) {
    vec3 r = random3(ivec3(c + i, layer, 12)); vec3 r2 = random3(ivec3(c + i, layer, 13));
    if (r.z < 0.2) continue;
    float u = fract(moment * (r2.x > 0.6 ? 2.0 : 1.0) + r.x), fall = u + 0.035 * sin(u * TAU * 3.0);
    float y = mix(40.0, 1000.0, fall), x = (float(c + i) + 0.3 + 0.4 * r.y) * wide;
    float path = x + 5.0 * sin(p.y * 0.021 + r2.x * 9.0) + 2.5 * sin(p.y * 0.057 + r2.y * 9.0);
    float s = 3.2 + 2.6 * r2.z, above = y - p.y;
    vec3 b = bead(p, vec2(x + 5.0 * sin(y * 0.021 + r2.x * 9.0) + 2.5 * sin(y * 0.057 + r2.y * 9.0), y), vec2(s, s * 1.5));
    float trail = smoothstep(s * 0.55, s * 0.2, abs(p.x - path)) * step(0.0, above) * exp(-above / 130.0);
    if (trail * 0.6 > b.z) b = vec3((p.x - path) * 5.0, 0.0, trail * 0.6);
    if (b.z > sum.z) sum = b;
  }
  return sum;
}
void main() {
  vec2 p = place();
  // A calm breath lifts the shoulders by less than a point.
  vec2 body = (p - vec2(240.0, 880.0)) / vec2(120.0, 150.0);
  vec4 c = at(indoors, p + vec2(0.0, 0.9 * sin(moment * TAU * 2.0) * exp(-dot(body, body))));
  if (c.a < 0.99) {
    vec3 drop = running(p, 24.0, 1); vec3 other = resting(p, 30.0, 2); if (other.z > drop.z) drop = other;
    other = resting(p + 13.0, 13.0, 3); if (other.z > drop.z) drop = other;
    vec3 view = at(street, p).rgb;
    float rain = 0.0;
    for (int i = 0; i < 3; i++) {
      float wide = 7.0 + 5.0 * float(i); vec2 q = p + vec2(p.y * 0.05, 0.0); int k = int(floor(q.x / wide)); vec3 r = random3(ivec3(k, i, 44));
      float y = fract(p.y / (520.0 + 160.0 * r.y) - moment * (9.0 + float(i) * 2.0) + r.x);
      rain += smoothstep(0.80, 0.99, y) * step(y, 0.99) * smoothstep(0.5, 0.1, abs(fract(q.x / wide) - 0.5) * wide * 0.6) * (0.3 + 0.3 * r.z);
    }
    view += vec3(0.10, 0.12, 0.13) * rain * 1.3;
    vec3 lens = at(street, p - drop.xy * 2.4).rgb * 1.12 + 0.05 * smoothstep(-10.0, 20.0, -drop.y);
    view = mix(view, lens, drop.z);
    c.rgb += view * (1.0 - c.a);
  }
  vec2 s = p - vec2(368.0, 850.0);
  float column = smoothstep(8.0 + 0.16 * -s.y, 0.0, abs(s.x + 7.0 * sin(s.y * 0.05 + moment * TAU) * min(1.0, -s.y / 50.0)));
  float steam = column * smoothstep(0.0, -12.0, s.y) * smoothstep(-105.0, -24.0, s.y) * smoothstep(0.2, 0.8, rising(s * vec2(0.07, 0.035), 7));
  c.rgb += vec3(0.34, 0.33, 0.30) * steam;
  float flicker = 1.0 + 0.04 * sin(moment * TAU * 5.0) + 0.025 * sin(moment * TAU * 13.0);
  color = vec4(finished(c.rgb, p, vec2(440.0, 892.0), flicker), 1.0);
}`,
      },
    ],
  };
}
