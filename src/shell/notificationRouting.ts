import { type Href, router } from "expo-router";
import { useEffect } from "react";
import { isCardReminderNotification } from "@/cards/screens";
import { campaignNotificationTarget } from "@/campaigns/entry";
import { isWylaCardsReadyNotification } from "@/companion/entry";
import { markExternalLaunch, markLaunchChecked } from "@/core/launch/launchMarkers";
import { isHabitReminderNotification } from "@/habits/entry";
import { isAnchorIntentionId } from "@/home/anchor/anchorIntentionId";
import { getPlanningReminderNavigation, getPlanningReminderTarget } from "@/planning/entry";
import { type NotificationResponse, notifications, type ShownNotification } from "@/platform/notifications";
import { isPrayerReminderNotification } from "@/prayer/entry";
import { isThoughtVaultReminderNotification } from "@/readiness/entry";
import { roomReminderTarget } from "@/rooms/entry";
import { isFocusReminderNotification } from "@/timer/alerts/focusReminderNotifications";

/**
 * "return": to the tabs that are there already, so that home with its one timer is never
 * opened a second time. "replace": instead of the screen in front. "push": above it.
 */
interface Destination {
  how: "return" | "replace" | "push";
  to: Href;
}

/** Where a tap on the notification leads; null when it is none of ours. The first owner wins. */
export function notificationDestination(notification: ShownNotification): Destination | null {
  const campaign = campaignNotificationTarget(notification);
  if (campaign) {
    const params = { campaignId: campaign.id, campaignPreview: campaign.preview ? "1" : "0" };
    return { how: "return", to: { pathname: "/", params } };
  }
  const room = roomReminderTarget(notification);
  if (room) return { how: "replace", to: `/focus-room?code=${room}` };
  if (isPrayerReminderNotification(notification)) {
    return { how: "push", to: "/settings-section?section=wyla-companion&target=prayer" };
  }
  if (isWylaCardsReadyNotification(notification)) return { how: "push", to: "/cards-drafts" };
  if (isHabitReminderNotification(notification)) return { how: "return", to: "/habits?review=1" };
  if (isCardReminderNotification(notification)) return { how: "push", to: "/cards-review?reminder=1" };
  if (isThoughtVaultReminderNotification(notification)) return { how: "return", to: "/?thoughtVault=review" };
  const anchor = getPlanningReminderTarget(notification);
  if (anchor && isAnchorIntentionId(anchor.intentionId)) {
    const params = { anchorDay: anchor.day, anchorIntention: anchor.intentionId };
    return { how: "return", to: { pathname: "/", params } };
  }
  const day = getPlanningReminderNavigation(notification);
  if (day) return { how: "return", to: `/planning?day=${day}` };
  if (isFocusReminderNotification(notification)) return { how: "return", to: "/?focusReminder=open" };
  return null;
}

function open({ how, to }: Destination) {
  if (how === "push") router.push(to);
  else if (how === "replace") router.replace(to);
  else router.dismissTo(to);
}

/** Follows taps on notifications while the stack of screens shows, the one that opened the app included. */
export function useNotificationRouting(isStackShown: boolean): void {
  useEffect(() => {
    if (!isStackShown) return;
    let routed: string | null = null;

    function handle(response: NotificationResponse) {
      const { id, at } = response.notification;
      const key = `${id}:${response.actionId}:${at}`;
      // The response that opened the app can arrive twice.
      if (key === routed) return;
      const destination = notificationDestination(response.notification);
      if (!destination) return;
      routed = key;
      open(destination);
      notifications.clearLastResponse().catch(() => undefined);
    }

    const unsubscribe = notifications.onResponse(handle);
    notifications
      .lastResponse()
      .then((response) => {
        if (response) handle(response);
        if (routed !== null) markExternalLaunch();
      })
      .catch(() => undefined)
      .finally(markLaunchChecked);
    return unsubscribe;
  }, [isStackShown]);
}
