import {
  isWylaFocusTone,
  loadFocusCompanionSettings,
  setFocusCompanionTone,
  subscribeFocusCompanionSettings,
  type WylaFocusTone,
} from "@/companion/focus/focusCompanionSettings";
import {
  loadWylaHelpPreferences,
  subscribeWylaHelpPreferences,
  updateWylaHelpPreferences,
} from "@/companion/help/helpPreferences";
import {
  loadCompanionMuted,
  publishCompanionMuted,
  subscribeCompanionMuted,
} from "@/companion/voice/companionMuted";
import { flushGrowth, getGrowthSnapshot, subscribeGrowth, updateGrowth } from "@/garden/model/growthStore";

/** His four settings, each of which lives in another store. */
export interface WylaSettingsRecord {
  wylaFocusTone: WylaFocusTone;
  wylaVoice: boolean;
  wylaShowInPages: boolean;
  wylaShowInFocus: boolean;
}

export async function readWylaSettings(): Promise<WylaSettingsRecord> {
  const [{ tone }, isMuted, { showInPages }] = await Promise.all([
    loadFocusCompanionSettings(),
    loadCompanionMuted(),
    loadWylaHelpPreferences(),
    flushGrowth(),
  ]);
  return {
    wylaFocusTone: tone,
    wylaVoice: !isMuted,
    wylaShowInPages: showInPages,
    wylaShowInFocus: getGrowthSnapshot().state.display !== "hidden",
  };
}

export async function changeWylaSetting(key: keyof WylaSettingsRecord, value: unknown): Promise<void> {
  if (key === "wylaFocusTone") {
    if (!isWylaFocusTone(value)) throw new Error("invalid_tone");
    return setFocusCompanionTone(value);
  }
  if (typeof value !== "boolean") throw new Error("invalid_setting");
  if (key === "wylaVoice") return publishCompanionMuted(!value);
  if (key === "wylaShowInFocus") return setWylaShownInFocus(value);
  // A change before the first reading would not be waited for.
  await loadWylaHelpPreferences();
  await updateWylaHelpPreferences((preferences) => ({ ...preferences, showInPages: value }));
}

/** A pot that is shown already keeps its size. */
function setWylaShownInFocus(isShown: boolean): Promise<void> {
  updateGrowth((garden) =>
    isShown === (garden.display !== "hidden")
      ? garden
      : { ...garden, display: isShown ? "normal" : "hidden" },
  );
  return flushGrowth();
}

/** The listener only learns that something may have changed. */
export function subscribeWylaSettings(listener: () => void): () => void {
  const stops = [
    subscribeFocusCompanionSettings(listener),
    // The voices hear of a change before its write is queued, and a reading must come behind that.
    subscribeCompanionMuted(() => void Promise.resolve().then(listener)),
    subscribeWylaHelpPreferences(listener),
    subscribeGrowth(listener),
  ];
  return () => stops.forEach((stop) => stop());
}
