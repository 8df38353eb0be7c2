import { NativeOperationTimeoutError, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import {
  askForNotifications,
  canAskForNotifications,
  notificationsDeliver,
} from "@/core/notifications/notificationPermission";
import { PUSH_PROJECT_ID } from "@/core/settings";
import { appStrings } from "@/core/texts/appStrings";
import { type DevicePushToken, notifications } from "@/platform/notifications";

export const CAMPAIGN_CHANNEL = "vardel-news-v2";
const TOKEN_TIMEOUT_MS = 12_000;

/**
 * The app's one push token. Null without the permission or without a push service; rejects when
 * there should be a token and none can be had.
 */
export async function getCampaignPushToken(
  requestPermission = false,
  devicePushToken?: DevicePushToken,
): Promise<string | null> {
  if (!notifications.hasPushService) return null;
  // Android shows its question only to an app that has a channel.
  await notifications.createChannel({
    id: CAMPAIGN_CHANNEL,
    name: appStrings.campaigns.settingsTitle,
    importance: "high",
  });
  let permission = await notifications.permission();
  if (requestPermission && canAskForNotifications(permission)) permission = await askForNotifications();
  if (!notificationsDeliver(permission)) return null;
  if (!PUSH_PROJECT_ID) throw new Error("Push project id is missing");
  try {
    const token = notifications.pushToken(PUSH_PROJECT_ID, devicePushToken);
    return await waitForNativeOperation(token, { timeoutMs: TOKEN_TIMEOUT_MS });
  } catch (error) {
    throw error instanceof NativeOperationTimeoutError ? new Error("Push token timeout") : error;
  }
}
