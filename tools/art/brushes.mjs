// GLSL that every scene draws with: noise, water, a painter's filter and paper grain.
export const common = `#version 300 es
precision highp float;
precision highp int;
precision highp sampler2D;
uniform vec2 size;      // the picture in its own units, whatever the resolution
uniform float pixel;    // units per drawn pixel
uniform float moment;   // place in the loop, 0 to 1
uniform float seconds;  // how long the loop lasts
out vec4 color;
const float TAU = 6.2831853;

// Position in picture units, y downwards from the top.
vec2 place() { return vec2(gl_FragCoord.x * pixel, size.y - gl_FragCoord.y * pixel); }
vec4 at(sampler2D layer, vec2 p) { return texture(layer, vec2(p.x, size.y - p.y) / size); }

uvec3 scramble(uvec3 v) {
  v = v * 1664525u + 1013904223u;
  v.x += v.y * v.z; v.y += v.z * v.x; v.z += v.x * v.y;
  v ^= v >> 16u;
  v.x += v.y * v.z; v.y += v.z * v.x; v.z += v.x * v.y;
  return v;
}
vec3 random3(ivec3 cell) { return vec3(scramble(uvec3(cell + 70000)) >> 8u) / 16777216.0; }
float random(ivec2 cell) { return random3(ivec3(cell, 7)).x; }

float noise(vec2 p) {
  ivec2 i = ivec2(floor(p)); vec2 f = fract(p); f = f * f * f * (f * (f * 6.0 - 15.0) + 10.0);
  return mix(mix(random(i), random(i + ivec2(1, 0)), f.x), mix(random(i + ivec2(0, 1)), random(i + ivec2(1, 1)), f.x), f.y);
}
float noise(vec3 p) {
  ivec3 i = ivec3(floor(p)); vec3 f = fract(p); f = f * f * (3.0 - 2.0 * f);
  vec4 a = vec4(random3(i).x, random3(i + ivec3(1, 0, 0)).x, random3(i + ivec3(0, 1, 0)).x, random3(i + ivec3(1, 1, 0)).x);
  i.z += 1;
  vec4 b = vec4(random3(i).x, random3(i + ivec3(1, 0, 0)).x, random3(i + ivec3(0, 1, 0)).x, random3(i + ivec3(1, 1, 0)).x);
  vec4 c = mix(a, b, f.z); vec2 d = mix(c.xz, c.yw, f.x);
  return mix(d.x, d.y, f.y);
}
// Noise that changes with the loop and comes back to itself after the given number of changes.
float living(vec2 p, int changes) {
  float z = moment * float(changes); int k = int(floor(z)); float f = z - float(k); f = f * f * (3.0 - 2.0 * f);
  ivec2 i = ivec2(floor(p)); vec2 g = fract(p); g = g * g * (3.0 - 2.0 * g);
  int a = k % changes, b = (k + 1) % changes;
  #define CORNER(u, v) mix(random3(ivec3(i + ivec2(u, v), a)).x, random3(ivec3(i + ivec2(u, v), b)).x, f)
  return mix(mix(CORNER(0, 0), CORNER(1, 0), g.x), mix(CORNER(0, 1), CORNER(1, 1), g.x), g.y);
}
const mat2 turn = mat2(0.8, 0.6, -0.6, 0.8);
float clouds(vec2 p, int octaves) {
  float sum = 0.0, part = 0.5;
  for (int i = 0; i < octaves; i++) { sum += part * noise(p); p = turn * p * 2.03 + 11.7; part *= 0.5; }
  return sum;
}
float livingClouds(vec2 p, int changes) {
  return 0.55 * living(p, changes) + 0.28 * living(turn * p * 2.1 + 5.0, changes + 1) + 0.17 * living(p * 4.3 + 9.0, changes + 2);
}

// The tooth of the paper, the same in every frame: cheap to encode, and gradients do not band.
vec3 onPaper(vec3 c, vec2 p, float strength) {
  vec2 q = floor(p / pixel);
  float tooth = random(ivec2(q)) + random(ivec2(q) + 991) - 1.0;
  float weave = noise(p * 0.45) - 0.5;
  return c + (tooth * 0.7 + weave * 0.8) * strength;
}

// Smooths small detail and keeps edges, as a broad brush does: of eight directions the calmest wins.
vec4 brushed(sampler2D layer, vec2 p, float radius) {
  vec4 sum = vec4(0.0); float weights = 0.0;
  float bend = (noise(p * 0.03) - 0.5) * 3.0;
  for (int k = 0; k < 8; k++) {
    float angle = (float(k) + bend) * TAU / 8.0;
    vec2 along = vec2(cos(angle), sin(angle)), across = vec2(-along.y, along.x);
    vec4 mean = vec4(0.0); vec3 square = vec3(0.0); float n = 0.0;
    for (int i = 0; i < 5; i++) for (int j = -2; j <= 2; j++) {
      if (abs(j) > i + 1) continue;
      vec4 s = at(layer, p + radius * (along * float(i) * 0.25 + across * float(j) * 0.16));
      mean += s; square += s.rgb * s.rgb; n += 1.0;
    }
    mean /= n; square = abs(square / n - mean.rgb * mean.rgb);
    float w = 1.0 / (1e-7 + pow(square.r + square.g + square.b, 3.0) * 4e5);
    sum += mean * w; weights += w;
  }
  return sum / weights;
}
`;
