/** Weekday as in `Date.getDay`: Sunday is 0. */
export type NotificationTrigger =
  | { kind: "now"; channelId?: string }
  | { kind: "date"; at: number; channelId?: string }
  | { kind: "interval"; seconds: number; repeats: boolean; channelId?: string }
  | { kind: "weekly"; weekday: number; hour: number; minute: number; channelId?: string }
  | { kind: "daily"; hour: number; minute: number; channelId?: string };

/** When a notification comes next, in ms; for repeating ones the first time after `now`. */
export function nextDelivery(trigger: NotificationTrigger, now: number): number {
  switch (trigger.kind) {
    case "now":
      return now;
    case "date":
      return trigger.at;
    case "interval":
      return now + trigger.seconds * 1000;
    case "daily":
      return nextLocalTime(now, trigger.hour, trigger.minute, null);
    case "weekly":
      return nextLocalTime(now, trigger.hour, trigger.minute, trigger.weekday);
  }
}

export function isRepeating(trigger: NotificationTrigger): boolean {
  return (
    trigger.kind === "daily" || trigger.kind === "weekly" || (trigger.kind === "interval" && trigger.repeats)
  );
}

function nextLocalTime(now: number, hour: number, minute: number, weekday: number | null): number {
  // By calendar day, not by 24 hours: the hour must hold when the clock changes.
  const today = new Date(now);
  for (let offset = 0; ; offset += 1) {
    const time = new Date(today.getFullYear(), today.getMonth(), today.getDate() + offset, hour, minute);
    if (time.getTime() > now && (weekday === null || time.getDay() === weekday)) return time.getTime();
  }
}
