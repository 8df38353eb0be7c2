import type { PrayerId } from "../times/prayerPreferences";

export interface PrayerRecording {
  /** The bundled clip. The app has no recorded speech, so there is none, and a voice must not offer to play it. */
  source: number | null;
  /** In seconds. */
  duration: number;
}

export const prayerRecordings: Record<PrayerId, PrayerRecording> = {
  fajr: { source: null, duration: 4.031 },
  dhuhr: { source: null, duration: 3.926 },
  asr: { source: null, duration: 4.031 },
  maghrib: { source: null, duration: 4.031 },
  isha: { source: null, duration: 3.926 },
};

export function prayerRecording(prayer: PrayerId): PrayerRecording {
  return prayerRecordings[prayer];
}
