// The three stills of the quick minute; `moment` chooses one. Made by tools/art/quickMoods.mjs.
// Each has its one light where the breath ring stands, and stays dark below for the captions.
const paint = `
const vec2 LIGHT = vec2(360.0, 600.0);
float bell(float d, float width) { return exp(-d * d / (width * width)); }

vec3 stars(vec2 p, float share) {
  vec3 r = random3(ivec3(ivec2(floor(p / 34.0)), 3));
  float d = length(fract(p / 34.0) - (0.15 + 0.7 * r.xy)) * 34.0;
  return vec3(0.8, 0.87, 1.0) * bell(d, 1.0) * step(1.0 - share, r.z) * (0.2 + 0.6 * r.x);
}

// The water mirrors the sky without the moon itself, whose light it spreads into a path.
vec3 nightSky(vec2 p, bool isMirrored) {
  float d = max(distance(p, LIGHT), isMirrored ? 110.0 : 0.0);
  vec3 c = mix(vec3(0.02, 0.045, 0.09), vec3(0.08, 0.19, 0.27), pow(clamp(p.y / 690.0, 0.0, 1.0), 2.0));
  c += vec3(0.2, 0.27, 0.3) * exp(-d / 170.0) + vec3(0.5, 0.5, 0.42) * exp(-d / 42.0);
  float cloud = smoothstep(0.48, 0.78, clouds(p * vec2(0.0028, 0.013) + 4.0, 5)) * smoothstep(120.0, 420.0, p.y);
  c += stars(p, 0.2) * smoothstep(120.0, 420.0, d) * (1.0 - cloud);
  c += cloud * (vec3(0.03, 0.045, 0.06) + vec3(0.3, 0.33, 0.32) * exp(-d / 170.0));
  c = mix(c, vec3(0.98, 0.96, 0.87) - 0.16 * smoothstep(0.4, 0.7, clouds(p * 0.06, 3)), smoothstep(28.0, 24.0, d));
  float aside = length(vec2(p.x - LIGHT.x, 30.0));
  c = mix(c, vec3(0.075, 0.16, 0.22), smoothstep(-1.0, 1.0, p.y - 690.0 + clouds(vec2(p.x * 0.006, 2.0), 4) * (20.0 + aside * 0.42)));
  return mix(c, vec3(0.03, 0.08, 0.12), smoothstep(-1.0, 1.0, p.y - 692.0 + clouds(vec2(p.x * 0.011, 9.0), 5) * max(0.0, aside - 90.0) * 0.3));
}

vec3 water(vec2 p) {
  if (p.y < 690.0) return nightSky(p, false);
  float near = p.y - 690.0;
  vec2 q = vec2((p.x - LIGHT.x) / (near * 0.3 + 40.0), 30.0 * log(near + 26.0));
  float swell = clouds(q, 3) - 0.44;
  vec3 c = 0.62 * nightSky(vec2(p.x + swell * (20.0 + near * 0.3), 688.0 - near + swell * near * 0.9), true);
  float path = bell(p.x - LIGHT.x + swell * near * 0.7, 30.0 + near * 0.2);
  c += vec3(0.8, 0.8, 0.68) * path * (0.12 + 0.75 * smoothstep(0.02, 0.26, swell)) * exp(-near / 120.0);
  return c + vec3(0.02, 0.04, 0.05) * swell;
}

vec3 wood(vec2 p) {
  float d = distance(p, LIGHT);
  vec3 mist = vec3(0.02, 0.06, 0.055) + vec3(0.13, 0.28, 0.2) * exp(-d / 300.0) + vec3(0.42, 0.36, 0.14) * exp(-d / 105.0);
  vec3 c = mist * (0.9 + 0.35 * clouds(p * 0.005, 4));
  for (int row = 0; row < 4; row++) {
    float k = float(row), gap = 52.0 + k * k * 20.0 + k * 14.0, ground = 700.0 + k * 42.0 + k * k * 9.0;
    float x = p.x - LIGHT.x + (noise(vec2(p.y * 0.0035, k * 7.0 + p.x * 0.006)) - 0.5) * 34.0;
    vec3 r = random3(ivec3(int(floor(x / gap)), row, 5));
    float middle = (floor(x / gap) + 0.3 + 0.4 * r.x) * gap;
    float stout = (3.0 + k * 4.6) * (0.7 + 0.6 * r.y) * (0.55 + p.y / 1100.0 + 0.8 * exp((p.y - ground) / 26.0));
    float trunk = smoothstep(1.6, -1.6, abs(x - middle) - stout) * step(55.0 + k * 42.0, abs(middle));
    float floorLine = ground + 36.0 * (clouds(vec2(p.x * 0.009, k * 3.0), 5) - 0.5) - abs(x) * 0.05;
    float crown = smoothstep(0.0, 0.03, clouds(p * (0.03 - k * 0.005) + k * 9.0, 5) - (p.y + 110.0 + k * 55.0 - abs(x) * 0.45) / 760.0);
    float solid = max(max(trunk, crown), smoothstep(-3.0, 3.0, p.y - floorLine));
    c = mix(c, mix(mist, vec3(0.008, 0.024, 0.024), 0.26 + 0.21 * k), solid);
  }
  for (int i = 0; i < 130; i++) {
    vec3 r = random3(ivec3(i, 11, 2));
    float away = 34.0 + 400.0 * pow(r.x, 1.9), angle = r.y * TAU;
    float m = distance(p, LIGHT + away * vec2(cos(angle), 0.8 * sin(angle))), size = 1.1 + 2.0 * r.z * r.z;
    c += vec3(1.0, 0.86, 0.45) * (0.8 * bell(m, size) + 0.12 * bell(m, size * 4.0)) * (1.0 - 0.75 * r.x);
  }
  return c + vec3(1.0, 0.88, 0.56) * (0.62 * bell(d, 17.0) + 0.3 * exp(-d / 42.0));
}

vec3 dawn(vec2 p) {
  float d = distance(p, LIGHT), h = clamp(p.y / 650.0, 0.0, 1.0);
  vec3 c = mix(vec3(0.07, 0.1, 0.2), vec3(0.36, 0.27, 0.38), smoothstep(0.0, 0.75, h));
  c = mix(c, vec3(0.84, 0.48, 0.32), pow(h, 4.5));
  vec3 glow = vec3(0.36, 0.27, 0.1) * exp(-length((p - LIGHT) * vec2(0.6, 1.0)) / 95.0);
  float cloud = smoothstep(0.5, 0.75, clouds(p * vec2(0.0026, 0.017) + 21.0, 5)) * bell(p.y - 420.0, 170.0);
  c = mix(c + glow, vec3(0.95, 0.58, 0.44) * (0.45 + 0.6 * h), cloud * 0.65) + stars(p, 0.1) * smoothstep(300.0, 0.0, p.y);
  c = mix(c, vec3(1.0, 0.95, 0.78), max(smoothstep(31.0, 23.0, d), 0.6 * bell(d, 52.0)));
  for (int row = 0; row < 6; row++) {
    float k = float(row);
    float ridge = 640.0 + k * 30.0 + k * k * 9.0 - (clouds(vec2(p.x * (0.006 - k * 0.0006) + k * 5.3, k * 2.0), 5) - 0.35) * (40.0 + k * 22.0) - abs(p.x - LIGHT.x) * 0.1;
    vec3 hill = mix(vec3(0.5, 0.31, 0.34), vec3(0.025, 0.04, 0.06), pow(k / 5.0, 0.5)) + glow * 0.55 * (1.0 - k / 6.0);
    hill += vec3(0.17, 0.11, 0.1) * smoothstep(0.0, 70.0 + k * 16.0, p.y - ridge) * (1.0 - k / 5.0);
    c = mix(c, hill, smoothstep(-1.2, 1.2, p.y - ridge));
  }
  return c;
}

void main() {
  vec2 p = place();
  vec3 c = moment < 0.25 ? water(p) : moment < 0.75 ? wood(p) : dawn(p);
  c *= 1.0 - 0.55 * smoothstep(720.0, 1150.0, p.y);
  color = vec4(onPaper(c, p, 0.007), 1.0);
}`;

/**
 * A moment below 0.25 paints the water, one below 0.75 the wood and the rest the dawn, so 0, 0.5
 * and 1 choose them clearly. LIGHT is a fixed point in the middle of 720 columns, so a new width
 * would need a new LIGHT. The mirrored sky keeps its distance from LIGHT at 110 or more, beyond
 * the moon's edge at 28, so no second moon appears in the water. The wood's four rows are laid
 * from far to near, with cover rising from 0.26 to 0.89. Brightness falls from full at row 720 to
 * 0.45 at row 1150.
 */
export default { width: 720, height: 1280, layers: [{ name: "picture", shader: paint }] };
