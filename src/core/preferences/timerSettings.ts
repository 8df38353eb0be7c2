/*
 * Defines the timer's settings, its presets and their limits, and derives names and durations from
 * them. Settings arise in two ways: createVererazuSettings copies a preset, and
 * parseStoredVererazuSettings rebuilds them from unknown data. The parser falls back on the calm
 * preset for open timers and clamps the rest against the shared limits. The duration functions
 * share one way of counting rounds, so a value of 0 does not wipe out the focus time.
 */
import { clamp } from "@/core/clamp";
import { asBoolean, asFields, asFinite, asOneOf } from "@/core/parse";
import { appStrings } from "@/core/texts/appStrings";

type VererazuPresetId = "icebreaker" | "flow" | "balanced" | "quickWins" | "calm";
type TimerKind = "structured" | "open";

export interface VererazuSettings {
  /** The preset it came from; "custom" once a value was changed by hand. */
  modeId: VererazuPresetId | "custom";
  timerKind: TimerKind;
  focusMinutes: number;
  shortBreakMinutes: number;
  /** 0: the cycle completes without a long break. */
  longBreakMinutes: number;
  roundsBeforeLongBreak: number;
  longBreakSilent: boolean;
  autoStartFocusRounds: boolean;
}

/**
 * The parser applies these through clampTo; the names of the entries are the keys that clampTo
 * accepts.
 */
export const VERERAZU_LIMITS = {
  focusMinutes: { min: 1, max: 120 },
  shortBreakMinutes: { min: 1, max: 30 },
  longBreakMinutes: { min: 0, max: 60 },
  roundsBeforeLongBreak: { min: 1, max: 8 },
  /** The open timer's break. */
  quietLongBreakMinutes: { min: 1, max: 30 },
} as const;

/** The longest focus that a restored timer session may carry. */
export const MAX_TIMER_MINUTES = 120;

export interface VererazuPreset {
  id: VererazuPresetId;
  /** A glyph of the Material Design Icons. */
  icon: string;
  title: string;
  /**
   * The mode is left out because createVererazuSettings adds it from the preset's id.
   */
  settings: Omit<VererazuSettings, "modeId">;
}

/**
 * Read once when the module loads, so the presets keep the titles they were given then.
 */
const { modes, settings: settingsStrings } = appStrings.vererazu;

/**
 * Presets are not clamped: calm has 0 rounds and a short break of 0, both below the limits of a
 * structured timer.
 */
export const vererazuPresets: readonly VererazuPreset[] = [
  {
    id: "icebreaker",
    icon: "snowflake-melt",
    title: modes.breakTheIce.title,
    settings: structured(10, 2, 10, 3),
  },
  {
    id: "flow",
    icon: "waves-arrow-right",
    title: modes.flow.title,
    settings: { ...structured(50, 10, 30, 2), longBreakSilent: true },
  },
  { id: "balanced", icon: "scale-balance", title: modes.balanced.title, settings: structured(25, 5, 0, 4) },
  {
    id: "quickWins",
    icon: "lightning-bolt-outline",
    title: modes.quickWin.title,
    settings: structured(15, 3, 15, 5),
  },
  {
    id: "calm",
    icon: "weather-night",
    title: modes.calm.title,
    settings: { ...structured(90, 0, 25, 0), longBreakSilent: true, timerKind: "open" },
  },
];

export const DEFAULT_VERERAZU_PRESET_ID: VererazuPresetId = "balanced";

/**
 * The numbers go in as focus, short break, long break, rounds: structured(25, 5, 0, 4) is four
 * rounds of 25 with breaks of 5 and no long break.
 */
function structured(
  focusMinutes: number,
  shortBreakMinutes: number,
  longBreakMinutes: number,
  roundsBeforeLongBreak: number,
): VererazuPreset["settings"] {
  return {
    timerKind: "structured",
    focusMinutes,
    shortBreakMinutes,
    longBreakMinutes,
    roundsBeforeLongBreak,
    longBreakSilent: false,
    autoStartFocusRounds: false,
  };
}

/** The default preset stands in for an unknown id. */
export function getVererazuPreset(id: string): VererazuPreset {
  const find = (wanted: string) => vererazuPresets.find((preset) => preset.id === wanted);
  // The assertion holds as long as the default id is in the list; removing that preset would
  // return undefined for unknown ids.
  return find(id) ?? find(DEFAULT_VERERAZU_PRESET_ID)!;
}

export function createVererazuSettings(presetId: string): VererazuSettings {
  const preset = getVererazuPreset(presetId);
  // The mode is the id of the preset found, not the one asked for, so "gone" gives "balanced".
  return { modeId: preset.id, ...preset.settings };
}

