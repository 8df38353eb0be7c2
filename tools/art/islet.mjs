// The islet with its ring of stones, for a scene that has `land`. Its place and its top are in metres.
export const isletAt = (ISLET) => `
const vec3 ISLET = vec3(${ISLET.x}, 0.0, ${ISLET.z});
float mound(vec2 p) {
  vec2 q = p - ISLET.xz; float r = length(q) + 0.10 * (noise(q * 3.0) - 0.5);
  float top = ${ISLET.top} + 0.045 * (1.0 - r * r) + 0.03 * (noise(q * 7.0) - 0.5);
  float bed = -0.30 - 0.16 * smoothstep(1.3, 2.4, r) + 0.05 * noise(p * 9.0) + 0.10 * smoothstep(3.4, 2.4, p.y);
  return mix(top, bed, smoothstep(1.04, 1.30, r));
}
float stone(vec3 p, vec3 r, vec3 extent) {
  vec3 q = p / extent; float d = length(q) - 1.0;
  for (int i = 0; i < 7; i++) {
    vec3 n = random3(ivec3(r * 9000.0) + i * 17) - 0.5;
    d = max(d, dot(q, normalize(n)) - 0.68 - 0.2 * r.z);
  }
  return d * min(extent.x, min(extent.y, extent.z));
}
// Stones lie in circles around the islet, and a few before the viewer's feet.
float stones(vec3 p) {
  float best = 1e3; vec2 q = p.xz - ISLET.xz;
  for (int circle = 0; circle < 3; circle++) {
    float count = circle == 0 ? 21.0 : circle == 1 ? 26.0 : 17.0;
    float k = floor(atan(q.y, q.x) / TAU * count);
    for (float j = -1.0; j <= 1.0; j++) {
      float slot = mod(k + j, count);
      vec3 r = random3(ivec3(int(slot), circle, 41));
      if (circle > 0 && r.x < 0.35) continue;
      float big = pow(random3(ivec3(int(slot), circle, 8)).y, 2.5);
      float angle = (k + j + 0.25 + 0.5 * r.y) / count * TAU;
      float reach = (circle == 0 ? 1.12 : circle == 1 ? 1.24 : 1.42) + 0.12 * (r.z - 0.5);
      float width = (circle == 0 ? 0.12 : circle == 1 ? 0.10 : 0.07) * (0.6 + 0.6 * r.x + 1.1 * big);
      vec3 at = vec3(cos(angle) * reach, circle == 0 ? 0.05 : circle == 1 ? 0.0 : -0.01, sin(angle) * reach);
      best = min(best, stone(p - ISLET - at, r, width * vec3(1.0 + 0.5 * r.z, 0.5 + 0.35 * r.y, 1.0)));
    }
  }
  for (int i = 0; i < 9; i++) {
    vec3 r = random3(ivec3(i, 77, 5)); float side = i % 2 == 0 ? -1.0 : 1.0;
    vec3 at = vec3(side * (0.80 + 0.30 * r.x), -0.03, 2.62 + 0.55 * r.y);
    best = min(best, stone(p - at, r, (0.07 + 0.12 * r.z) * vec3(1.2, 0.6, 1.0)));
  }
  return best;
}
float solid(vec3 p) { return min((p.y - mound(p.xz)) * 0.55, stones(p)); }

// Colour of the islet and the lake's bed in this direction; alpha is the height above the water.
vec4 lookNear(vec3 from, vec3 d) {
  float t = 2.2;
  // A view along the water may start within a stone: before the islet that is its dark foot, behind it nothing.
  vec3 start = from + d * t;
  if (solid(start) < 0.0) return start.z < ISLET.z ? vec4(0.12, 0.17, 0.16, 0.01) : vec4(0.0, 0.0, 0.0, -9.0);
  for (int i = 0; i < 170; i++) {
    float h = solid(from + d * t);
    if (h < 0.0006 * t) break;
    t += h * 0.8;
    if (t > 9.5) return vec4(0.0, 0.0, 0.0, -9.0);
  }
  vec3 p = from + d * t;
  Air a = weather();
  vec2 e = vec2(0.003, 0.0);
  vec3 n = normalize(vec3(solid(p + e.xyy) - solid(p - e.xyy), solid(p + e.yxy) - solid(p - e.yxy), solid(p + e.yyx) - solid(p - e.yyx)));
  n = normalize(n + 0.5 * (vec3(noise(p * 38.0), noise(p * 38.0 + 9.0), noise(p * 38.0 + 19.0)) - 0.5));
  vec3 sun = normalize(vec3(-0.55, 0.62, 0.42));
  float shadow = 1.0, s = 0.03;
  for (int i = 0; i < 22; i++) { float h = solid(p + n * 0.01 + sun * s); shadow = min(shadow, 9.0 * h / s); s += clamp(h, 0.015, 0.1); }
  float open = clamp(solid(p + n * 0.09) / 0.09, 0.0, 1.0) * 0.6 + 0.4;
  bool grass = (p.y - mound(p.xz)) * 0.55 < stones(p);
  float moss = smoothstep(0.35, 0.9, n.y + 0.7 * (clouds(p.xz * 9.0, 3) - 0.5)) * smoothstep(0.0, 0.08, p.y);
  vec3 rock = mix(vec3(0.33, 0.36, 0.34), vec3(0.56, 0.53, 0.47), clouds(p.xz * 14.0 + p.y * 20.0, 4));
  vec3 skin = grass ? mix(vec3(0.20, 0.29, 0.20), vec3(0.38, 0.45, 0.29), clouds(p.xz * 8.0, 4)) : mix(rock, vec3(0.33, 0.41, 0.28), moss * 0.6);
  if (grass && p.y < 0.02) {
    vec2 q = p.xz * 13.0; float edge = 9.0, tone = 0.0;
    for (int j = -1; j <= 1; j++) for (int i = -1; i <= 1; i++) {
      ivec2 c = ivec2(floor(q)) + ivec2(i, j); vec3 r = random3(ivec3(c, 2));
      float far = length((q - vec2(c) - r.xy) * vec2(1.0, 1.3)) / (0.6 + 0.5 * r.z);
      if (far < edge) { edge = far; tone = r.z; }
    }
    skin = mix(vec3(0.30, 0.33, 0.30), vec3(0.62, 0.58, 0.48), tone) * smoothstep(1.1, 0.35, edge);
  }
  skin *= mix(0.5, 1.0, smoothstep(0.005, 0.05, abs(p.y)));
  vec3 light = a.glow * 0.95 * max(dot(n, sun), 0.0) * clamp(shadow, 0.0, 1.0) + mix(a.haze * 0.62, mix(a.zenith, vec3(1.0), 0.35), 0.5 + 0.5 * n.y) * open;
  return vec4(skin * light, p.y);
}`;
