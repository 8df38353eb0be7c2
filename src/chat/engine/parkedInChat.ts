import { randomId } from "@/core/hash";
import { appStrings } from "@/core/texts/appStrings";
import { cutText } from "@/core/texts/cutText";
import {
  readParkedThoughts,
  subscribeParkedThoughts,
  updateParkedThoughts,
} from "@/readiness/vault/parkedThoughts";
import type { ChatCore } from "./chatCore";

/** True, or the words for why the thought was not kept. The same id is kept once. */
export async function parkThought(core: ChatCore, words: string, id = randomId()): Promise<true | string> {
  const { intention } = core.surface.round.get();
  const thought = { id, text: cutText(words.trim(), 500), intention, createdAt: core.now() };
  try {
    await updateParkedThoughts((kept) => (kept.some((one) => one.id === id) ? kept : [...kept, thought]));
    return true;
  } catch {
    return appStrings.mentalExercises.mindDump.saveFailed;
  }
}

export function followParkedThoughts({ set }: ChatCore): () => void {
  // The read is queued with the writes, and so never tells of an older list than they did.
  readParkedThoughts().then(
    (parked) => set({ parked }),
    () => set({ notice: appStrings.smartWyla.parkedFailed }),
  );
  return subscribeParkedThoughts((parked) => set({ parked }));
}
