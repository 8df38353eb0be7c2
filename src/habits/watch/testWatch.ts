/*
 * Plays the watch's side of the connection in memory. A test fills the waiting lists and the
 * status, the async methods hand them out, and an acknowledgement removes the item and records the
 * answer. Published JSON is parsed again, so tests compare objects rather than text.
 */
import { createListeners } from "@/core/state/listeners";
import type { WatchHabitResult, WatchHabitsSnapshot } from "./watchHabitOperations";
import type { WatchNative } from "./watchNative";

type Waiting = { id?: unknown };

/** A watch connection that keeps what the watch has sent until it is acknowledged. */
export function createTestWatch() {
  const listeners = createListeners<[{ error?: unknown }]>();
  const watch = {
    status: {
      supported: true,
      paired: true,
      installed: true,
      reachable: true,
      initializing: false,
      habitsSupported: true,
    },
    waitingReceipts: [] as Waiting[],
    waitingMarks: [] as Waiting[],
    acknowledgedIds: [] as string[],
    results: [] as WatchHabitResult[],
    messages: [] as { configuration: Record<string, unknown> }[],
    snapshot: null as WatchHabitsSnapshot | null,
    // Without an argument the listeners get an empty event, which carries no error.
    change: (event = {}) => listeners.notify(event),

    getStatus: async (): Promise<unknown> => ({
      ...watch.status,
      acknowledgedIds: [...watch.acknowledgedIds],
    }),
    publish: async (message): Promise<void> => void watch.messages.push(JSON.parse(message)),
    publishHabits: async (snapshot): Promise<void> => void (watch.snapshot = JSON.parse(snapshot)),
    // A copy, so that a receipt pushed later does not enter a list that a caller is still looping
    // over.
    receipts: async (): Promise<unknown[]> => [...watch.waitingReceipts],
    habitOperations: async (): Promise<unknown[]> => [...watch.waitingMarks],
    async acknowledge(id): Promise<void> {
      watch.waitingReceipts = watch.waitingReceipts.filter((receipt) => receipt.id !== id);
      watch.acknowledgedIds.push(id);
    },
    async acknowledgeHabit(text): Promise<void> {
      const result: WatchHabitResult = JSON.parse(text);
      watch.waitingMarks = watch.waitingMarks.filter(({ id }) => id !== result.id);
      watch.results.push(result);
    },
    addListener: (_event, listener) => ({ remove: listeners.add(listener) }),
  } satisfies WatchNative & Record<string, unknown>;
  // The satisfies check keeps the wider type, so tests can still reach the lists and results that
  // WatchNative does not have.
  return watch;
}
