/** The longest time that an open holds the guard. */
export const PAGE_OPEN_TIMEOUT_MS = 1500;
/** The shortest time that an open holds the guard, however soon the navigation settles. */
export const PAGE_OPEN_GUARD_MS = 500;
/** How long an open still holds the guard after the navigation has changed. */
export const PAGE_OPEN_SETTLE_MS = 300;

let openedAt: number | null = null;
let heldUntil = 0;

/** Claims the guard for an open; refused while an earlier one is under way, as after a double tap. */
export function claimPageOpen(now = Date.now()): boolean {
  // A clock that was set back behind the last open releases the guard.
  if (openedAt !== null && openedAt <= now && now < heldUntil) return false;
  openedAt = now;
  heldUntil = now + PAGE_OPEN_TIMEOUT_MS;
  return true;
}

/** Called after every change of the navigation. */
export function settlePageOpen(now = Date.now()): void {
  if (openedAt === null) return;
  heldUntil = Math.min(heldUntil, Math.max(openedAt + PAGE_OPEN_GUARD_MS, now + PAGE_OPEN_SETTLE_MS));
}

export function resetPageOpenGuard(): void {
  openedAt = null;
  heldUntil = 0;
}
