import type { TimerAlertMode } from "@/core/preferences/experiencePreferences";
import { createOneTimeMark } from "@/core/storage/oneTimeMark";
import { notifications } from "@/platform/notifications";

/** Someone who never wanted alerts may miss an end; then the app offers them once. */

const offer = createOneTimeMark("@vererazu/missed-end-alert-offered-v1");
const MISSED_END_MIN_MINUTES = 1;
const MISSED_END_MAX_MINUTES = 720;

export function shouldNoteMissedEnd(end: {
  completedInForeground: boolean;
  timerAlertMode: TimerAlertMode;
}): boolean {
  return notifications.supported && !end.completedInForeground && end.timerAlertMode === "off";
}

/** Null when it is not worth a word: just now, or half a day ago. */
export function missedEndMinutes(completedAt: number, now: number): number | null {
  const minutes = Math.floor((now - completedAt) / 60_000);
  return minutes >= MISSED_END_MIN_MINUTES && minutes <= MISSED_END_MAX_MINUTES ? minutes : null;
}

export const hasOfferedMissedEndAlert = offer.isSet;
export const markMissedEndAlertOffered = offer.set;
