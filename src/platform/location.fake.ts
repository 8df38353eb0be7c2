/*
 * Answers from one mutable object; a refused permission stops `readPosition` but not
 * `findPlaceName`.
 */
import type { PlaceName, Position } from "./location";

interface FakeLocation {
  isAllowed: boolean;
  /** Give a promise for one that comes late, or never. */
  position: Position | Promise<Position>;
  place: PlaceName | null | Promise<PlaceName | null>;
}

const inCairo = (): FakeLocation => ({
  isAllowed: true,
  position: { latitude: 30.0444, longitude: 31.2357 },
  place: { city: "القاهرة", subregion: null, region: null, isoCountryCode: "EG" },
});

export const deviceLocation = inCairo();
/**
 * Refills the same object, so importers keep seeing it, with a fresh `position` and `place`.
 */
export const resetLocation = () => void Object.assign(deviceLocation, inCairo());

export const askLocationPermission = async () => deviceLocation.isAllowed;
export const findPlaceName = async (_position: Position) => deviceLocation.place;

export async function readPosition(): Promise<Position> {
  if (!deviceLocation.isAllowed) throw new Error("Not authorized to use location services");
  // A promise given as the position is waited for, so one that never settles keeps the caller
  // waiting.
  return deviceLocation.position;
}
