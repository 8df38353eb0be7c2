/*
 * Keeps the lesson's state in memory and in storage. Memory is set before the write, so a failed
 * write still counts until the app restarts.
 */
import { createStoredSwitch } from "@/core/storage/storedSwitch";

const stored = createStoredSwitch("@vererazu/mental-exercises/bubble-pop-learned-v1", true);
let isLearned = false;

/** In doubt there is no lesson. */
export async function hasLearnedBubblePop(): Promise<boolean> {
  return isLearned || stored.read().catch(() => true);
}

export async function markBubblePopLearned(): Promise<void> {
  isLearned = true;
  await stored.write(true).catch(() => undefined);
}
