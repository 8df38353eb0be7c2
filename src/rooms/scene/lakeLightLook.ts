import { LAKE_LIGHT_COUNT } from "@/rooms/contract/vocabulary";
import { phaseFor } from "@/rooms/geometry/phaseFor";

// oxfmt-ignore
export const lakeLightColors = [
  "#FFC15E", "#FFE7CB", "#FFA54C", "#FFE08C", "#FFB383", "#EEC596", "#F59A62", "#FFD49C",
];
// oxfmt-ignore
export const lakeHaloColorsDark = [
  "#E99A3E", "#ECC9A2", "#E3842E", "#E9C056", "#E8935E", "#D2A470", "#DA7A44", "#EEB674",
];
/** How each light leans inside a room, where all take the room's colour. */
const WARMTH = [0, 0.7, -0.7, 1, -1, 0.35, -0.35, 0.85];

export const lakeSceneColors = {
  core: "#FFF6E2",
  warmRipple: "#FFE0B0",
  waveSheen: "#FFC98A",
  mistLight: "#F7F4EC",
  mistDark: "#0F1E1C",
  labelLight: "#1E3A33",
  labelDark: "#F5EEDF",
  pillLight: "rgba(250, 252, 250, 0.86)",
  pillDark: "rgba(15, 30, 28, 0.82)",
} as const;

/** The core's share of a light's size, and its height to its width. */
export const LAKE_CORE_SCALE = 0.32;
export const CORE_ASPECT = 1.375;

export interface LightLook {
  color: string;
  coreScale: number;
  haloDark: string;
}

export function lightTint(light: number): number {
  if (!Number.isFinite(light)) return 0;
  return ((Math.round(light) % LAKE_LIGHT_COUNT) + LAKE_LIGHT_COUNT) % LAKE_LIGHT_COUNT;
}

/** A room that has chosen no colour has the same one on every device. */
export function roomLightTint({ code, lightColor }: { code: string; lightColor: number | null }): number {
  return lightTint(lightColor ?? Math.floor(phaseFor(code) * LAKE_LIGHT_COUNT));
}

/** Towards orange, or with a negative amount towards cream. */
export function shiftWarmth(color: string, amount: number): string {
  const share = Math.min(1, 2.5 * Math.abs(amount));
  const channels = (amount >= 0 ? [255, 150, 60] : [255, 244, 226]).map((target, index) => {
    const channel = Number.parseInt(color.slice(1 + 2 * index, 3 + 2 * index), 16);
    return Math.round(channel + (target - channel) * share)
      .toString(16)
      .padStart(2, "0");
  });
  return `#${channels.join("").toUpperCase()}`;
}

export function lakeLightLook(light: number, tint: number | null = null): LightLook {
  const isTinted = tint !== null && Number.isFinite(tint);
  const index = lightTint(isTinted ? tint : light);
  const warmth = isTinted ? WARMTH[lightTint(light)]! : 0;
  return {
    color: shiftWarmth(lakeLightColors[index]!, 0.04 * warmth),
    coreScale: LAKE_CORE_SCALE * (1 + 0.06 * warmth),
    haloDark: shiftWarmth(lakeHaloColorsDark[index]!, 0.04 * warmth),
  };
}
