import { createSignal } from "@/core/state/signal";

const RETRY_MS = 15_000;

/** What the storage has refused though the user saw it happen, by its owner. */
const refused = new Map<string, () => Promise<unknown>>();
let timer: ReturnType<typeof setTimeout> | undefined;

/** Whether something is still unsaved. Home tells of it, since closing the app would lose it. */
export const hasUnsaved = createSignal(false);

/** Tries a save again as long as the app is open; the owner's latest attempt counts. */
export function keepTrying(owner: string, attempt: () => Promise<unknown>): void {
  refused.set(owner, attempt);
  hasUnsaved.set(true);
  timer ??= setTimeout(retryUnsaved, RETRY_MS);
}

/** The owner has stored it, or something newer. */
export function markSaved(owner: string): void {
  refused.delete(owner);
  hasUnsaved.set(refused.size > 0);
}

export async function retryUnsaved(): Promise<void> {
  clearTimeout(timer);
  for (const [owner, attempt] of [...refused]) {
    const isStored = await attempt().then(
      () => true,
      () => false,
    );
    if (isStored && refused.get(owner) === attempt) markSaved(owner);
  }
  timer = refused.size > 0 ? setTimeout(retryUnsaved, RETRY_MS) : undefined;
}
