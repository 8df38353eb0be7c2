import { useEffect, useState } from "react";
import { useSignal } from "@/core/state/signal";
import { usePrayerReminders } from "../PrayerRemindersProvider";
import type { PrayerReminders } from "../prayerStore";
import { createFocusReminder, type PrayerVoice } from "./focusReminder";

/** `transcript` is the reminder being spoken; the caller ends it with `done`. */
export function usePrayerFocusReminder({ active, ...voice }: PrayerVoice & { active: boolean }) {
  const [reminder] = useState(createFocusReminder);
  const preferences = usePrayerReminders(settledPreferences);
  useEffect(() => reminder.start(), [reminder]);
  // After every drawing: `canSpeak` may answer otherwise without being another function.
  useEffect(() => reminder.follow(active ? preferences : null, voice));
  return { transcript: useSignal(reminder.transcript), done: reminder.done };
}

function settledPreferences({ ready, status, error, preferences }: PrayerReminders) {
  const isSettled = ready && status !== "saving" && error === null;
  return isSettled && preferences.enabled && preferences.location ? preferences : null;
}
