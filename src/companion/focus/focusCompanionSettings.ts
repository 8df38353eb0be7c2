import { createQueue } from "@/core/async/queue";
import { createListeners } from "@/core/state/listeners";
import { keyValueStore } from "@/platform/keyValue";

export const WYLA_FOCUS_STORAGE_KEY = "@vererazu/wyla-focus/settings-v1";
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

/** Throws on a damaged record. Fields that it does not know are kept. */
export function parseFocusCompanionSettings(text: string | null): FocusCompanionSettings {
  if (text === null) return initialFocusCompanionSettings();
  const stored = JSON.parse(text);
  const { cycleSeed, handled, lastMidRescueAt, goalVariant } = stored?.ledger ?? {};
  const isValid =
    typeof stored?.isWylaFocusCompanionEnabled === "boolean" &&
    [cycleSeed, lastMidRescueAt].every((time) => time === null || (Number.isSafeInteger(time) && time > 0)) &&
    Array.isArray(handled) &&
    handled.length <= 512 &&
    handled.every((entry) => typeof entry === "string" && entry.length < 80) &&
    Number.isInteger(goalVariant) &&
    goalVariant >= 0;
  if (!isValid) throw new Error("Invalid Wyla focus settings");
  return { ...stored, tone: isWylaFocusTone(stored.tone) ? stored.tone : defaultWylaFocusTone };
}

const queue = createQueue();
const listeners = createListeners<[FocusCompanionSettings]>();
let holder: Holder | null = null;

const read = async () => parseFocusCompanionSettings(await keyValueStore.getItem(WYLA_FOCUS_STORAGE_KEY));

async function write(settings: FocusCompanionSettings, text = JSON.stringify(settings)) {
  await keyValueStore.setItem(WYLA_FOCUS_STORAGE_KEY, text);
  listeners.notify(settings);
}

/** Hears each record after it was written. */
export const subscribeFocusCompanionSettings = listeners.add;
export const loadFocusCompanionSettings = () => queue(read);
export const currentFocusCompanionSettings = () => holder?.get() ?? null;

export function saveFocusCompanionSettings(settings: FocusCompanionSettings): Promise<void> {
  const text = JSON.stringify(settings);
  return queue(() => write(settings, text));
}

export function claimFocusCompanionSettings(owner: Holder): () => void {
  holder = owner;
  return () => {
    if (holder === owner) holder = null;
  };
}

export async function updateFocusCompanionPreferences(patch: Partial<FocusCompanionSettings>): Promise<void> {
  const merge = (settings: FocusCompanionSettings) => ({ ...settings, ...patch });
  if (!holder?.update(merge)) await queue(async () => write(merge(await read())));
}

export const setFocusCompanionTone = (tone: WylaFocusTone) => updateFocusCompanionPreferences({ tone });
