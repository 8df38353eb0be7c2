import { createListeners } from "@/core/state/listeners";

const reports = createListeners();

/** To be called whenever a player reports. */
export const runDueSoundTimers = reports.notify;

/**
 * A timer that also runs out behind the locked screen, as long as something sounds. Android stops
 * the script's timers there, but a player goes on reporting its position.
 */
export function createSoundTimer() {
  let running: { action: () => void; stop: () => void } | null = null;

  function clear() {
    running?.stop();
    running = null;
  }

  function finish() {
    const action = running?.action;
    clear();
    action?.();
  }

  return {
    clear,
    /** Does now what it waits to do. */
    finish,
    isRunning: () => running !== null,
    start(ms: number, action: () => void) {
      clear();
      const dueAt = Date.now() + ms;
      const timeout = setTimeout(finish, ms);
      const unsubscribe = reports.add(() => {
        if (running === own && Date.now() >= dueAt) finish();
      });
      const own = {
        action,
        stop() {
          clearTimeout(timeout);
          unsubscribe();
        },
      };
      running = own;
    },
  };
}
