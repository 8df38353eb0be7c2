/** "loading" is also the wait for more of a film that plays. "error" stays until a new source is set. */
export type VideoStatus = "idle" | "loading" | "ready" | "error";

/** What a video player tells, and the value that comes with it. */
export interface VideoEvents {
  status: VideoStatus;
  /** Also when the player's own controls did it. A phone tells "false" too while it waits for more. */
  playing: boolean;
  /** Seconds: at the position interval, and after a seek. */
  position: number;
  /** The source's first picture is drawn. A phone needs a mounted view for it. */
  firstFrame: void;
  /** Never for a film that repeats. The player then stands paused; `play` starts from the beginning. */
  end: void;
  /** A browser wants a touch before it plays this with sound. The player stays paused. */
  refused: void;
}

export function createVideoEvents() {
  const listeners = new Map<keyof VideoEvents, Set<(value: never) => void>>();
  return {
    on<Name extends keyof VideoEvents>(name: Name, listener: (value: VideoEvents[Name]) => void) {
      listeners.set(name, (listeners.get(name) ?? new Set()).add(listener));
      return () => void listeners.get(name)?.delete(listener);
    },
    emit<Name extends keyof VideoEvents>(name: Name, value: VideoEvents[Name]) {
      for (const listener of [...(listeners.get(name) ?? [])]) listener(value as never);
    },
    clear: () => listeners.clear(),
  };
}
