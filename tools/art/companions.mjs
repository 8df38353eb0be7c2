// The four companion pictures share their people, room and light; only the hour and the weather differ.
import { room, town } from "./room.mjs";

const size = { width: 720, height: 1280 };
const sceneFor = (who, atWindow) => `
#define WOMAN ${who === "woman" ? 1 : 0}
#define WINDOW_SEAT ${atWindow ? 1 : 0}
${room}`;

// From light to paint: soft highlights, lifted shadows.
const develop = `
vec3 develop(vec3 c) { return pow(1.0 - exp(-c * 1.6), vec3(0.80)) * vec3(1.0, 0.985, 0.96); }`;

/** At the desk by night. */
export function atWork(who, file) {
  return {
    ...size,
    pictures: [{ file }],
    layers: [
      {
        name: "indoors",
        still: true,
        detail: 1.5,
        shader: `${sceneFor(who, false)}
void main() { color = inside(place(), vec3(-0.10, 1.42, -1.55)); }`,
      },
      {
        name: "night",
        still: true,
        detail: 1.5,
        shader: `${town}
void main() {
  vec2 p = place(); vec2 q = vec2((p.x - 385.0) / 520.0, (780.0 - p.y) / 520.0);
  vec3 c = mix(vec3(0.22, 0.32, 0.40), vec3(0.040, 0.080, 0.145), smoothstep(0.1, 1.0, q.y));
  c += vec3(0.11, 0.11, 0.10) * smoothstep(0.45, 0.85, clouds(q * vec2(2.5, 8.0) + 2.0, 5));
  vec2 moon = q - vec2(0.11, 0.84); float disc = length(moon);
  c += vec3(0.30, 0.34, 0.36) * exp(-disc * 7.0);
  c = mix(c, vec3(1.1, 1.05, 0.90), smoothstep(0.052, 0.049, disc) * smoothstep(0.046, 0.050, length(moon - vec2(0.024, 0.012))));
  vec2 roof = skyline(q);
  c = mix(c, mix(vec3(0.05, 0.09, 0.14), vec3(0.15, 0.22, 0.28), smoothstep(0.5, 0.0, q.y)), smoothstep(-0.002, 0.002, roof.x - q.y));
  color = vec4(c + lights(q, roof), 1.0);
}`,
      },
      {
        name: "composed",
        still: true,
        detail: 1.5,
        shader: `
void main() { vec2 p = place(); vec4 c = at(indoors, p); color = vec4(c.rgb + at(night, p).rgb * (1.0 - c.a), 1.0); }`,
      },
      {
        name: "picture",
        shader: `${develop}
void main() {
  vec2 p = place(); vec3 c = brushed(composed, p, 3.6).rgb;
  vec2 lamp = (p - vec2(648.0, 735.0)) / 330.0;
  c += vec3(0.30, 0.155, 0.06) * exp(-dot(lamp, lamp) * 2.6) * (0.85 + 0.3 * clouds(p * 0.008, 3));
  color = vec4(onPaper(develop(c * 1.35), p, 0.016), 1.0);
}`,
      },
    ],
  };
}

/** Resting on the window seat while it rains. */
export function atWindow(who, name) {
  return {
    ...size,
    seconds: 8,
    fps: 24,
    film: `${name}.mp4`,
    pictures: [{ file: `${name}-poster.jpg` }],
    layers: [
      {
        name: "indoors",
        still: true,
        detail: 1.5,
        shader: `${sceneFor(who, true)}
void main() { color = inside(place(), vec3(0.02, 1.38, -1.62)); }`,
      },
      {
        name: "street",
        still: true,
        detail: 0.5,
        shader: `${town}
void main() {
  vec2 p = place(); vec2 q = vec2((p.x - 400.0) / 640.0, (800.0 - p.y) / 640.0);
  vec3 sum = vec3(0.0);
  // Out of focus: every light becomes a disc.
  for (int i = 0; i < 48; i++) {
    float far = sqrt((float(i) + 0.5) / 48.0) * 0.016, angle = float(i) * 2.39996;
    vec2 s = q + far * vec2(cos(angle), sin(angle));
    vec2 roof = skyline(s);
    vec3 c = mix(vec3(0.34, 0.43, 0.47), vec3(0.15, 0.23, 0.29), smoothstep(0.1, 1.1, s.y));
    c = mix(c, vec3(0.13, 0.19, 0.23) + 0.10 * smoothstep(0.5, 0.0, s.y), smoothstep(-0.004, 0.004, roof.x - s.y));
    sum += c + lights(s, roof) * 2.2;
  }
  color = vec4(sum / 48.0, 1.0);
}`,
      },
      {
        name: "painted",
        still: true,
        shader: `
void main() { color = brushed(indoors, place(), 3.6); }`,
      },
      {
        name: "picture",
        shader: `${develop}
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
    if (r.z < 0.45) continue;
    float s = cell * (0.08 + 0.25 * (r.z - 0.45));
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
  vec2 body = (p - vec2(300.0, 880.0)) / vec2(150.0, 170.0);
  vec4 c = at(painted, p + vec2(0.0, 0.9 * sin(moment * TAU * 2.0) * exp(-dot(body, body))));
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
  vec2 s = p - vec2(520.0, 834.0);
  float column = smoothstep(14.0 + 0.20 * -s.y, 0.0, abs(s.x + 9.0 * sin(s.y * 0.03 + moment * TAU) * min(1.0, -s.y / 60.0)));
  float steam = column * smoothstep(0.0, -18.0, s.y) * smoothstep(-150.0, -30.0, s.y) * smoothstep(0.25, 0.8, rising(s * vec2(0.055, 0.028), 7));
  c.rgb += vec3(0.34, 0.35, 0.34) * steam;
  color = vec4(onPaper(develop(c.rgb), p, 0.016), 1.0);
}`,
      },
    ],
  };
}
