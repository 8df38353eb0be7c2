// The two companions and the rooms they are in, modelled as solid shapes and lit by lamp and window.
// A scene defines WOMAN (1 or 0) and WINDOW_SEAT (1 or 0).
export const room = `
const float LENS = 1063.0;
const float HORIZON = 600.0;

float blend(float a, float b, float k) { float h = max(k - abs(a - b), 0.0) / k; return min(a, b) - h * h * k * 0.25; }
float carve(float a, float b, float k) { return -blend(-a, b, k); }
float ball(vec3 p, vec3 r) { float k = length(p / r); return k * (k - 1.0) / length(p / (r * r)); }
float slab(vec3 p, vec3 r, float soft) { vec3 q = abs(p) - r + soft; return length(max(q, 0.0)) + min(max(q.x, max(q.y, q.z)), 0.0) - soft; }
float limb(vec3 p, vec3 a, vec3 b, float from, float to) {
  vec3 q = p - a, w = b - a; float h = clamp(dot(q, w) / dot(w, w), 0.0, 1.0);
  return length(q - w * h) - mix(from, to, h);
}
float disc(vec3 p, float r, float h, float soft) { vec2 q = vec2(length(p.xz) - r, abs(p.y) - h) + soft; return min(max(q.x, q.y), 0.0) + length(max(q, 0.0)) - soft; }
vec3 yaw(vec3 p, float a) { float c = cos(a), s = sin(a); return vec3(c * p.x - s * p.z, p.y, s * p.x + c * p.z); }
vec3 roll(vec3 p, float a) { float c = cos(a), s = sin(a); return vec3(c * p.x - s * p.y, s * p.x + c * p.y, p.z); }

const float WALL = 0.0, WOOD = 1.0, HEADWEAR = 2.0, CLOTH = 3.0, SKIN = 4.0, SHADE = 5.0, BRASS = 6.0, BOOK = 7.0, FRAME = 8.0, CUP = 9.0, PAPER = 10.0, CURTAIN = 11.0, LEAF = 12.0, CLAY = 13.0, CUSHION = 14.0;
vec2 nearer(vec2 a, vec2 b) { return a.x < b.x ? a : b; }

#if WINDOW_SEAT
const vec3 SEAT = vec3(-0.14, 0.02, 0.10);
const float TURN = -0.75, GLASS = 0.82;
const vec3 LAMP = vec3(-0.9, 1.5, -0.7);
const vec4 PANE = vec4(0.10, 1.62, 0.74, 0.86);      // centre and half size
#else
const vec3 SEAT = vec3(-0.12, 0.0, 0.07);
const float TURN = -0.50, GLASS = 1.30;
const vec3 LAMP = vec3(0.47, 1.14, 0.56);
const vec4 PANE = vec4(0.02, 1.62, 0.52, 0.66);
#endif

float folds(vec3 p, float count, float depth) {
  float around = atan(p.x, -p.z) + 0.7 * noise(p * 4.0);
  return depth * (sin(around * count + p.y * 9.0 + 3.0 * noise(p * 7.0 + 3.0)) + 0.6 * sin(around * count * 0.53 - p.y * 15.0));
}

// A shawl falls in soft lines that start at the neck and open towards the hem.
float drape(vec3 q) {
  vec2 w = vec2(q.x, 1.12 - q.y); float fan = atan(w.x, w.y + 0.10) * 9.0 + 1.6 * noise(q * 5.0);
  float line = 0.5 + 0.5 * sin(fan * 1.9); line = 1.0 - pow(line, 3.0);
  return 0.0105 * (line - 0.6) * smoothstep(0.05, 0.25, w.y) + 0.004 * sin(w.y * 38.0 + abs(q.x) * 26.0) * smoothstep(0.22, 0.08, w.y);
}

// A seated person facing away from the viewer.
vec2 person(vec3 p) {
  vec3 q = yaw(p - SEAT, TURN);
  float wide = WOMAN == 1 ? 0.90 : 1.06;
  vec3 m = vec3(abs(q.x), q.yz);
  float torso = limb(q, vec3(0, 0.50, -0.01), vec3(0, 0.90, 0.035), 0.175 * wide, 0.148 * wide);
  torso = blend(torso, limb(m, vec3(0, 0.985, 0.055), vec3(0.165 * wide, 0.975, 0.05), 0.072, 0.06), 0.09);
  float body = blend(torso, ball(q - vec3(0, 0.50, 0.02), vec3(0.20, 0.12, 0.19) * vec3(wide, 1, 1)), 0.14);
  body = blend(body, limb(m, vec3(0.10, 0.50, 0.05), vec3(0.13, 0.50, 0.45), 0.09, 0.08), 0.08);
#if WINDOW_SEAT
  // The gown spreads over the cushion.
  float hem = 0.34 + 0.025 * sin(atan(q.x, q.z) * 9.0 + 4.0 * noise(q * 6.0));
  body = blend(body, ball(q - vec3(0, 0.482, 0.06), vec3(hem, 0.045, hem)) * 0.8, 0.17);
  vec3 elbow = vec3(0.245, 0.735, 0.13), hand = vec3(0.045, 0.86, 0.30);
#else
  body = blend(body, ball(q - vec3(0, 0.24, 0.27), vec3(0.23, 0.36, 0.25)), 0.15);
  vec3 elbow = vec3(0.262, 0.800, 0.25), hand = vec3(0.09, 0.780, 0.47);
#endif
  float trunk = body;
  float arm = limb(m, vec3(0.185 * wide, 0.965, 0.05), elbow, 0.064, 0.052);
  arm = blend(arm, limb(m, elbow, hand, 0.053, 0.048), 0.05);
  body = blend(body, arm, 0.07);
  float creases = folds(q - vec3(0, 0.5, 0.05), 7.0, 0.0030 + 0.0075 * smoothstep(0.85, 0.5, q.y));
  float sleeve = smoothstep(0.0, 0.05, trunk) * 0.0045 * sin(m.y * 70.0 + m.x * 60.0 + q.z * 55.0 + 5.0 * noise(q * 8.0));
  float dress = body + creases + sleeve;
  vec2 found = vec2(dress, CLOTH);

  vec3 h = q - vec3(0.0, 1.205, 0.110);
#if WINDOW_SEAT
  h = roll(yaw(h, -0.22), 0.13);
#else
  h = roll(h, 0.05);
#endif
  float skin = limb(q, vec3(0, 1.02, 0.05), vec3(0, 1.14, 0.085), 0.055 * wide, 0.05 * wide);
  skin = blend(skin, ball(h - vec3(0, -0.012, 0.012), vec3(0.073, 0.105, 0.088)), 0.03);
  skin = min(skin, limb(m, hand, hand + vec3(-0.03, 0.0, 0.045), 0.033, 0.024));
#if WOMAN
  float veil = ball(h - vec3(0, 0.008, -0.006), vec3(0.090, 0.120, 0.108));
  float wrap = sin(h.y * 46.0 + 24.0 * abs(h.x + 0.03) + 3.0 * noise(h * 14.0)); veil += 0.0035 * wrap * smoothstep(0.07, -0.02, h.y);
  veil = blend(veil, limb(q, vec3(0, 1.13, 0.055), vec3(0, 1.035, 0.04), 0.085, 0.115), 0.07);
  // From the neck down it lies on the shoulders like a shawl, longest in the middle of the back.
  float edge = 0.74 + 0.42 * sqrt(q.x * q.x + 0.002) + 0.35 * max(q.z, 0.0) + 0.006 * sin(q.x * 60.0);
  float shawl = carve(body - 0.020 + drape(q), q.y - edge, 0.014);
  veil = blend(veil, shawl, 0.075);
  // The scarf leaves the face free.
  veil = carve(veil, ball(h - vec3(0, -0.015, 0.12), vec3(0.062, 0.085, 0.07)), 0.01);
  found = nearer(found, vec2(veil * 0.9, HEADWEAR + 0.4 * smoothstep(0.030, 0.024, q.y - edge) * step(0.016, q.y - edge)));
#else
  float vest = carve(torso - 0.021 - 0.014 * smoothstep(0.96, 1.03, q.y) - 0.02 * smoothstep(0.85, 0.66, q.y) + drape(q) * 0.7, min(q.y - 0.66, 1.092 - q.y + 0.2 * q.z), 0.008);
  vest = carve(vest, 0.178 * wide - abs(q.x) + 0.10 * smoothstep(0.9, 0.7, q.y), 0.012);
  found = nearer(found, vec2(vest * 0.9, CLOTH + 0.4));
  float hair = ball(h - vec3(0, 0.018, -0.008), vec3(0.084, 0.108, 0.103));
  hair = carve(hair, h.y + 0.052 - 0.35 * max(h.z + 0.02, 0.0) + 0.004 * noise(h * 90.0), 0.02);
  hair += 0.003 * noise(h * vec3(140.0, 60.0, 140.0));
  found = nearer(found, vec2(hair, HEADWEAR));
  vec3 e = vec3(abs(h.x), h.yz) - vec3(0.077, -0.012, 0.012);
  skin = blend(skin, ball(e, vec3(0.010, 0.028, 0.017)), 0.008);
  float collar = max(abs(length((q - vec3(0, 1.06, 0.068)).xz) - 0.061) - 0.005, abs(q.y - 1.084 - 0.1 * (q.z - 0.06)) - 0.019) - 0.004;
  found = nearer(found, vec2(collar, CLOTH));
#endif
  return nearer(found, vec2(skin, SKIN));
}

float tea(vec3 p) {
  p /= 1.25;
  float waist = 0.026 + 0.006 * cos(p.y * 95.0);
  return max(length(p.xz) - waist, abs(p.y) - 0.042) * 0.8;
}

vec2 furniture(vec3 p) {
  vec2 w = p.xy - PANE.xy;
  // The window: a round arch cut into the wall.
  float arch = w.y < PANE.w - PANE.z ? max(abs(w.x) - PANE.z, -w.y - PANE.w) : length(w - vec2(0, PANE.w - PANE.z)) - PANE.z;
  vec2 found = vec2(max(GLASS - 0.06 - p.z, -arch), WALL);
  float border = max(abs(arch) - 0.028, abs(p.z - GLASS + 0.07) - 0.03) - 0.004;
  float bars = min(abs(w.x), abs(w.y - (PANE.w - PANE.z)));
  bars = max(max(bars - 0.011, arch), abs(p.z - GLASS) - 0.015);
  float top = length(w - vec2(0, PANE.w - PANE.z));
  if (w.y > PANE.w - PANE.z) {
    float fan = abs(sin(atan(w.y - PANE.w + PANE.z, w.x) * 4.0)) * top * 0.25;
    bars = min(bars, max(max(min(fan, abs(top - PANE.z * 0.55)) - 0.007, arch), abs(p.z - GLASS) - 0.012));
  }
  found = nearer(found, vec2(min(border, bars), FRAME));
  found = nearer(found, vec2(slab(p - vec3(PANE.x, PANE.y - PANE.w - 0.02, GLASS - 0.10), vec3(PANE.z + 0.09, 0.022, 0.11), 0.008), FRAME));
  float hang = PANE.z + (WINDOW_SEAT == 1 ? 0.10 : 0.16);
  vec3 c = p - vec3(PANE.x, 1.3, GLASS - 0.17); float side = abs(c.x) - hang;
  float wave = 0.018 * sin(side * 52.0 + 1.5 * noise(p * 2.0)) + 0.012 * sin(side * 23.0 + p.y * 1.5);
  found = nearer(found, vec2(max(max(abs(c.z + wave) - 0.012, abs(side) - 0.13 - 0.03 * sin(p.y * 2.0)), c.y - 1.35) * 0.6, CURTAIN));
  found = nearer(found, vec2(limb(vec3(abs(c.x), c.yz), vec3(0, 1.36, 0), vec3(hang + 0.2, 1.36, 0), 0.013, 0.013), BRASS));
#if WINDOW_SEAT
  found = nearer(found, vec2(slab(p - vec3(0.0, 0.22, 0.35), vec3(1.6, 0.20, 0.45), 0.03), WOOD));
  found = nearer(found, vec2(slab(p - vec3(0.0, 0.45, 0.33), vec3(1.5, 0.055, 0.43), 0.05) + 0.004 * noise(p * 14.0), CUSHION));
  vec3 b = roll(yaw(p - vec3(-0.62, 0.68, 0.45), 0.5), 0.25);
  found = nearer(found, vec2(ball(b, vec3(0.23, 0.21, 0.10)) * 0.9, CUSHION));
  vec3 g = p - vec3(0.37, 0.768, 0.70);
  found = nearer(found, vec2(tea(g - vec3(0, 0.056, 0)), CUP));
  found = nearer(found, vec2(disc(g, 0.055, 0.004, 0.003), BRASS));
#else
  found = nearer(found, vec2(slab(p - vec3(0.0, 0.72, 0.68), vec3(0.95, 0.022, 0.36), 0.008), WOOD));
  found = nearer(found, vec2(slab(vec3(abs(p.x) - 0.86, p.y - 0.35, p.z - 0.68), vec3(0.03, 0.35, 0.3), 0.006), WOOD));
  // Lamp: foot, stem and a cloth shade that glows.
  vec3 l = p - vec3(LAMP.x, 0.742, LAMP.z);
  found = nearer(found, vec2(min(disc(l - vec3(0, 0.012, 0), 0.07, 0.012, 0.006), limb(l, vec3(0), vec3(0, 0.36, 0), 0.011, 0.008)), BRASS));
  float cone = abs(length(l.xz) - mix(0.135, 0.075, clamp((l.y - 0.30) / 0.17, 0.0, 1.0))) - 0.003;
  found = nearer(found, vec2(max(cone, abs(l.y - 0.385) - 0.085) * 0.85, SHADE));
  // Books, a glass of tea, an open notebook and a plant.
  for (int i = 0; i < 4; i++) {
    vec3 b = yaw(p - vec3(-0.56, 0.765 + 0.040 * float(i), 0.66), 0.25 * sin(float(i) * 2.3));
    found = nearer(found, vec2(slab(b, vec3(0.125 - 0.010 * float(i), 0.018, 0.09), 0.004), BOOK + 0.1 * float(i)));
  }
  found = nearer(found, vec2(slab(yaw(p - vec3(0.15, 0.749, 0.52), -0.5), vec3(0.17, 0.008, 0.12), 0.004), PAPER));
  found = nearer(found, vec2(tea(p - vec3(-0.33, 0.795, 0.50)), CUP));
  vec3 t = p - vec3(-0.60, 0.955, 0.66);
  found = nearer(found, vec2(max(length(t.xz) - 0.045 - 0.16 * t.y, abs(t.y) - 0.05) * 0.9, CLAY));
  for (int i = 0; i < 9; i++) {
    vec3 r = random3(ivec3(i, 3, 31)); float a = r.x * TAU;
    vec3 tip = vec3(cos(a) * (0.05 + 0.1 * r.y), 0.13 + 0.17 * r.z, sin(a) * 0.09);
    float stalk = limb(t, vec3(0, 0.04, 0), tip, 0.004, 0.003);
    found = nearer(found, vec2(min(stalk, ball(roll(t - tip, a), vec3(0.042, 0.019, 0.030))) * 0.8, LEAF));
  }
  // The chair's back rail.
  vec3 k = yaw(p - SEAT, TURN);
  float rail = max(abs(length(k.xz - vec2(0, 0.22)) - 0.45) - 0.014, abs(k.y - 0.70 + 0.3 * k.x * k.x) - 0.045) - 0.008;
  rail = max(rail, max(k.z, abs(k.x) - 0.24));
  float posts = limb(vec3(abs(k.x), k.yz), vec3(0.20, 0.70, -0.185), vec3(0.19, 0.0, -0.17), 0.016, 0.016);
  float spokes = limb(vec3(abs(k.x), k.yz), vec3(0.07, 0.70, -0.225), vec3(0.07, 0.42, -0.20), 0.009, 0.009);
  found = nearer(found, vec2(min(rail, min(posts, spokes)), WOOD));
#endif
  return found;
}

vec2 things(vec3 p) {
  vec2 found = furniture(p);
  float bound = length(p - SEAT - vec3(0, 0.85, 0.15)) - 0.75;
  return bound > 0.15 ? nearer(found, vec2(bound, CLOTH)) : nearer(found, person(p));
}

vec3 surface(float what, vec3 p) {
  if (what == WALL) return vec3(0.30, 0.33, 0.34) * (0.85 + 0.3 * clouds(p.xy * 4.0, 4));
  if (what == WOOD) return vec3(0.34, 0.20, 0.12) * (0.7 + 0.6 * noise(vec3(p.x * 3.0, p.y * 30.0, p.z * 40.0)));
  if (what >= HEADWEAR && what < CLOTH) return WOMAN == 1 ? mix(vec3(0.44, 0.57, 0.50), vec3(0.80, 0.66, 0.42), (what - HEADWEAR) * 2.0) : vec3(0.075, 0.055, 0.045);
  if (what > CLOTH && what < SKIN) return vec3(0.17, 0.22, 0.22);
  if (what == CLOTH) return WOMAN == 1 ? vec3(0.14, 0.22, 0.29) : vec3(0.60, 0.56, 0.49);
  if (what == SKIN) return vec3(0.56, 0.36, 0.25);
  if (what == SHADE) return vec3(0.9, 0.72, 0.45);
  if (what == BRASS) return vec3(0.55, 0.40, 0.20);
  if (what >= BOOK && what < FRAME) { float i = (what - BOOK) * 10.0; return 0.5 + 0.5 * cos(vec3(0.3, 1.4, 2.1) + i * 2.2) * vec3(0.35, 0.2, 0.2) - 0.22; }
  if (what == FRAME) return vec3(0.24, 0.16, 0.11);
  if (what == CUP) return vec3(0.62, 0.25, 0.09);
  if (what == PAPER) return vec3(0.80, 0.75, 0.65);
  if (what == CURTAIN) return vec3(0.30, 0.36, 0.35);
  if (what == LEAF) return vec3(0.16, 0.28, 0.17);
  if (what == CLAY) return vec3(0.50, 0.27, 0.17);
  return vec3(0.40, 0.24, 0.17) + 0.12 * step(0.5, fract(p.x * 4.0 + p.y)) * vec3(1.0, 0.8, 0.5);
}

float reach(vec3 from, vec3 d, float far, float soft) {
  float light = 1.0, t = 0.015 + 0.03 * random(ivec2(gl_FragCoord.xy));
  for (int i = 0; i < 40; i++) {
    vec2 h = things(from + d * t);
    if (h.y == SHADE) h.x = max(h.x, 0.05);
    light = min(light, soft * h.x / t); t += clamp(h.x, 0.012, 0.12);
    if (light < 0.01 || t > far) break;
  }
  return smoothstep(0.0, 1.0, light);
}

// What the eye meets; alpha 0 where it looks out of the window.
vec4 inside(vec2 pixelAt, vec3 eye) {
  vec3 d = normalize(vec3((pixelAt.x - 360.0) / LENS, (HORIZON - pixelAt.y) / LENS, 1.0));
  float t = 0.6; vec2 h;
  for (int i = 0; i < 240; i++) {
    vec3 p = eye + d * t; h = things(p);
    if (h.x < 0.0007 * t) break;
    t += h.x * 0.75;
    if (p.z > GLASS + 0.03) return vec4(0.0);
  }
  vec3 p = eye + d * t; vec2 e = vec2(0.0016, 0.0);
  vec3 n = normalize(vec3(things(p + e.xyy).x - things(p - e.xyy).x, things(p + e.yxy).x - things(p - e.yxy).x, things(p + e.yyx).x - things(p - e.yyx).x));
  vec3 skin = surface(h.y, p);
  float open = clamp(things(p + n * 0.05).x / 0.05, 0.0, 1.0) * 0.5 + clamp(things(p + n * 0.16).x / 0.16, 0.0, 1.0) * 0.5;

  vec3 toLamp = LAMP - p; float far = length(toLamp); toLamp /= far;
  float wrap = max((dot(n, toLamp) + 0.15) / 1.15, 0.0);
#if WINDOW_SEAT
  vec3 warm = vec3(1.0, 0.60, 0.30) * 0.85 * wrap / (0.5 + far * far) * reach(p + n * 0.01, toLamp, far, 5.0);
  vec3 cool = vec3(0.42, 0.56, 0.68) * 0.9;
#else
  float shaded = smoothstep(0.0, 0.25, abs(toLamp.y) - 0.25) * 0.75 + 0.25;
  vec3 warm = vec3(1.0, 0.60, 0.28) * 0.42 * shaded * wrap / (0.05 + far * far) * reach(p + n * 0.01, toLamp, far - 0.14, 7.0);
  vec3 cool = vec3(0.26, 0.40, 0.58) * 0.55;
#endif
  vec3 out1 = vec3(PANE.x + 0.15, PANE.y + 0.1, GLASS - 0.02) - p; float gap = length(out1); out1 /= gap;
  cool *= max((dot(n, out1) + 0.2) / 1.2, 0.0) / (0.35 + gap * gap) * (h.y == WALL ? 0.3 : reach(p + n * 0.01, out1, gap - 0.2, 3.0));
  vec3 fill = mix(vec3(0.045, 0.060, 0.085), vec3(0.085, 0.085, 0.095), 0.5 + 0.5 * n.y) * open;
  vec3 key = vec3(0.30, 0.20, 0.13) * 0.55 * max(dot(n, normalize(vec3(-0.7, 0.55, -0.6))), 0.0) * (0.3 + 0.7 * open);
  float edge = pow(1.0 - max(dot(n, -d), 0.0), 3.0);
  vec3 c = skin * (warm + cool + fill + key) * 1.5;
  if (h.y >= HEADWEAR && h.y <= SKIN) c += edge * (warm * 0.6 + cool * 0.6 + vec3(0.10, 0.15, 0.21) * smoothstep(-0.2, 0.7, n.y)) * (0.3 + skin);
  if (h.y == SHADE) c = mix(vec3(1.0, 0.62, 0.27), vec3(1.0, 0.86, 0.58), smoothstep(1.25, 1.08, p.y)) * 0.95;
  float brim = smoothstep(-0.021, -0.017, p.y - (WINDOW_SEAT == 1 ? 0.8765 : 0.8475));
  if (h.y == CUP) c = brim > 0.5 ? c * 0.6 + vec3(0.16, 0.20, 0.22) : c * 0.5 + mix(vec3(0.42, 0.13, 0.03), vec3(0.75, 0.42, 0.16), pow(max(-n.z, 0.0), 2.0)) * 0.55 + edge * vec3(0.5, 0.45, 0.38);
  return vec4(c, 1.0);
}
`;

