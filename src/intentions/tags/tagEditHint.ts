import { keyValueStore } from "@/platform/keyValue";

const KEY = "@vererazu/intention-tag-edit-hint-seen-v1";

/** Whether the user has found out that a long press edits a tag. */
export async function hasSeenIntentionTagEditHint(): Promise<boolean> {
  return (await keyValueStore.getItem(KEY)) === "1";
}

export function markIntentionTagEditHintSeen(): Promise<void> {
  return keyValueStore.setItem(KEY, "1");
}
