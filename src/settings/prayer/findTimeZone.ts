// Brings the table of zones: load it with `import()`.
import lookUpTimeZone from "@photostructure/tz-lookup";
import type { Position } from "@/platform/location";

export function findTimeZone({ latitude, longitude }: Position): string {
  return lookUpTimeZone(latitude, longitude);
}
