import type { ShownNotification } from "@/platform/notifications";

/** Without the right to exact alarms, Android lets one come this much later. */
const LATE_MS = 15 * 60_000;

/**
 * Android drops the alarms of an app that is stopped by force, and goes on listing its notifications
 * as pending. One that is long overdue gives that away: the others of its owner won't come either.
 */
export function areRemindersLost(pending: readonly ShownNotification[], now: number): boolean {
  return pending.some(({ at }) => at !== null && at < now - LATE_MS);
}
