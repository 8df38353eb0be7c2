import { asArray, asFields, asInteger } from "@/core/parse";
import { createStrictRecord } from "@/core/storage/record";

export const WYLA_FOCUS_STORAGE_KEY = "@vererazu/wyla-focus/settings-v1";
const INVALID = "Invalid Wyla focus settings";
/** How long a view waits for a read or a write of it. */
export const FOCUS_SETTINGS_LIMIT_MS = 2500;

export const wylaFocusTones = ["calm", "spiritual", "direct"] as const;
export type WylaFocusTone = (typeof wylaFocusTones)[number];
export const defaultWylaFocusTone: WylaFocusTone = "calm";

export function isWylaFocusTone(value: unknown): value is WylaFocusTone {
  return wylaFocusTones.includes(value as WylaFocusTone);
}

export interface FocusCompanionSettings {
  isWylaFocusCompanionEnabled: boolean;
  tone: WylaFocusTone;
  /** What he has said in the cycle of that seed. */
  ledger: {
    cycleSeed: number | null;
    handled: string[];
    lastMidRescueAt: number | null;
    goalVariant: number;
  };
}

/** The view by the pot, which has the live record while it is there. */
interface Holder {
  get(): FocusCompanionSettings | null;
  /** False while it has no record yet. */
  update(change: (settings: FocusCompanionSettings) => FocusCompanionSettings): boolean;
}

export function initialFocusCompanionSettings(): FocusCompanionSettings {
  return {
    isWylaFocusCompanionEnabled: false,
    tone: defaultWylaFocusTone,
    ledger: { cycleSeed: null, handled: [], lastMidRescueAt: null, goalVariant: 0 },
  };
}

function parseSettings(value: unknown): FocusCompanionSettings {
  const stored = value as Partial<FocusCompanionSettings> | null;
  const { cycleSeed, handled, lastMidRescueAt, goalVariant } = asFields(stored?.ledger) ?? {};
  const isTimeOrNull = (time: unknown) => time === null || asInteger(time, 1) !== null;
  const entries = asArray(handled);
  const isValid =
    typeof stored?.isWylaFocusCompanionEnabled === "boolean" &&
    isTimeOrNull(cycleSeed) &&
    isTimeOrNull(lastMidRescueAt) &&
    entries !== null &&
    entries.length <= 512 &&
    entries.every((entry) => typeof entry === "string" && entry.length < 80) &&
    asInteger(goalVariant, 0) !== null;
  if (!isValid) throw new Error(INVALID);
  const settings = stored as FocusCompanionSettings;
  return { ...settings, tone: isWylaFocusTone(stored.tone) ? stored.tone : defaultWylaFocusTone };
}

/** Throws on a damaged record. Fields that it does not know are kept. */
export function parseFocusCompanionSettings(text: string | null): FocusCompanionSettings {
  return text === null ? initialFocusCompanionSettings() : parseSettings(JSON.parse(text));
}

/** A tone and a list of past lines: whoever loses them chooses the tone again. */
const record = createStrictRecord({
  key: WYLA_FOCUS_STORAGE_KEY,
  invalidCode: INVALID,
  isExpendable: true,
  empty: initialFocusCompanionSettings,
  parse: parseSettings,
});

let holder: Holder | null = null;

/** Hears each record after it was written. */
export const subscribeFocusCompanionSettings = record.subscribe;
export const loadFocusCompanionSettings = record.read;
export const saveFocusCompanionSettings = record.write;
export const currentFocusCompanionSettings = () => holder?.get() ?? null;

export function claimFocusCompanionSettings(owner: Holder): () => void {
  holder = owner;
  return () => {
    if (holder === owner) holder = null;
  };
}

export async function updateFocusCompanionPreferences(patch: Partial<FocusCompanionSettings>): Promise<void> {
  const merge = (settings: FocusCompanionSettings) => ({ ...settings, ...patch });
  if (!holder?.update(merge)) await record.update(merge);
}

export const setFocusCompanionTone = (tone: WylaFocusTone) => updateFocusCompanionPreferences({ tone });
export const setFocusCompanionEnabled = (isWylaFocusCompanionEnabled: boolean) =>
  updateFocusCompanionPreferences({ isWylaFocusCompanionEnabled });
