import { isRunningInExpoGo } from "expo";
import * as Native from "expo-notifications";
import { Platform } from "react-native";
import { getAppActivity, onAppActivityChange } from "./appState";
import { nextDelivery, type NotificationTrigger } from "./notificationTimes";

/** Local notifications. Where the device has none, `supported` is false and nothing is ever asked or shown. */
export interface NotificationPermission {
  granted: boolean;
  canAskAgain: boolean;
  status: "granted" | "denied" | "undetermined";
  /** Only iOS delivers without a full permission: quietly until the user decides, or for a short while. */
  partial?: "provisional" | "ephemeral";
}

export type NotificationPriority = "low" | "default" | "high";

export type NotificationImportance = "none" | "min" | "low" | "default" | "high" | "max";

export interface NotificationChannel {
  id: string;
  name: string;
  description?: string;
  importance: NotificationImportance;
  /** A file of `assets/sounds`, null for silence; absent for the system's own sound. */
  sound?: string | null;
  vibration?: readonly number[] | null;
  /** The colour of the device's light; null for none. */
  light?: string | null;
  lockScreen?: "public" | "private" | "secret";
  badge?: boolean;
  audioUsage?: "notification" | "alarm";
}

export interface NotificationAction {
  id: string;
  title: string;
  opensApp: boolean;
  destructive?: boolean;
}

export interface NotificationContent {
  title: string;
  body?: string;
  subtitle?: string;
  data: Record<string, unknown>;
  category?: string;
  /** As in a channel; used where the device has no channels. */
  sound?: string | null;
  /** A status: it stays until the app dismisses it, and never shows in a browser. */
  sticky?: boolean;
  /** Where the device has no channels. */
  priority?: NotificationPriority;
  color?: string;
  interruption?: "passive" | "active" | "timeSensitive";
}

export interface ShownNotification {
  id: string;
  content: NotificationContent;
  /** When it was delivered, or will be; null when the device does not tell. */
  at: number | null;
}

export interface NotificationResponse {
  /** "default" for a tap on the notification itself. */
  actionId: string;
  notification: ShownNotification;
}

export interface NotificationPresentation {
  banner: boolean;
  list: boolean;
  sound: boolean;
  badge: boolean;
  priority?: NotificationPriority;
}

/** The system's own token for this device, as it reported it; only good for handing back. */
export type DevicePushToken = Native.DevicePushToken;

export interface NotificationService {
  readonly supported: boolean;
  /** Pending notifications stay when the app ends; a browser forgets them with its page. */
  readonly outlivesApp: boolean;
  /** iOS has none: creating one does nothing there, and none is ever found. */
  readonly hasChannels: boolean;
  /** iOS keeps 64 in all, and drops the rest without a word. */
  readonly keepsFewPending: boolean;
  /** A quiet notification can stand for as long as the timer runs; a browser would let it pop up again and again. */
  readonly keepsStatus: boolean;
  /** A browser has none, nor has Expo's own client. */
  readonly hasPushService: boolean;
  permission(): Promise<NotificationPermission>;
  askPermission(): Promise<NotificationPermission>;
  createChannel(channel: NotificationChannel): Promise<void>;
  /** The importance the user left it; null when there is no such channel. */
  channelImportance(id: string): Promise<NotificationImportance | null>;
  deleteChannel(id: string): Promise<void>;
  setCategory(id: string, actions: readonly NotificationAction[]): Promise<void>;
  /** The same id replaces the earlier one; answers the id. */
  schedule(id: string, content: NotificationContent, trigger: NotificationTrigger): Promise<string>;
  scheduled(): Promise<ShownNotification[]>;
  cancel(id: string): Promise<void>;
  shown(): Promise<ShownNotification[]>;
  dismiss(id: string): Promise<void>;
  /** Decides how a notification appears that arrives while the app is in front. */
  setForegroundHandler(decide: (notification: ShownNotification) => Promise<NotificationPresentation>): void;
  onReceived(listener: (notification: ShownNotification) => void): () => void;
  onResponse(listener: (response: NotificationResponse) => void): () => void;
  /** The response that opened the app, until it is cleared. */
  lastResponse(): Promise<NotificationResponse | null>;
  clearLastResponse(): Promise<void>;
  /** Under which a server reaches this installation. Rejects when the push service fails or is absent. */
  pushToken(projectId: string, devicePushToken?: DevicePushToken): Promise<string>;
  /** Hand what it tells on to `pushToken`: without it that asks the system, which tells again, without end. */
  onDevicePushToken(listener: (token: DevicePushToken) => void): () => void;
}

