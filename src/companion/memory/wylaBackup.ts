/*
 * Defines the companion's share of the app's backup and turns an unknown value into that share or
 * into null. The version, the notes and the last session are checked in turn, and one failing part
 * rejects the whole, so a caller has no half-valid backup to deal with.
 */
import { asFields, asInteger } from "@/core/parse";

export const MAX_MEMORY_KEYS = 50;

/** The last timer session that the companion set up. */
export interface SessionRecipe {
  focusMinutes: number;
  shortBreakMinutes: number;
  longBreakMinutes: number;
  rounds: number;
  intention: string;
}

/** What the user lets the companion remember, as it travels in the app's backup. */
export interface WylaBackup {
  version: 1;
  memory: Record<string, string>;
  lastSession: SessionRecipe | null;
}

export function emptyWylaBackup(): WylaBackup {
  return { version: 1, memory: {}, lastSession: null };
}

export function parseWylaBackup(value: unknown): WylaBackup | null {
  const fields = asFields(value);
  const memory = asFields(fields?.memory);
  if (fields?.version !== 1 || !memory) return null;
  // Zero notes pass; the 51st note rejects the backup instead of being cut off here.
  const notes = Object.entries(memory);
  if (notes.length > MAX_MEMORY_KEYS || !notes.every(isNote)) return null;
  const { lastSession } = fields;
  if (lastSession !== null && !isSessionRecipe(lastSession)) return null;
  return { version: 1, memory: Object.fromEntries(notes), lastSession };
}

export function isMemoryKey(key: string): boolean {
  // The three names fit the pattern, so they need their own ban: as keys of a plain object they
  // collide with its prototype machinery.
  return /^[a-zA-Z0-9_.-]{1,80}$/.test(key) && !["__proto__", "prototype", "constructor"].includes(key);
}

function isNote(note: [string, unknown]): note is [string, string] {
  const [key, text] = note;
  return isMemoryKey(key) && typeof text === "string" && text.length <= 500;
}

function isSessionRecipe(value: unknown): value is SessionRecipe {
  // Once the five fields have passed, a key count of 5 rules out extra ones. A long break may be
  // 0, a short one may not.
  const fields = asFields(value);
  return (
    typeof fields?.intention === "string" &&
    fields.intention.length <= 200 &&
    asInteger(fields.focusMinutes, 1, 120) !== null &&
    asInteger(fields.shortBreakMinutes, 1, 30) !== null &&
    asInteger(fields.longBreakMinutes, 0, 60) !== null &&
    asInteger(fields.rounds, 1, 8) !== null &&
    Object.keys(fields).length === 5
  );
}
