/**
 * Keeps listeners by name, in one map for each `createEvents` call. Every map is also entered in
 * `all`, so `forgetListeners` can empty them while the emitters stay usable. `emit` goes through a
 * copy, so listeners may add or remove others during it.
 */
type Listener = (event?: unknown) => unknown;

const all = new Set<Map<string, Set<Listener>>>();

/** The events of a native module. Spread them into its double. */
export function createEvents() {
  const listeners = new Map<string, Set<Listener>>();
  all.add(listeners);
  return {
    addListener(name: string, listener: Listener) {
      listeners.set(name, (listeners.get(name) ?? new Set()).add(listener));
      return { remove: () => void listeners.get(name)?.delete(listener) };
    },
    removeListeners() {},
    removeAllListeners: (name: string) => void listeners.delete(name),
    listenerCount: (name: string) => listeners.get(name)?.size ?? 0,
    emit(name: string, event?: unknown) {
      for (const listener of [...(listeners.get(name) ?? [])]) listener(event);
    },
  };
}

/** The app's process has ended. */
export function forgetListeners(): void {
  for (const listeners of all) listeners.clear();
}
