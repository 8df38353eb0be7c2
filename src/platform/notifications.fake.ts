/*
 * Plays the notification service in memory, with extra fields and methods to steer it. `schedule`
 * puts an entry into `planned`; `deliverDue` moves what has come due to `visible` and tells the
 * listeners. No timer runs, so `schedule`, `scheduled` and `shown` call `deliverDue` themselves.
 * Listeners, the foreground handler and the last response live in the closure and are reached
 * through methods. One instance is exported, so its state lasts until `reset`.
 */
import type {
  DevicePushToken,
  NotificationImportance,
  NotificationAction,
  NotificationChannel,
  NotificationContent,
  NotificationPermission,
  NotificationPresentation,
  NotificationResponse,
  NotificationService,
  ShownNotification,
} from "./notifications";
import type { NotificationTrigger } from "./notificationTimes";
import { isRepeating, nextDelivery } from "./notificationTimes";

/**
 * Here `at` is never null, because `deliverDue` compares and sorts by it. The trigger is kept to
 * work out the next time of a repeating entry.
 */
export interface PlannedNotification extends ShownNotification {
  at: number;
  trigger: NotificationTrigger;
}

const ALLOWED: NotificationPermission = { granted: true, canAskAgain: true, status: "granted" };

/**
 * Notifications as lists. Time is `Date.now()`: what has come due is delivered when somebody
 * next looks, or at once with `deliverDue`.
 */