const IMPORTANCE = {
  none: Native.AndroidImportance.NONE,
  min: Native.AndroidImportance.MIN,
  low: Native.AndroidImportance.LOW,
  default: Native.AndroidImportance.DEFAULT,
  high: Native.AndroidImportance.HIGH,
  max: Native.AndroidImportance.MAX,
} as const satisfies Record<NotificationImportance, Native.AndroidImportance>;

const VISIBILITY = {
  public: Native.AndroidNotificationVisibility.PUBLIC,
  private: Native.AndroidNotificationVisibility.PRIVATE,
  secret: Native.AndroidNotificationVisibility.SECRET,
} as const;

const PRIORITY = {
  low: Native.AndroidNotificationPriority.LOW,
  default: Native.AndroidNotificationPriority.DEFAULT,
  high: Native.AndroidNotificationPriority.HIGH,
} as const;

const USAGE = {
  notification: Native.AndroidAudioUsage.NOTIFICATION,
  alarm: Native.AndroidAudioUsage.ALARM,
} as const;

const PARTIAL = new Map<number | undefined, NotificationPermission["partial"]>([
  [Native.IosAuthorizationStatus.PROVISIONAL, "provisional"],
  [Native.IosAuthorizationStatus.EPHEMERAL, "ephemeral"],
]);

const DIALOG_LEAVES_MS = 1000;

/** iOS answers while its question still covers the app, which callers would take for the user's leaving. */
function dialogGone(): Promise<void> {
  return new Promise((resolve) => {
    if (getAppActivity() !== "inactive") return resolve();
    const timer = setTimeout(finish, DIALOG_LEAVES_MS);
    const stop = onAppActivityChange(finish);
    function finish() {
      clearTimeout(timer);
      stop();
      resolve();
    }
  });
}

export const notifications: NotificationService = {
  supported: true,
  outlivesApp: true,
  hasChannels: Platform.OS === "android",
  keepsFewPending: Platform.OS === "ios",
  keepsStatus: true,
  hasPushService: !isRunningInExpoGo(),
  permission: async () => toPermission(await Native.getPermissionsAsync()),
  async askPermission() {
    const answer = await Native.requestPermissionsAsync({
      ios: { allowAlert: true, allowSound: true, allowBadge: false },
    });
    await dialogGone();
    return toPermission(answer);
  },

  async createChannel({
    id,
    name,
    description,
    importance,
    sound,
    vibration,
    light,
    lockScreen,
    badge,
    audioUsage,
  }) {
    await Native.setNotificationChannelAsync(id, {
      name,
      description,
      importance: IMPORTANCE[importance],
      ...(sound !== undefined && { sound }),
      ...(vibration !== undefined && {
        enableVibrate: vibration !== null,
        vibrationPattern: vibration && [...vibration],
      }),
      ...(light !== undefined && { enableLights: light !== null, ...(light && { lightColor: light }) }),
      ...(lockScreen && { lockscreenVisibility: VISIBILITY[lockScreen] }),
      ...(badge !== undefined && { showBadge: badge }),
      ...(audioUsage && { audioAttributes: { usage: USAGE[audioUsage] } }),
    });
  },
  async channelImportance(id) {
    const channel = await Native.getNotificationChannelAsync(id);
    if (!channel) return null;
    const names = Object.keys(IMPORTANCE) as NotificationImportance[];
    return names.find((name) => IMPORTANCE[name] === channel.importance) ?? "default";
  },
  deleteChannel: (id) => Native.deleteNotificationChannelAsync(id),
  async setCategory(id, actions) {
    await Native.setNotificationCategoryAsync(
      id,
      actions.map((action) => ({
        identifier: action.id,
        buttonTitle: action.title,
        options: { opensAppToForeground: action.opensApp, isDestructive: action.destructive ?? false },
      })),
      // Also where iOS hides what a notification says.
      { showTitle: true, showSubtitle: true },
    );
  },

  schedule: (id, content, trigger) =>
    Native.scheduleNotificationAsync({
      identifier: id,
      content: toInput(content),
      trigger: toTrigger(trigger),
    }),
  async scheduled() {
    const requests = await Native.getAllScheduledNotificationsAsync();
    return requests.map((request) => toShown(request, plannedTime(request.trigger)));
  },
  cancel: (id) => Native.cancelScheduledNotificationAsync(id),
  async shown() {
    const presented = await Native.getPresentedNotificationsAsync();
    return presented.map(fromNotification);
  },
  dismiss: (id) => Native.dismissNotificationAsync(id),

  setForegroundHandler(decide) {
    Native.setNotificationHandler({
      async handleNotification(notification) {
        const { banner, list, sound, badge, priority } = await decide(fromNotification(notification));
        return {
          shouldShowBanner: banner,
          shouldShowList: list,
          shouldPlaySound: sound,
          shouldSetBadge: badge,
          ...(priority && { priority: PRIORITY[priority] }),
        };
      },
    });
  },
  onReceived(listener) {
    const subscription = Native.addNotificationReceivedListener((event) => listener(fromNotification(event)));
    return () => subscription.remove();
  },
  onResponse(listener) {
    const subscription = Native.addNotificationResponseReceivedListener((event) =>
      listener(toResponse(event)),
    );
    return () => subscription.remove();
  },
  async lastResponse() {
    const response = await Native.getLastNotificationResponseAsync();
    return response ? toResponse(response) : null;
  },
  clearLastResponse: () => Native.clearLastNotificationResponseAsync(),

  pushToken: async (projectId, devicePushToken) =>
    (await Native.getExpoPushTokenAsync({ projectId, devicePushToken })).data,
  onDevicePushToken(listener) {
    // In Expo's own client on Android, listening throws.
    if (!notifications.hasPushService) return () => undefined;
    const subscription = Native.addPushTokenListener(listener);
    return () => subscription.remove();
  },
};

