import { type Href, router } from "expo-router";
import { useEffect } from "react";
import { campaignNotificationTarget } from "@/campaigns/push/campaignNotificationTarget";
import { isWylaCardsReadyNotification } from "@/companion/cards/isWylaCardsReadyNotification";
import { returnToTab } from "@/core/kit/pageNavigation";
import { markExternalLaunch, markLaunchChecked } from "@/core/launch/launchMarkers";
import { type ReminderKind, reminderKind } from "@/core/notifications/reminders";
import { isAnchorIntentionId } from "@/home/anchor/anchorIntentionId";
import {
  getPlanningReminderNavigation,
  getPlanningReminderTarget,
} from "@/planning/reminders/planningReminderTarget";
import { type NotificationResponse, notifications, type ShownNotification } from "@/platform/notifications";
import { roomReminderTarget } from "@/rooms/service/roomReminderTarget";

interface Destination {
  /** A tab that is there already, or a page above the screen in front. */
  kind: "tab" | "page";
  to: Href;
}

const REMINDER_DESTINATIONS: Record<ReminderKind, (notification: ShownNotification) => Destination | null> = {
  // Home itself answers the buttons of the timer's notifications.
  timer: () => null,
  focusRoutine: () => ({ kind: "tab", to: "/?focusReminder=open" }),
  habits: () => ({ kind: "tab", to: "/habits?review=1" }),
  cards: () => ({ kind: "page", to: "/cards-review?reminder=1" }),
  planning: planningDestination,
  thoughtVault: () => ({ kind: "tab", to: "/?thoughtVault=review" }),
  focusRooms(notification) {
    const code = roomReminderTarget(notification);
    // The page leads home by itself; in place of the tabs it would stop a running timer.
    return code === null ? null : { kind: "page", to: `/focus-room?code=${code}` };
  },
  prayers: () => ({ kind: "page", to: "/settings-section?section=wyla-companion&target=prayer" }),
};

function planningDestination(notification: ShownNotification): Destination | null {
  const anchor = getPlanningReminderTarget(notification);
  if (anchor && isAnchorIntentionId(anchor.intentionId)) {
    const params = { anchorDay: anchor.day, anchorIntention: anchor.intentionId };
    return { kind: "tab", to: { pathname: "/", params } };
  }
  const day = getPlanningReminderNavigation(notification);
  return day === null ? null : { kind: "tab", to: `/planning?day=${day}` };
}

/** Where a tap on the notification leads; null when it is none of ours. */
export function notificationDestination(notification: ShownNotification): Destination | null {
  const reminder = reminderKind(notification);
  if (reminder) return REMINDER_DESTINATIONS[reminder](notification);
  if (isWylaCardsReadyNotification(notification)) return { kind: "page", to: "/cards-drafts" };
  const campaign = campaignNotificationTarget(notification);
  if (!campaign) return null;
  const params = { campaignId: campaign.id, campaignPreview: campaign.preview ? "1" : "0" };
  return { kind: "tab", to: { pathname: "/", params } };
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