/** One short round and no long break, for someone's very first cycle. */
export function firstCycleSettings(): VererazuSettings {
  // The mode stays "icebreaker" although two values differ from that preset.
  return { ...createVererazuSettings("icebreaker"), roundsBeforeLongBreak: 1, longBreakMinutes: 0 };
}

export function getVererazuModeName(settings: VererazuSettings): string {
  return settings.modeId === "custom"
    ? settingsStrings.customModeTitle
    : getVererazuPreset(settings.modeId).title;
}

/** One line about the timer: its rounds and their length. */
export function getVererazuModeSummary(settings: VererazuSettings): string {
  return settings.timerKind === "open"
    ? settingsStrings.openTimerSummary
    : modes.selectorSummary(settings.focusMinutes, roundsOf(settings));
}

export function hasShortBreakBetweenRounds(settings: VererazuSettings): boolean {
  // Uses the raw count: both 0 and 1 mean that no break falls between rounds.
  return settings.roundsBeforeLongBreak > 1;
}

export function getStructuredFocusDurationMinutes(settings: VererazuSettings): number {
  return settings.focusMinutes * roundsOf(settings);
}

export function getStructuredCycleDurationMinutes(settings: VererazuSettings): number {
  // Breaks lie between rounds, so there is one fewer of them. For flow: 50 × 2 + 10 × 1 + 30 =
  // 140.
  return (
    getStructuredFocusDurationMinutes(settings) +
    settings.shortBreakMinutes * (roundsOf(settings) - 1) +
    settings.longBreakMinutes
  );
}

function roundsOf(settings: VererazuSettings): number {
  // The calm preset stores 0 rounds, which would otherwise give 0 focus minutes and a negative
  // count of breaks.
  return Math.max(1, settings.roundsBeforeLongBreak);
}

export function normalizeVererazuDurationMinutes(value: number, min: number, max: number): number {
  // Rounding comes first, so the result is whole and within whole-number limits: 8.6 rounds become
  // 9 and then 8.
  return clamp(Math.round(value), min, max);
}

/**
 * "calm" is absent because the parser has dealt with it before it looks here.
 */
const STRUCTURED_MODES = ["balanced", "custom", "flow", "icebreaker", "quickWins"] as const;

/** Settings from storage, a saved session or a backup: out-of-range numbers are clamped, anything else wrong gives null. */
export function parseStoredVererazuSettings(value: unknown): VererazuSettings | null {
  const stored = asFields(value);
  if (!stored) return null;
  const focusMinutes = asFinite(stored.focusMinutes);
  const shortBreakMinutes = asFinite(stored.shortBreakMinutes);
  const longBreakMinutes = asFinite(stored.longBreakMinutes);
  const roundsBeforeLongBreak = asFinite(stored.roundsBeforeLongBreak);
  const longBreakSilent = asBoolean(stored.longBreakSilent);
  // One unusable value refuses the whole record, even for an open timer, which does not use all of
  // these fields.
  if (
    focusMinutes === null ||
    shortBreakMinutes === null ||
    longBreakMinutes === null ||
    roundsBeforeLongBreak === null ||
    longBreakSilent === null
  ) {
    return null;
  }
  // Unlike the fields above, this one may be missing and then counts as off.
  const autoStartFocusRounds = asBoolean(stored.autoStartFocusRounds) ?? false;
  // Either sign is enough, so mode and kind cannot disagree in the result. Focus, rounds and
  // silence come from the calm preset; only automatic start and the break survive, the latter
  // within 1 to 30, so 45.4 becomes 30.
  if (stored.modeId === "calm" || stored.timerKind === "open") {
    return {
      ...createVererazuSettings("calm"),
      autoStartFocusRounds,
      longBreakMinutes: clampTo("quietLongBreakMinutes", longBreakMinutes),
    };
  }
  // An unknown mode becomes "custom" and keeps its numbers. A known one keeps its name even where
  // the numbers differ from the preset.
  return {
    modeId: asOneOf(stored.modeId, STRUCTURED_MODES) ?? "custom",
    timerKind: "structured",
    focusMinutes: clampTo("focusMinutes", focusMinutes),
    shortBreakMinutes: clampTo("shortBreakMinutes", shortBreakMinutes),
    longBreakMinutes: clampTo("longBreakMinutes", longBreakMinutes),
    roundsBeforeLongBreak: clampTo("roundsBeforeLongBreak", roundsBeforeLongBreak),
    longBreakSilent,
    autoStartFocusRounds,
  };
}

export function clampTo(limit: keyof typeof VERERAZU_LIMITS, value: number): number {
  return normalizeVererazuDurationMinutes(value, VERERAZU_LIMITS[limit].min, VERERAZU_LIMITS[limit].max);
}
