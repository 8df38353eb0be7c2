import { doTimersRun } from "@/platform/appState";

/**
 * Lets other work run, for a turn or for so long. Where timers stand still it goes on at once:
 * what was begun on leaving the app must not wait for the return.
 */
export function pause(ms = 0): Promise<void> {
  return doTimersRun() ? new Promise((resolve) => setTimeout(resolve, ms)) : Promise.resolve();
}
