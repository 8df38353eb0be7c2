import { PRAYER_NOTIFICATION_SCOPE } from "@/core/notifications/notificationCapacity";
import { prayerReminders as texts } from "@/core/texts/app/prayerReminders";
import { notifications } from "@/platform/notifications";
import { type PrayerId, prayerIds } from "../times/prayerPreferences";

/** `app.json` lists them too, or the phone would not have them. */
export const prayerNotificationSounds: Record<PrayerId, string> = {
  fajr: "prayer_fajr.wav",
  dhuhr: "prayer_dhuhr.wav",
  asr: "prayer_asr.wav",
  maghrib: "prayer_maghrib.wav",
  isha: "prayer_isha.wav",
};

/** A channel keeps its first sound for good: another sound needs another version here. */
export const channel = (prayer: PrayerId) => `prayer-reminder-v2-${prayer}`;

export async function configurePrayerChannels(): Promise<void> {
  for (const prayer of prayerIds) {
    await notifications.createChannel({
      id: channel(prayer),
      name: texts.channelName(texts.prayerNames[prayer]),
      description: texts.channelDescription,
      importance: "high",
      sound: prayerNotificationSounds[prayer],
      vibration: [0, 180],
      lockScreen: "public",
    });
  }
}

export async function deleteOldPrayerChannels(): Promise<void> {
  await Promise.allSettled(
    prayerIds.map((prayer) => notifications.deleteChannel(`${PRAYER_NOTIFICATION_SCOPE}-${prayer}`)),
  );
}

/** Fails when the user has blocked the channel of one of the prayers. */
export async function requirePrayerChannels(prayers: readonly PrayerId[]): Promise<void> {
  if (!notifications.hasChannels) return;
  for (const prayer of new Set(prayers)) {
    const importance = await notifications.channelImportance(channel(prayer));
    if (importance === null || importance === "none") throw new Error("prayer_channel_denied");
  }
}
