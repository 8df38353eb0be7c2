import { nativeModule } from "./nativeModule";

export interface Position {
  latitude: number;
  longitude: number;
}

export interface PlaceName {
  city: string | null;
  subregion: string | null;
  region: string | null;
  isoCountryCode: string | null;
}

/** The package fails as it is loaded in a build without its native half. */
async function loadPackage() {
  if (!nativeModule("ExpoLocation")) throw new Error("Location is unavailable");
  return import("expo-location");
}

/** For as long as the app is in use. */
export async function askLocationPermission(): Promise<boolean> {
  const location = await loadPackage();
  return (await location.requestForegroundPermissionsAsync()).status === "granted";
}

/** Good to some hundred metres. It may never settle: the caller sets the limit. */
export async function readPosition(): Promise<Position> {
  const location = await loadPackage();
  const { coords } = await location.getCurrentPositionAsync({ accuracy: location.Accuracy.Balanced });
  return { latitude: coords.latitude, longitude: coords.longitude };
}

export async function findPlaceName(position: Position): Promise<PlaceName | null> {
  const location = await loadPackage();
  return (await location.reverseGeocodeAsync(position))[0] ?? null;
}
