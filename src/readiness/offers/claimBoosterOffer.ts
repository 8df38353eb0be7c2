import { BOOSTER_COOLDOWN_MS } from "@/readiness/recall/recallPauses";

/** In memory only: the first request after each start of the app is granted. */
let lastOfferedAt = 0;

/** Whether the booster may be offered. The hours of rest count from here, even if it never shows. */
export function claimBoosterOffer(now = Date.now()): boolean {
  if (now - lastOfferedAt < BOOSTER_COOLDOWN_MS) return false;
  lastOfferedAt = now;
  return true;
}
