import { keyValueStore } from "@/platform/keyValue";

const KEY = "@vererazu/mental-exercises/bubble-pop-learned-v1";

let isLearned = false;

/** In doubt there is no lesson. */
export async function hasLearnedBubblePop(): Promise<boolean> {
  return isLearned || (await keyValueStore.getItem(KEY).catch(() => "true")) !== null;
}

export async function markBubblePopLearned(): Promise<void> {
  isLearned = true;
  await keyValueStore.setItem(KEY, "true").catch(() => undefined);
}
