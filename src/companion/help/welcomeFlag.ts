/*
 * Remembers, in storage and for this run, that the welcome was heard.
 */
import { createStoredSwitch } from "@/core/storage/storedSwitch";

const stored = createStoredSwitch("@vererazu/wyla-help/welcome-v1", true);
let isHeard = false;

export async function hasHeardWylaWelcome(): Promise<boolean> {
  return isHeard || stored.read();
}

export function markWylaWelcomeHeard(): Promise<void> {
  // Set before the write, so it holds for this run even if storage fails.
  isHeard = true;
  return stored.write(true);
}
