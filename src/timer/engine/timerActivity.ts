import { createShared } from "@/core/async/shared";
import { MAX_TIMER_MINUTES, createVererazuSettings } from "@/core/preferences/timerSettings";
import { changeFields, createSignal } from "@/core/state/signal";
import { timerBusyUntil } from "./phaseResolution";
import { loadTimerSession } from "./timerSession";

/** Whether the timer keeps the user busy, for features that should not disturb them. */
export interface TimerActivity {
  /** False until it is known. */
  ready: boolean;
  active: boolean;
  /** When the session began; 0 when unknown. */
  since: number;
  /** When the running timer will stop by itself, where that is known. */
  until: number | null;
}

const activity = createSignal<TimerActivity>({ ready: false, active: false, since: 0, until: null });

export const getTimerActivity = activity.get;
export const subscribeTimerActivity = activity.subscribe;

export function publishTimerActivity(next: TimerActivity): void {
  const previous = activity.get();
  changeFields(activity, next.active ? next : { ...next, ...getIdleBounds(previous, next) });
}

/** Between sessions the activity keeps the bounds of the last one. */
function getIdleBounds(previous: TimerActivity, next: TimerActivity): Pick<TimerActivity, "since" | "until"> {
  if (previous.active) {
    const now = Date.now();
    return { since: previous.since, until: Math.min(previous.until ?? now, now) };
  }
  const { since, until } = previous.ready ? previous : next;
  return { since, until };
}

const loadActivity = createShared(async () => {
  const record = await loadTimerSession(createVererazuSettings("balanced"), MAX_TIMER_MINUTES);
  // The timer itself may have started and published meanwhile.
  if (activity.get().ready) return;
  const until = record ? timerBusyUntil(record, record.cycleSettings, record.endsAt) : null;
  const now = Date.now();
  publishTimerActivity({
    ready: true,
    active: record !== null && record.status !== "idle" && (until === null || until > now),
    since: record ? (record.cycleSeed ?? record.startedAt ?? now) : 0,
    until,
  });
});

/** Reads the saved session when nobody has published yet. Rejects when the storage does. */
export async function ensureTimerActivity(): Promise<void> {
  if (!activity.get().ready) await loadActivity();
}
