import { markExternalLaunch } from "@/core/launch/launchMarkers";
import { roomLinkRoute } from "@/rooms/roomLinkRoute";
import { packLinkRoute } from "./packLinkRoute";

const ROOT_PATH = /^([a-z][a-z0-9+.-]*:\/\/)?\/*$/i;

/** Turns web links of rooms and card packs into routes of the app, before the router reads them. */
export function redirectSystemPath({ path, initial }: { path: string; initial: boolean }): string {
  const route = rewrite(path);
  if (initial && !ROOT_PATH.test(route)) markExternalLaunch();
  return route;
}

function rewrite(path: string): string {
  try {
    return roomLinkRoute(path) ?? packLinkRoute(path) ?? path;
  } catch {
    return path;
  }
}
