/*
 * Shows notifications from within a page, which has to keep its own plan and wake itself.
 * `schedule` stores an entry and calls `deliverDue`, which plans repeating ones anew, sets the
 * alarm for the next and passes each due one to `deliver`. The alarm is a worker whose message
 * calls `deliverDue` again. Plan, channels and listeners are module state and are lost with the
 * page.
 */
import { getAppActivity } from "./appState";
import type {
  NotificationChannel,
  NotificationPermission,
  NotificationPresentation,
  NotificationResponse,
  NotificationService,
  ShownNotification,
} from "./notifications";
import type { NotificationTrigger } from "./notificationTimes";
import { isRepeating, nextDelivery } from "./notificationTimes";

/**
 * The time is always known here, since the alarm is worked out from it; the trigger gives a
 * repeating entry its next time and its channel.
 */
interface Planned extends ShownNotification {
  at: number;
  trigger: NotificationTrigger;
}

/** Browsers on Android have the class but refuse to make one from a page. */
const supported = "Notification" in globalThis && !/Android/i.test(navigator.userAgent);

/** Timers take no longer delay. */
const LONGEST_DELAY_MS = 2 ** 31 - 1;

const channels = new Map<string, NotificationChannel>();
const planned = new Map<string, Planned>();
const visible = new Map<string, { notification: Notification; shown: ShownNotification }>();
const receivers = new Set<(notification: ShownNotification) => void>();
const responders = new Set<(response: NotificationResponse) => void>();
let decide: ((notification: ShownNotification) => Promise<NotificationPresentation>) | null = null;
/**
 * Made when the first entry needs it and then kept for later alarms.
 */
let alarm: Worker | null = null;

export const notifications: NotificationService = {
  supported,
  outlivesApp: false,
  hasChannels: true,
  keepsFewPending: false,
  keepsStatus: false,
  hasPushService: false,
  permission: async () => readPermission(),
  async askPermission() {
    // Where `supported` is false the class may be missing altogether, so it must not be touched.
    if (supported) await Notification.requestPermission();
    return readPermission();
  },
  createChannel: async (channel) => void channels.set(channel.id, channel),
  channelImportance: async (id) => channels.get(id)?.importance ?? null,
  deleteChannel: async (id) => void channels.delete(id),
  // A page's notifications have no buttons.
  setCategory: async () => undefined,
  async schedule(id, content, trigger) {
    if (!supported) throw new Error("This browser shows no notifications.");
    // Replaces an entry of the same id. It must be stored before `deliverDue`, which finds a "now"
    // entry due at once.
    planned.set(id, { id, content, trigger, at: nextDelivery(trigger, Date.now()) });
    await deliverDue();
    return id;
  },
  scheduled: async () => [...planned.values()].map(({ id, content, at }) => ({ id, content, at })),
  async cancel(id) {
    planned.delete(id);
    // The cancelled entry may have been the next one, so the alarm is worked out again.
    setAlarm();
  },
  shown: async () => [...visible.values()].map(({ shown }) => shown),
  async dismiss(id) {
    visible.get(id)?.notification.close();
    visible.delete(id);
  },
  setForegroundHandler: (handler) => void (decide = handler),
  onReceived(listener) {
    receivers.add(listener);
    return () => void receivers.delete(listener);
  },
  onResponse(listener) {
    responders.add(listener);
    return () => void responders.delete(listener);
  },
  // A notification ends with its page, so none ever opens the app.
  lastResponse: async () => null,
  clearLastResponse: async () => undefined,
  pushToken: () => Promise.reject(new Error("A browser has no push service.")),
  onDevicePushToken: () => () => undefined,
};

function readPermission(): NotificationPermission {
  if (!supported) return { granted: false, canAskAgain: false, status: "denied" };
  // The browser's "default" means the user has not decided: not granted, but can still be asked.
  const answer = Notification.permission;
  return {
    granted: answer === "granted",
    canAskAgain: answer !== "denied",
    status: answer === "default" ? "undetermined" : answer,
  };
}

async function deliverDue(): Promise<void> {
  const now = Date.now();
  const due = [...planned.values()].filter(({ at }) => at <= now).sort((a, b) => a.at - b.at);
  // The whole plan is brought up to date before the first wait, so a `deliverDue` that starts
  // meanwhile does not find these entries due again. Missed times are skipped: a daily one missed
  // for three days comes once.
  for (const { id, content, trigger } of due) {
    if (isRepeating(trigger)) planned.set(id, { id, content, trigger, at: nextDelivery(trigger, now) });
    else planned.delete(id);
  }
  // Set before delivering, so that a slow foreground handler does not hold up the alarm for the
  // next entry.
  setAlarm();
  for (const { id, content, trigger, at } of due) await deliver({ id, content, at }, trigger.channelId);
}

async function deliver(shown: ShownNotification, channelId: string | undefined): Promise<void> {
  // There is no quiet place for a status: it would pop up at every change of tab.
  if (!readPermission().granted || shown.content.sticky) return;
  // Receivers hear of it even if the foreground handler then declines a banner.
  for (const listener of [...receivers]) listener(shown);
  const inFront = getAppActivity() === "active";
  // The handler is asked only while the app is in front. With none set the wish is undefined and
  // nothing is shown; in the background the banner needs no consent.
  const wish = inFront ? await decide?.(shown) : { banner: true, list: true, sound: true };
  // A browser lists none without showing it.
  if (!wish?.banner) return;
  const channel = channelId === undefined ? undefined : channels.get(channelId);
  const { id, content } = shown;
  // The tag makes the browser replace an earlier notification of the same id. Null as sound, in
  // the content or its channel, silences it; an unknown channel does not.
  const notification = new Notification(content.title, {
    body: content.body,
    tag: id,
    dir: "rtl",
    lang: "ar",
    silent: !wish.sound || content.sound === null || channel?.sound === null,
  });
  visible.set(id, { notification, shown });
  // A replaced notification may report its closing late, when the id already belongs to its
  // successor; the comparison keeps that one in the map.
  notification.onclose = () => {
    if (visible.get(id)?.notification === notification) visible.delete(id);
  };
  notification.onclick = () => {
    window.focus();
    notification.close();
    for (const listener of [...responders]) listener({ actionId: "default", notification: shown });
  };
}

function setAlarm(): void {
  // With nothing planned, no worker is started merely to be told so.
  if (planned.size === 0 && !alarm) return;
  if (!alarm) {
    alarm = new Worker("/workers/alarm.js");
    alarm.onmessage = () => void deliverDue();
  }
  const next = Math.min(...[...planned.values()].map(({ at }) => at));
  // An overdue entry gives 0, an empty plan null. For one 30 days off, 2,592,000,000 ms is cut to
  // 2,147,483,647, about 24.8 days; `deliverDue` then finds nothing due and sets the alarm for the
  // rest.
  alarm.postMessage(planned.size === 0 ? null : Math.min(LONGEST_DELAY_MS, Math.max(0, next - Date.now())));
}
