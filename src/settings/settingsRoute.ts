export const SETTINGS_SECTION_IDS = [
  "rhythm",
  "environment",
  "wyla-companion",
  "notifications",
  "automatic-tagging",
  "appearance",
  "cards",
  "privacy-data",
  "watch",
  "support",
  "about",
] as const;

export type SettingsSectionId = (typeof SETTINGS_SECTION_IDS)[number];

/** A parameter that an address repeats arrives as a list. */
type RouteParam = string | string[] | undefined;

export function firstParam(value: RouteParam): string | undefined {
  return Array.isArray(value) ? value[0] : value;
}

export function parseSettingsSectionId(value: RouteParam): SettingsSectionId {
  return SETTINGS_SECTION_IDS.find((id) => id === firstParam(value)) ?? "rhythm";
}

export function parseSettingsBooleanParam(value: RouteParam): boolean {
  return firstParam(value) === "true";
}

/** What home knows of the timer; each page of the settings hands it on to the next. */
export interface CycleFlags {
  cycleActive: boolean;
  firstCycle: boolean;
}

export function parseCycleFlags(params: Record<string, RouteParam>): CycleFlags {
  return {
    cycleActive: parseSettingsBooleanParam(params.cycleActive),
    firstCycle: parseSettingsBooleanParam(params.firstCycle),
  };
}

export function toCycleParams({ cycleActive, firstCycle }: CycleFlags) {
  return { cycleActive: String(cycleActive), firstCycle: String(firstCycle) };
}
