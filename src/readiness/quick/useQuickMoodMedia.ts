/*
 * Sums up the files of each quick mood, its own film and voice plus two endings the moods share,
 * as one download state. The endings are read once and handed to each mood, whose two files are
 * read beside them, and the four states then go through moodMedia, which keeps no state itself.
 * Where nothing can be downloaded the keys become null, so the hooks still run in the same order.
 */
import { hasRemoteMedia, type RemoteMediaKey } from "@/core/media/remoteMediaCatalog";
import type { RemoteMediaState } from "@/core/media/remoteMediaWatch";
import { useRemoteMedia } from "@/core/media/useRemoteMedia";
import { QUICK_ENDING_MEDIA, QUICK_MOOD_PLANS, type QuickMood } from "./quickMoodPlans";

type MoodFiles = Record<"film" | "voice" | "general" | "intention", RemoteMediaState>;

const sum = (numbers: number[]) => numbers.reduce((total, each) => total + each, 0);

/** A mood needs its film, its voice and both endings. Where nothing can be downloaded, nothing is missing. */
export function moodMedia({ film, voice, general, intention }: MoodFiles, isOffered: boolean) {
  const all = [film, voice, general, intention];
  // A null uri alone makes a file missing, whether its download failed or never began.
  const missing = isOffered ? all.filter((file) => file.uri === null) : [];
  const downloading = missing.some((file) => file.downloading);
  const sizeOf = (file: RemoteMediaState) => file.offer?.bytes ?? 0;
  // One missing file without an offer makes the total unknown, as a partial sum would be too
  // small.
  const bytes = missing.every((file) => file.offer) ? sum(missing.map(sizeOf)) : null;
  // Files of 30 and 10 bytes at progress 0.5 and 1 give 25 / 40 = 0.625. With the total unknown or
  // 0 each counts as 1, giving 0.75, and the divisor stays above zero.
  const weightOf = bytes ? sizeOf : () => 1;
  const received = sum(missing.map((file) => file.progress * weightOf(file)));
  return {
    checked: all.every((file) => file.checked),
    ready: missing.length === 0,
    film: film.uri,
    voice: voice.uri,
    ending: { general: general.uri, intention: intention.uri },
    downloading,
    progress: missing.length === 0 ? 1 : received / sum(missing.map(weightOf)),
    /** What is still to download; null while that is not known. */
    bytes,
    failed: !downloading && missing.some((file) => file.failed),
    unavailable: !downloading && missing.some((file) => file.unavailable),
    /** Without the endings, which the moods share. */
    storedBytes: sum([film.localBytes ?? 0, voice.localBytes ?? 0]) || null,
    download: () => missing.forEach((file) => file.download()),
  };
}

export type QuickMoodMedia = ReturnType<typeof moodMedia>;

function useOfferedFile(key: RemoteMediaKey) {
  return useRemoteMedia(hasRemoteMedia ? key : null);
}

function useMoodMedia(mood: QuickMood, endings: Pick<MoodFiles, "general" | "intention">) {
  const film = useOfferedFile(QUICK_MOOD_PLANS[mood].film);
  const voice = useOfferedFile(QUICK_MOOD_PLANS[mood].voice);
  return moodMedia({ film, voice, ...endings }, hasRemoteMedia);
}

export function useQuickMoodMedia(): Record<QuickMood, QuickMoodMedia> {
  const endings = {
    general: useOfferedFile(QUICK_ENDING_MEDIA.general),
    intention: useOfferedFile(QUICK_ENDING_MEDIA.intention),
  };
  return {
    anxious: useMoodMedia("anxious", endings),
    scattered: useMoodMedia("scattered", endings),
    lowEnergy: useMoodMedia("lowEnergy", endings),
  };
}
