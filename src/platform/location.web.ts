import type { PlaceName, Position } from "./location";

/** Long enough for the position that came with the permission to serve the reading after it. */
const OLDEST_POSITION_MS = 60_000;
const SEARCH_MS = 20_000;

/** A browser asks its question only when a position is wanted. */
export async function askLocationPermission(): Promise<boolean> {
  if (!navigator.geolocation) throw new Error("Location is unavailable");
  const known = await navigator.permissions?.query({ name: "geolocation" }).catch(() => null);
  if (known && known.state !== "prompt") return known.state === "granted";
  return readPosition().then(
    () => true,
    (error: GeolocationPositionError) => error.code !== error.PERMISSION_DENIED,
  );
}

export function readPosition(): Promise<Position> {
  return new Promise((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve({ latitude: coords.latitude, longitude: coords.longitude }),
      reject,
      { maximumAge: OLDEST_POSITION_MS, timeout: SEARCH_MS },
    ),
  );
}

/** A browser knows no names of places. */
export async function findPlaceName(_position: Position): Promise<PlaceName | null> {
  return null;
}
