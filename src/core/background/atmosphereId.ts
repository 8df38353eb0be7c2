import { asOneOf } from "@/core/parse";

/** The scenes behind the timer: a lake, and two companions at work. */
export const FOCUS_ATMOSPHERE_IDS = ["lake", "lian", "adam"] as const;
export type FocusAtmosphereId = (typeof FOCUS_ATMOSPHERE_IDS)[number];

export const DEFAULT_FOCUS_ATMOSPHERE_ID: FocusAtmosphereId = "lake";

export function parseFocusAtmosphereId(value: unknown): FocusAtmosphereId | null {
  return asOneOf(value, FOCUS_ATMOSPHERE_IDS);
}

export function isCompanionAtmosphere(id: FocusAtmosphereId): boolean {
  return id !== "lake";
}
