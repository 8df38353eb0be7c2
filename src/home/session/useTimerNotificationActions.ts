/*
 * Turns a press on a timer notification into a call on the timer, the sound or the session
 * controls. Responses come by two ways, the stored last one and the live subscription, and both
 * end in the same handler, which drops reminders and repeats before it resolves an effect.
 */
import { useEffect, useEffectEvent, useRef } from "react";
import { cancelPendingHapticFeedback } from "@/core/kit/hapticFeedback";
import { type NotificationResponse, notifications } from "@/platform/notifications";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";
import { isFocusReminderNotification } from "@/timer/alerts/focusReminderNotifications";
import { resolveTimerNotificationAction } from "./resolveTimerNotificationAction";
import type { Home } from "./useHome";

/** Carries out the buttons of the timer's notifications; each of them opens the app. */
export function useTimerNotificationActions({ timer, starting, control }: Home): void {
  const setMuted = useAmbientAudio((audio) => audio.setMuted);
  const handled = useRef<string | null>(null);

  const handle = useEffectEvent((response: NotificationResponse) => {
    if (isFocusReminderNotification(response.notification)) return;
    const { id, at } = response.notification;
    // The response that opened the app can arrive twice.
    const key = `${id}:${response.actionId}:${at}`;
    if (handled.current === key) return;
    // Just the latest key is kept, which is enough for one response arriving by both ways.
    handled.current = key;
    cancelPendingHapticFeedback();
    const effects = {
      toggle: timer.toggleTimer,
      mute: () => setMuted(true),
      unmute: () => setMuted(false),
      skipBreak: control.skip,
      extend: () => control.extend(),
      startRound: starting.begin,
    };
    const effect = resolveTimerNotificationAction(response, timer.time.get());
    if (effect) effects[effect]();
    // Clears the response even if it resolved to no effect, so that it is not read again at the
    // next start.
    notifications.clearLastResponse().catch(() => undefined);
  });

  useEffect(() => {
    // A press that launched the app waits here until the timer can act on it.
    if (!timer.isReady) return;
    notifications
      .lastResponse()
      .then((response) => response && handle(response))
      .catch(() => undefined);
    return notifications.onResponse((response) => handle(response));
  }, [timer.isReady]);
}
