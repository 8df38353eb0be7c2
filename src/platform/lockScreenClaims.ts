import { getAppActivity } from "./appState";

/** Shows a player's controls, or only changes what they tell when they are up already. */
type Show = (isShown: boolean) => void;

/** By player, the newest last. */
const claims = new Map<object, Show>();
let shown: object | null = null;

/** The lock screen has room for one player: the one that asked last. */
export function claimLockScreen(player: object, show: Show): void {
  claims.delete(player);
  claims.set(player, show);
  put(player, show);
}

/** Whoever had it before gets it back, such as the mix that went on beside a meditation. */
export function leaveLockScreen(player: object, hide: () => void): void {
  const wasShown = [...claims.keys()].at(-1) === player;
  claims.delete(player);
  if (!wasShown) return;
  hide();
  shown = null;
  const next = [...claims].at(-1);
  // Android refuses to start the controls' service from the background.
  if (next && getAppActivity() === "active") put(...next);
}

function put(player: object, show: Show): void {
  const isShown = shown === player;
  shown = player;
  show(isShown);
}
