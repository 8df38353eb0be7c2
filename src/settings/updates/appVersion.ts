/**
 * Accepts versions of exactly three numbers up to 9999, without leading zeros, and compares two of
 * them.
 */
const VERSION = /^(0|[1-9]\d{0,3})\.(0|[1-9]\d{0,3})\.(0|[1-9]\d{0,3})$/;

export function isAppVersion(value: unknown): value is string {
  return typeof value === "string" && VERSION.test(value);
}

/** False as well when either is no version. */
export function isNewerAppVersion(candidate: unknown, installed: unknown): boolean {
  if (!isAppVersion(candidate) || !isAppVersion(installed)) return false;
  const installedParts = installed.split(".");
  const differences = candidate.split(".").map((part, index) => Number(part) - Number(installedParts[index]));
  // The first differing part decides: 1.10.0 against 1.9.9 gives 0, 1, -9, so it is newer.
  return (differences.find((difference) => difference !== 0) ?? 0) > 0;
}
