import { getAppActivity } from "../appState";

const LOOKS_EVERY_MS = 1000;

/**
 * Calls `look` now and then while what the page shows may have moved. A phone does not tell, so there it always may,
 * but nobody sees it in the background, where a sound keeps the timers running.
 */
export function watchPage(look: () => void): () => void {
  const timer = setInterval(() => {
    if (getAppActivity() === "active") look();
  }, LOOKS_EVERY_MS);
  return () => clearInterval(timer);
}
