/** Listeners that don't know each other: one that throws does not stop the next. */
export function createListeners<News extends unknown[] = []>() {
  const listeners = new Set<(...news: News) => void>();
  return {
    add(listener: (...news: News) => void): () => void {
      const entry = (...news: News) => listener(...news);
      listeners.add(entry);
      return () => void listeners.delete(entry);
    },
    notify(...news: News): void {
      for (const listener of [...listeners]) {
        try {
          listener(...news);
        } catch {
          // It is the listener's own fault.
        }
      }
    },
  };
}
