/** The service's clock may run ahead of the phone's. */
const CLOCK_LEAD_MS = 60_000;
export const PLAN_LIFETIME_MS = 900_000;

export function planIsFresh({ createdAt }: { createdAt: number }, now = Date.now()): boolean {
  return createdAt <= now + CLOCK_LEAD_MS && now - createdAt < PLAN_LIFETIME_MS;
}