function toPermission({ granted, canAskAgain, status, ios }: Native.NotificationPermissionsStatus) {
  const partial = ios && PARTIAL.get(ios.status);
  return { granted: granted && !partial, canAskAgain, status, ...(partial && { partial }) };
}

function toInput(content: NotificationContent): Native.NotificationContentInput {
  const { title, subtitle, body, data, category, sound, sticky, priority, color, interruption } = content;
  return {
    title,
    subtitle,
    body,
    data,
    sound: sound === undefined ? "default" : (sound ?? false),
    ...(category && { categoryIdentifier: category }),
    ...(sticky && { sticky, autoDismiss: false }),
    ...(priority && { priority: PRIORITY[priority] }),
    ...(color && { color }),
    ...(interruption && { interruptionLevel: interruption }),
  };
}

function toTrigger(trigger: NotificationTrigger): Native.NotificationTriggerInput {
  const { SchedulableTriggerInputTypes: Type } = Native;
  const channel = trigger.channelId ? { channelId: trigger.channelId } : {};
  switch (trigger.kind) {
    case "now":
      return trigger.channelId ? { channelId: trigger.channelId } : null;
    case "date":
      return { type: Type.DATE, date: trigger.at, ...channel };
    case "interval":
      return { type: Type.TIME_INTERVAL, seconds: trigger.seconds, repeats: trigger.repeats, ...channel };
    case "daily":
      return { type: Type.DAILY, hour: trigger.hour, minute: trigger.minute, ...channel };
    case "weekly":
      return {
        type: Type.WEEKLY,
        weekday: trigger.weekday + 1,
        hour: trigger.hour,
        minute: trigger.minute,
        ...channel,
      };
  }
}

function plannedTime(trigger: Native.NotificationTrigger): number | null {
  if (!trigger || !("type" in trigger)) return null;
  switch (trigger.type) {
    case "date": {
      // Android answers with `value`, which the library's types leave out.
      const { value } = trigger as { value?: unknown };
      return typeof value === "number" ? value : null;
    }
    case "daily":
      return nextDelivery({ kind: "daily", hour: trigger.hour, minute: trigger.minute }, Date.now());
    case "weekly":
      return nextDelivery(
        { kind: "weekly", weekday: trigger.weekday - 1, hour: trigger.hour, minute: trigger.minute },
        Date.now(),
      );
    default:
      return null;
  }
}

function toShown({ identifier, content }: Native.NotificationRequest, at: number | null): ShownNotification {
  return {
    id: identifier,
    at,
    content: {
      title: content.title ?? "",
      data: content.data ?? {},
      ...(content.body && { body: content.body }),
      ...(content.subtitle && { subtitle: content.subtitle }),
      ...(content.categoryIdentifier && { category: content.categoryIdentifier }),
    },
  };
}

function fromNotification({ request, date }: Native.Notification): ShownNotification {
  return toShown(request, date);
}

function toResponse({ actionIdentifier, notification }: Native.NotificationResponse): NotificationResponse {
  const tapped = actionIdentifier === Native.DEFAULT_ACTION_IDENTIFIER;
  return { actionId: tapped ? "default" : actionIdentifier, notification: fromNotification(notification) };
}
