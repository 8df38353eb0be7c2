/*
 * Words the times and offsets shown in the prayer settings. Times pass through one formatter set
 * to the zone of the chosen place, and a fixed sentence stands in when there is no time to show.
 */
import { appStrings } from "@/core/texts/appStrings";
import { leftToRightIsolate } from "@/core/texts/direction";
import type { PrayerPreferences } from "@/prayer/times/prayerPreferences";

const texts = appStrings.prayerReminders;

/** On the clock of the place, which need not be the device's. */
function formatInZone(at: number, timeZone: string, more?: Intl.DateTimeFormatOptions): string {
  // With `h23` midnight reads 00:00, not 24:00.
  const clock = { hour: "2-digit", minute: "2-digit", hourCycle: "h23", timeZone } as const;
  return leftToRightIsolate(new Intl.DateTimeFormat("en-GB", { ...clock, ...more }).format(at));
}

export async function describeNextPrayer(preferences: PrayerPreferences, now: number): Promise<string> {
  const { prayerOccurrences } = await import("@/prayer/times/prayerOccurrences");
  // The list may hold times that have passed, so the first one later than `now` is taken. A prayer
  // due at exactly `now` counts as passed.
  const next = prayerOccurrences(preferences, now, 2).find(({ at }) => at > now);
  if (!next || !preferences.location) return texts.calculationError;
  return texts.nextPrayer(
    texts.prayerNames[next.prayer],
    formatInZone(next.at, preferences.location.timeZone),
  );
}

export function scheduledLabel(scheduledUntil: number | null, timeZone: string | undefined): string {
  if (scheduledUntil === null || !timeZone) return texts.notificationsNote;
  // `Intl.DateTimeFormat` throws a RangeError for a zone it does not know. This is called during
  // rendering, where the error would take down the screen.
  try {
    return texts.scheduledUntil(formatInZone(scheduledUntil, timeZone, { day: "2-digit", month: "2-digit" }));
  } catch {
    return texts.notificationsNote;
  }
}

/**
 * The sign turns into words: -5 gives `offsetBefore(5)`, and 5 gives `offsetAfter(5)`.
 */
export function describeAdjustment(minutes: number): string {
  if (minutes === 0) return texts.unchanged;
  return minutes < 0 ? texts.offsetBefore(-minutes) : texts.offsetAfter(minutes);
}