function createFakeNotifications() {
  // As these are sets, a function registered twice is called once, and a single unsubscribe
  // removes it.
  const received = new Set<(notification: ShownNotification) => void>();
  const responded = new Set<(response: NotificationResponse) => void>();
  const tokenListeners = new Set<(token: DevicePushToken) => void>();
  let decide: ((notification: ShownNotification) => Promise<NotificationPresentation>) | null = null;
  let last: NotificationResponse | null = null;

  // The methods go through `fake` and not `this`, so they still work when taken off the object.
  const fake = {
    supported: true,
    outlivesApp: true,
    hasChannels: true,
    keepsFewPending: false,
    keepsStatus: true,
    hasPushService: true,
    /** The push token is "push-" and this. */
    deviceToken: "device-1",
    /** While set, `pushToken` rejects with the error, or never answers. */
    failPushToken: null as Error | "stall" | null,
    /** What `permission` answers; `answer` is what the user says when asked. */
    current: ALLOWED,
    answer: ALLOWED,
    timesAsked: 0,
    /** While set, `schedule` rejects with it. */
    failSchedule: null as Error | null,
    channels: new Map<string, NotificationChannel>(),
    categories: new Map<string, readonly NotificationAction[]>(),
    planned: new Map<string, PlannedNotification>(),
    visible: new Map<string, ShownNotification>(),

    permission: async (): Promise<NotificationPermission> => fake.current,
    async askPermission(): Promise<NotificationPermission> {
      fake.timesAsked += 1;
      fake.current = fake.answer;
      return fake.current;
    },
    // `void` drops the map that `set` returns, so the promise resolves to undefined as the
    // interface wants.
    createChannel: async (channel) => void fake.channels.set(channel.id, channel),
    channelImportance: async (id): Promise<NotificationImportance | null> =>
      fake.channels.get(id)?.importance ?? null,
    deleteChannel: async (id) => void fake.channels.delete(id),
    setCategory: async (id, actions) => void fake.categories.set(id, actions),
    async schedule(id: string, content: NotificationContent, trigger: NotificationTrigger) {
      // Thrown before anything is stored: an earlier entry with the same id stays planned.
      if (fake.failSchedule) throw fake.failSchedule;
      // An entry with the same id is replaced. For "now" the time is the present moment, so the
      // next line delivers it before `schedule` resolves.
      fake.planned.set(id, { id, content, trigger, at: nextDelivery(trigger, Date.now()) });
      fake.deliverDue();
      return id;
    },
    async scheduled(): Promise<ShownNotification[]> {
      fake.deliverDue();
      // After the delivery a one-off entry that was due is gone, while a repeating one is listed
      // with its next time.
      return [...fake.planned.values()].map(({ id, content, at }) => ({ id, content, at }));
    },
    // Takes back only what is still planned; one already delivered stays in `visible` until
    // `dismiss`.
    cancel: async (id) => void fake.planned.delete(id),
    async shown(): Promise<ShownNotification[]> {
      fake.deliverDue();
      return [...fake.visible.values()];
    },
    dismiss: async (id) => void fake.visible.delete(id),
    setForegroundHandler: (handler) => void (decide = handler),
    onReceived(listener) {
      received.add(listener);
      return () => void received.delete(listener);
    },
    onResponse(listener) {
      responded.add(listener);
      return () => void responded.delete(listener);
    },
    lastResponse: async () => last,
    clearLastResponse: async () => void (last = null),
    // With `given` no listener is told, so a listener can pass its token on to this method without
    // setting off another round.
    async pushToken(_projectId: string, given?: DevicePushToken): Promise<string> {
      if (fake.failPushToken === "stall") return new Promise<string>(() => undefined);
      if (fake.failPushToken) throw fake.failPushToken;
      // A phone that is asked for its token also tells the listeners.
      if (!given) fake.changeDeviceToken(fake.deviceToken);
      return `push-${given?.data ?? fake.deviceToken}`;
    },
    onDevicePushToken(listener) {
      tokenListeners.add(listener);
      return () => void tokenListeners.delete(listener);
    },

    changeDeviceToken(data: string) {
      // Stored before the listeners run, so one that asks for the token gets the new one. The loop
      // goes over a copy, which lets listeners come and go meanwhile.
      fake.deviceToken = data;
      for (const listener of [...tokenListeners]) listener({ type: "android", data });
    },
    deliverDue() {
      const now = Date.now();
      // An entry due exactly now is included, and the earliest comes first.
      const due = [...fake.planned.values()].filter((entry) => entry.at <= now).sort((a, b) => a.at - b.at);
      // Repeating entries are planned again from `now`, so missed times are not made up. With an
      // interval of 60 s due at 60 s and a look at 150 s, one notification is delivered and the
      // next is due at 210 s, not 120 or 180.
      for (const { id, content, trigger, at } of due) {
        if (isRepeating(trigger))
          fake.planned.set(id, { id, content, trigger, at: nextDelivery(trigger, now) });
        else fake.planned.delete(id);
        // This `at` is the time it was due, which may be well before the look that delivers it.
        const notification = { id, content, at };
        fake.visible.set(id, notification);
        for (const listener of [...received]) listener(notification);
      }
    },
    /** What the app answers for one that arrives while it is in front. */
    presentationOf: async (notification: ShownNotification) => (decide ? decide(notification) : null),
    /** The user taps a notification or one of its actions. */
    respond(notification: ShownNotification, actionId = "default") {
      // Set before the listeners are called, so `lastResponse` already answers with this one. The
      // notification itself stays in `visible`.
      last = { actionId, notification };
      for (const listener of [...responded]) listener(last);
    },
    // Works on the same object and maps, so references held elsewhere stay good. Listeners are
    // dropped and must register again; a field added to the fake has to be put back here too.
    reset() {
      fake.supported = true;
      fake.outlivesApp = true;
      fake.hasChannels = true;
      fake.keepsFewPending = false;
      fake.keepsStatus = true;
      fake.hasPushService = true;
      fake.deviceToken = "device-1";
      fake.failPushToken = null;
      tokenListeners.clear();
      fake.current = ALLOWED;
      fake.answer = ALLOWED;
      fake.timesAsked = 0;
      fake.failSchedule = null;
      for (const map of [fake.channels, fake.categories, fake.planned, fake.visible]) map.clear();
      received.clear();
      responded.clear();
      decide = null;
      last = null;
    },
  } satisfies NotificationService & Record<string, unknown>;
  return fake;
}

export const notifications = createFakeNotifications();
