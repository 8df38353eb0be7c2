import { asFields } from "@/core/parse";
import { keyValueStore } from "@/platform/keyValue";
import { isQuickMood, type QuickMood } from "./quickMoodPlans";

export const QUICK_MOOD_STORAGE_KEY = "@vererazu/mental-exercises/quick-mood-v1";

export async function loadLastQuickMood(): Promise<QuickMood | null> {
  try {
    const mood = asFields(JSON.parse((await keyValueStore.getItem(QUICK_MOOD_STORAGE_KEY)) ?? "null"))?.mood;
    return isQuickMood(mood) ? mood : null;
  } catch {
    return null;
  }
}

export function saveLastQuickMood(mood: QuickMood): Promise<void> {
  return keyValueStore.setItem(QUICK_MOOD_STORAGE_KEY, JSON.stringify({ mood }));
}
