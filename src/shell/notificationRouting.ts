import { type Href, router } from "expo-router";
import { useEffect } from "react";
import { campaignNotificationTarget } from "@/campaigns/push/campaignNotificationTarget";
import { isCardReminderNotification } from "@/cards/reminders/cardReminderNotifications";
import { isWylaCardsReadyNotification } from "@/companion/cards/isWylaCardsReadyNotification";
import { returnToTab } from "@/core/kit/pageNavigation";
import { markExternalLaunch, markLaunchChecked } from "@/core/launch/launchMarkers";
import { isHabitReminderNotification } from "@/habits/reminders/habitReminders";
import { isAnchorIntentionId } from "@/home/anchor/anchorIntentionId";
import {
  getPlanningReminderNavigation,
  getPlanningReminderTarget,
} from "@/planning/reminders/planningReminderTarget";
import { type NotificationResponse, notifications, type ShownNotification } from "@/platform/notifications";
import { isPrayerReminderNotification } from "@/prayer/notifications/isPrayerReminderNotification";
import { isThoughtVaultReminderNotification } from "@/readiness/vault/vaultNotification";
import { roomReminderTarget } from "@/rooms/service/roomReminderTarget";
import { isFocusReminderNotification } from "@/timer/alerts/focusReminderNotifications";

interface Destination {
  /** A tab that is there already, or a page above the screen in front. */
  kind: "tab" | "page";
  to: Href;
}

/** Where a tap on the notification leads; null when it is none of ours. The first owner wins. */
export function notificationDestination(notification: ShownNotification): Destination | null {
  const campaign = campaignNotificationTarget(notification);
  if (campaign) {
    const params = { campaignId: campaign.id, campaignPreview: campaign.preview ? "1" : "0" };
    return { kind: "tab", to: { pathname: "/", params } };
  }
  const room = roomReminderTarget(notification);
  // The page leads home by itself; in place of the tabs it would stop a running timer.
  if (room) return { kind: "page", to: `/focus-room?code=${room}` };
  if (isPrayerReminderNotification(notification)) {
    return { kind: "page", to: "/settings-section?section=wyla-companion&target=prayer" };
  }
  if (isWylaCardsReadyNotification(notification)) return { kind: "page", to: "/cards-drafts" };
  if (isHabitReminderNotification(notification)) return { kind: "tab", to: "/habits?review=1" };
  if (isCardReminderNotification(notification)) return { kind: "page", to: "/cards-review?reminder=1" };
  if (isThoughtVaultReminderNotification(notification)) return { kind: "tab", to: "/?thoughtVault=review" };
  const anchor = getPlanningReminderTarget(notification);
  if (anchor && isAnchorIntentionId(anchor.intentionId)) {
    const params = { anchorDay: anchor.day, anchorIntention: anchor.intentionId };
    return { kind: "tab", to: { pathname: "/", params } };
  }
  const day = getPlanningReminderNavigation(notification);
  if (day) return { kind: "tab", to: `/planning?day=${day}` };
  if (isFocusReminderNotification(notification)) return { kind: "tab", to: "/?focusReminder=open" };
  return null;
}

function open({ kind, to }: Destination) {
  if (kind === "tab") returnToTab(to);
  else router.push(to);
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
