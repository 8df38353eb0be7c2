import { getAppActivity } from "./appState";

/** By player, the newest last: how it shows its controls. */
const claims = new Map<object, () => void>();

/** The lock screen has room for one player: the one that asked last. */
export function claimLockScreen(player: object, show: () => void): void {
  claims.delete(player);
  claims.set(player, show);
  show();
}

/** Whoever had it before gets it back, such as the mix that went on beside a meditation. */
export function leaveLockScreen(player: object, hide: () => void): void {
  const wasShown = [...claims.keys()].at(-1) === player;
  claims.delete(player);
  if (!wasShown) return;
  hide();
  // Android refuses to start the controls' service from the background.
  if (getAppActivity() === "active") [...claims.values()].at(-1)?.();
}
