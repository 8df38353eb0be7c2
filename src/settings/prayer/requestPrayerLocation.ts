import { NATIVE_PERMISSION_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { appStrings } from "@/core/texts/appStrings";
import { askLocationPermission, findPlaceName, readPosition } from "@/platform/location";
import { parsePrayerLocation, type PrayerLocation } from "@/prayer/times/prayerLocation";

const POSITION_LIMIT_MS = 20_000;
const PLACE_NAME_LIMIT_MS = 4000;

/** The device's position as a place for prayer times. A place without a name is still a place. */
export async function requestPrayerLocation(): Promise<PrayerLocation> {
  const isAllowed = await waitForNativeOperation(askLocationPermission(), {
    timeoutMs: NATIVE_PERMISSION_TIMEOUT_MS,
  });
  if (!isAllowed) throw new Error("prayer_location_denied");
  const position = await waitForNativeOperation(readPosition(), { timeoutMs: POSITION_LIMIT_MS });
  // A traveller's phone may still keep the zone of home.
  const { findTimeZone } = await import("./findTimeZone");
  const timeZone = findTimeZone(position);
  const place = await waitForNativeOperation(findPlaceName(position), {
    timeoutMs: PLACE_NAME_LIMIT_MS,
  }).catch(() => null);
  const location = parsePrayerLocation({
    ...position,
    id: "device",
    label: place?.city || place?.subregion || place?.region || appStrings.prayerReminders.currentLocation,
    countryCode: place?.isoCountryCode?.toUpperCase() || "ZZ",
    source: "device",
    timeZone,
  });
  if (!location) throw new Error("invalid_prayer_location");
  return location;
}
