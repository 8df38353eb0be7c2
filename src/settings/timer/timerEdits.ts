/*
 * Pure edits of the timer settings, and the comparison that tells whether two of them differ.
 * Refused or needless edits return the very object that was passed in, so callers can compare by
 * identity.
 */
import { clampTo, VERERAZU_LIMITS, type VererazuSettings } from "@/core/preferences/timerSettings";

export type TimerNumber = "focusMinutes" | "shortBreakMinutes" | "longBreakMinutes" | "roundsBeforeLongBreak";

/** A changed number makes a preset the user's own timer. Gives the same settings back when nothing changes. */
export function updateSetting(settings: VererazuSettings, key: TimerNumber, value: number): VererazuSettings {
  const isOpen = settings.timerKind === "open";
  // The open timer takes only a new long break; its other numbers stay as they are.
  if (!Number.isFinite(value) || (isOpen && key !== "longBreakMinutes")) return settings;
  // The open timer's long break has its own limits: 45 becomes 30 there.
  const allowed = clampTo(isOpen ? "quietLongBreakMinutes" : key, value);
  if (allowed === settings[key]) return settings;
  return { ...settings, [key]: allowed, modeId: isOpen ? settings.modeId : "custom" };
}

export function changeRounds(settings: VererazuSettings, delta: 1 | -1): VererazuSettings {
  const { min, max } = VERERAZU_LIMITS.roundsBeforeLongBreak;
  const rounds = settings.roundsBeforeLongBreak + delta;
  return rounds < min || rounds > max ? settings : updateSetting(settings, "roundsBeforeLongBreak", rounds);
}

/**
 * A field left out of this list would be ignored by timerSettingsEqual.
 */
const FIELDS = [
  "modeId",
  "timerKind",
  "focusMinutes",
  "shortBreakMinutes",
  "longBreakMinutes",
  "roundsBeforeLongBreak",
  "longBreakSilent",
  "autoStartFocusRounds",
] as const;

export function timerSettingsEqual(a: VererazuSettings, b: VererazuSettings): boolean {
  return FIELDS.every((field) => a[field] === b[field]);
}
