// The islet at first light, on which Wyla and his pot stand in the first conversation. In the finished picture
// their feet are on row 834, with grass from column 230 to 760; below lies calm, dark water for the words.
import { hillLayers, isletLayers, painter, viewOf } from "../story/view.mjs";

const view = viewOf({ horizon: 540, eye: 0.8, islet: { x: 0.2, z: 4.55, top: 0.12, radius: 1.15 } });

const FIRST_LIGHT =
  "Air(vec3(0.03, 0.14, 0.17), vec3(0.20, 0.40, 0.40), vec3(1.0, 0.72, 0.44), vec3(0.12, 0.28, 0.29), vec3(0.01, 0.05, 0.05), vec2(0.03, 0.05))";

export default {
  width: 720,
  height: 1560,
  pictures: [{ file: "onboarding-conversation-ground.jpg", enlarge: 852 / 720 }],
  layers: [
    ...hillLayers(view, "morning", FIRST_LIGHT),
    ...isletLayers(view),
    {
      name: "painting",
      shader: `
vec3 hills(vec2 p) { return at(morningHills, p).rgb; }
${painter(view)}
void main() {
  vec2 p = place(); float far = fromMiddle(p);
  vec3 hour = vec3(0.30, 0.42, 0.42), c = hills(p);
  if (p.y > HORIZON) c = nightWater(p, ripples(p) * 0.5, vec3(0.012, 0.06, 0.06), hour);
  else c += stars(p) * smoothstep(260.0, 60.0, p.y) * 0.45;
  c = mix(c, hills(vec2(p.x, HORIZON - 14.0)) * 0.7 + vec3(0.19, 0.24, 0.23), mistAt(p));
  c = withIslet(c, p, hour + vec3(1.0, 0.72, 0.36) * 0.75 / (1.0 + far * far * 1.4));
  c = mix(c, vec3(0.016, 0.06, 0.056), 0.85 * smoothstep(760.0, 960.0, p.y));
  color = vec4(onPaper(c, p, 0.011), 1.0);
}`,
    },
  ],
};
