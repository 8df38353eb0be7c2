/*
 * Ties each prayer to a clip of known length whose text is the reminder sentence, and works out
 * once, at load, whether every clip has a recording.
 */
import { type Clip, createClip, isSpoken } from "@/companion/voice/clip";
import { prayerReminders as texts } from "@/core/texts/app/prayerReminders";
import type { PrayerId } from "../times/prayerPreferences";

export type PrayerRecording = Clip;

/**
 * The seconds become the transcript's duration, so a recording that is replaced needs its new
 * length here as well.
 */
const clipOf = (prayer: PrayerId, seconds: number) =>
  createClip(`companion/prayer/prayer_${prayer}`, seconds, texts.reminder(texts.prayerNames[prayer]));

export const prayerRecordings: Record<PrayerId, PrayerRecording> = {
  fajr: clipOf("fajr", 4.031),
  dhuhr: clipOf("dhuhr", 3.926),
  asr: clipOf("asr", 4.031),
  maghrib: clipOf("maghrib", 4.031),
  isha: clipOf("isha", 3.926),
};

/** The device's voice never starts by itself, so it takes all five recordings. */
export const canAnnouncePrayers = Object.values(prayerRecordings).every(({ source }) => !isSpoken(source));

export function prayerRecording(prayer: PrayerId): PrayerRecording {
  return prayerRecordings[prayer];
}
