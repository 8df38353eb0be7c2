/*
 * Turns the state of a mood's files into the icon, short text and spoken text of its card, where
 * the first matching case wins.
 */
import { megabytes } from "@/core/media/remoteMediaCatalog";
import { appStrings } from "@/core/texts/appStrings";
import { quickFilmPercent } from "./quickMoodPlans";
import type { QuickMoodMedia } from "./useQuickMoodMedia";

const texts = appStrings.mentalExercises.quick.download;

interface MoodStatus {
  icon?: string;
  short?: string;
  spoken: string;
  isBusy?: boolean;
}

/** What a mood's card says of its files; nothing when they are there or nothing is known yet. */
export function moodStatus(
  { ready, failed, unavailable, progress, bytes }: QuickMoodMedia,
  pending: boolean,
): MoodStatus | null {
  if (ready) return null;
  // Stands before the offline and pending cases, so a failed download offers the retry even when
  // those hold too.
  if (failed) return { icon: "refresh", short: texts.retryShort, spoken: texts.failed };
  if (unavailable) return { icon: "wifi-off", spoken: texts.offline };
  if (pending) {
    // The percentage is rounded down, so progress of 0.004 shows 0% yet is already spoken as
    // waiting, not as starting.
    const percent = quickFilmPercent(progress);
    return {
      short: `${percent}%`,
      spoken: progress > 0 ? texts.waiting(percent) : texts.starting,
      isBusy: true,
    };
  }
  // A missing size and a size of 0 both count as not known.
  if (!bytes) return null;
  return {
    icon: "download-outline",
    short: texts.size(megabytes(bytes)),
    spoken: texts.needed(megabytes(bytes)),
  };
}
