import { asFields } from "@/core/parse";
import { keyValueStore } from "@/platform/keyValue";
import { isQuickMood, type QuickMood } from "./quickMoodPlans";

export const QUICK_MOOD_STORAGE_KEY = "@vererazu/mental-exercises/quick-mood-v1";

async function readLast() {
  try {
    const stored = asFields(JSON.parse((await keyValueStore.getItem(QUICK_MOOD_STORAGE_KEY)) ?? "null"));
    return stored && isQuickMood(stored.mood) ? { mood: stored.mood, wasDeleted: stored.wasDeleted } : null;
  } catch {
    return null;
  }
}

export async function loadLastQuickMood(): Promise<QuickMood | null> {
  return (await readLast())?.mood ?? null;
}

/** The mood whose files may be fetched before it is chosen: the last one, unless the user has deleted them. */
export async function loadMoodToFetch(): Promise<QuickMood | null> {
  const last = await readLast();
  return last && last.wasDeleted !== true ? last.mood : null;
}

export function saveLastQuickMood(mood: QuickMood): Promise<void> {
  return keyValueStore.setItem(QUICK_MOOD_STORAGE_KEY, JSON.stringify({ mood }));
}

/** Holds until the mood is chosen again. */
export async function noteQuickMoodDeleted(mood: QuickMood): Promise<void> {
  if ((await loadLastQuickMood()) !== mood) return;
  await keyValueStore.setItem(QUICK_MOOD_STORAGE_KEY, JSON.stringify({ mood, wasDeleted: true }));
}
