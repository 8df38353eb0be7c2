import { appState, comeToFront } from "./activity";
import { createEvents } from "./events";

interface Request {
  identifier: string;
  content: { title?: string; body?: string; data?: Record<string, unknown> };
  trigger: { type: string; timestamp?: number; value?: number; channelId?: string } | null;
}

const emitter = createEvents();
const arrivals = createEvents();

/** What the system keeps of the app's notifications. Nothing is delivered by itself: a test taps one. */
export const tray = {
  permission: "undetermined" as "undetermined" | "granted" | "denied",
  /** What the user will answer the system's question. */
  answer: "granted" as "granted" | "denied",
  /** For how long an iPhone's question still covers the app when it is answered. */
  questionStays: 0,
  channels: new Map<string, object>(),
  planned: new Map<string, Request>(),
  /** Those of `planned` that will really come. Android drops all of them when it stops an app by force. */
  alarms: new Set<string>(),
  /** The tap that starts the app next. */
  startedBy: null as object | null,
  tapWhileEnded(data: Record<string, unknown>) {
    const request: Request = { identifier: "shown", content: { data }, trigger: null };
    tray.startedBy = {
      actionIdentifier: "expo.modules.notifications.actions.DEFAULT",
      notification: { request, date: Date.now() },
    };
  },
  /** It comes due while the app is in front, which decides how it shows. */
  arrive(identifier: string) {
    const notification = { request: tray.planned.get(identifier), date: Date.now() };
    arrivals.emit("onHandleNotification", { id: identifier, notification });
  },
  tap(identifier: string, actionIdentifier = "expo.modules.notifications.actions.DEFAULT") {
    const request = tray.planned.get(identifier);
    if (!request) throw new Error(`No notification ${identifier} is planned.`);
    const notification = { request, date: Date.now() };
    emitter.emit("onDidReceiveNotificationResponse", { actionIdentifier, notification });
  },
  erase() {
    Object.assign(tray, { permission: "undetermined", answer: "granted", questionStays: 0, startedBy: null });
    tray.channels.clear();
    tray.planned.clear();
    tray.alarms.clear();
  },
};

function permission() {
  const status = tray.permission;
  return { status, granted: status === "granted", canAskAgain: status !== "denied", expires: "never" };
}

export const notificationModules = {
  ExpoNotificationPermissionsModule: {
    getPermissionsAsync: async () => permission(),
    async requestPermissionsAsync() {
      if (tray.permission !== "undetermined") return permission();
      tray.permission = tray.answer;
      if (tray.questionStays > 0) {
        appState.currentState = "inactive";
        setTimeout(comeToFront, tray.questionStays);
      }
      return permission();
    },
  },
  ExpoNotificationScheduler: {
    async scheduleNotificationAsync(
      identifier: string,
      content: Request["content"],
      given: Request["trigger"],
    ) {
      const trigger = given?.type === "date" ? { ...given, value: given.timestamp } : given;
      tray.planned.set(identifier, { identifier, content, trigger });
      tray.alarms.add(identifier);
      return identifier;
    },
    getAllScheduledNotificationsAsync: async () => [...tray.planned.values()],
    async cancelScheduledNotificationAsync(identifier: string) {
      tray.planned.delete(identifier);
      tray.alarms.delete(identifier);
    },
  },
  ExpoNotificationChannelManager: {
    setNotificationChannelAsync: async (id: string, channel: object) =>
      tray.channels.set(id, { id, ...channel }).get(id),
    getNotificationChannelAsync: async (id: string) => tray.channels.get(id) ?? null,
    deleteNotificationChannelAsync: async (id: string) => void tray.channels.delete(id),
  },
  ExpoNotificationChannelGroupManager: {},
  ExpoPushTokenManager: {
    ...createEvents(),
    __expo_module_name__: "ExpoPushTokenManager",
    getDevicePushTokenAsync: async () => "device-token",
  },
  NotificationsServerRegistrationModule: {
    getInstallationIdAsync: async () => "installation",
    getRegistrationInfoAsync: async () => null,
    setRegistrationInfoAsync: async () => undefined,
  },
  ExpoNotificationCategoriesModule: {
    setNotificationCategoryAsync: async (identifier: string, actions: object[]) => ({ identifier, actions }),
  },
  ExpoNotificationPresenter: {
    getPresentedNotificationsAsync: async () => [],
    dismissNotificationAsync: async () => undefined,
  },
  ExpoNotificationsEmitter: {
    ...emitter,
    // Without its name the library takes it for an old module, and keeps the listeners to itself.
    __expo_module_name__: "ExpoNotificationsEmitter",
    getLastNotificationResponse: () => tray.startedBy,
    clearLastNotificationResponse: () => void (tray.startedBy = null),
  },
  ExpoNotificationsHandlerModule: {
    ...arrivals,
    __expo_module_name__: "ExpoNotificationsHandlerModule",
    handleNotificationAsync: async () => undefined,
  },
};
