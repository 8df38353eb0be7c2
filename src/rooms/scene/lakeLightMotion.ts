import type { PresenceState } from "@/rooms/contract/vocabulary";

/** How a light shows what its person does. Sway and drift are in points. */
export interface LightMotion {
  brightness: number;
  core: number;
  glowScale: number;
  breathDepth: number;
  sway: number;
  drift: number;
}

export const LAKE_LIGHT_MOTION: Record<PresenceState, LightMotion> = {
  focus: { brightness: 1, core: 1, glowScale: 1, breathDepth: 0.26, sway: 0.25, drift: 0 },
  break: { brightness: 0.8, core: 0.62, glowScale: 1.1, breathDepth: 0.1, sway: 0, drift: 2.6 },
  away: { brightness: 0.5, core: 0.42, glowScale: 0.96, breathDepth: 0, sway: 0, drift: 0 },
};

/** The user's own place before they start. */
export const LAKE_SEAT_MOTION: LightMotion = {
  brightness: 0.62,
  core: 0.4,
  glowScale: 0.82,
  breathDepth: 0,
  sway: 0,
  drift: 0,
};

export function lakeLightMoment(previous: PresenceState, next: PresenceState): "return" | "round" | null {
  if (previous === "away" && next === "focus") return "return";
  return previous === "focus" && next === "break" ? "round" : null;
}