// The town beyond the glass: domes, a minaret, palms and a few lit windows.
export const town = `
// Height of the roofs, and in y how far up windows may be lit.
vec2 skyline(vec2 p) {
  float roof = 0.0, houses = 0.0;
  for (int i = 0; i < 15; i++) {
    vec3 r = random3(ivec3(i, 4, 22)); float x = p.x * 6.0 - (float(i) - 7.0) * 0.9 - r.x * 0.4;
    houses = max(houses, (0.08 + 0.17 * r.y) * step(abs(x), 0.35 + 0.3 * r.z));
  }
  roof = houses;
  float dome = p.x - 0.17; if (abs(dome) < 0.12) roof = max(roof, 0.25 + pow(max(0.0, 1.0 - dome * dome / 0.0144), 0.6) * 0.13);
  if (abs(dome) < 0.14) roof = max(roof, 0.25);
  roof = max(roof, 0.44 - abs(dome) * 9.0);
  float tower = abs(p.x + 0.24); if (tower < 0.024) roof = max(roof, 0.50);
  if (tower < 0.034 && p.y > 0.405) roof = max(roof, 0.425);
  if (tower < 0.017) roof = max(roof, 0.50 + 0.075 * (1.0 - tower / 0.017));
  for (int i = 0; i < 3; i++) {
    vec2 q = p - vec2(i == 0 ? -0.40 : i == 1 ? 0.37 : -0.07, i == 1 ? 0.30 : 0.24); float far = length(q);
    float frond = 0.085 * (0.12 + 0.88 * pow(abs(sin(atan(q.y + 7.0 * q.x * q.x, q.x) * 5.5 + float(i))), 1.4));
    if (far < frond || (abs(q.x + 0.08 * q.y) < 0.005 && q.y < 0.0)) roof = max(roof, p.y + 0.01);
  }
  return vec2(roof, houses);
}
vec3 lights(vec2 q, vec2 roof) {
  vec2 w = q * vec2(38.0, 28.0); vec3 r = random3(ivec3(ivec2(floor(w)), 6)); vec2 f = abs(fract(w) - 0.5);
  return vec3(1.0, 0.60, 0.24) * step(0.80, r.x) * step(q.y + 0.03, roof.y) * smoothstep(0.26, 0.18, f.x) * smoothstep(0.34, 0.26, f.y) * (0.4 + 0.5 * r.y);
}
`;
