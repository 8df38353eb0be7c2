/*
 * Keeps tracked events in memory and in storage until the server has taken them. An event passes
 * the sanitiser, joins the queue and sets a timer; the timer, or the app leaving the front, starts
 * a flush that loads the stored state if need be and posts one batch. The outcome either removes
 * that batch or plans a later try. State, timer and failure count belong to the module, so they
 * last for one run of the app.
 */
import { createQueue } from "@/core/async/queue";
import { createShared } from "@/core/async/shared";
import { withinTime } from "@/core/async/withinTime";
import { randomId } from "@/core/hash";
import { APP_VERSION, CONTENT_API_BASE } from "@/core/settings";
import { onAppActivityChange } from "@/platform/appState";
import { keyValueStore } from "@/platform/keyValue";
import { randomBytes } from "@/platform/random";
import { toHex } from "@/platform/toHex";
import { type AnalyticsEventName, sanitizeAnalyticsProps } from "./analyticsEvents";
import {
  type AnalyticsEvent,
  analyticsRetryDelay,
  type AnalyticsState,
  enqueueAnalyticsEvent,
  nextAnalyticsBatch,
  parseAnalyticsState,
  removeSentAnalyticsEvents,
} from "./analyticsQueue";

export const ANALYTICS_STORAGE_KEY = "@vererazu/app-analytics-v1";
const FLUSH_DELAY_MS = 10_000;
const NEXT_BATCH_DELAY_MS = 1_000;
const SEND_TIMEOUT_MS = 12_000;

let state: AnalyticsState | null = null;
let loading: Promise<void> | null = null;
/** Tracked before the stored queue was read. */
let early: AnalyticsEvent[] = [];
let timer: { dueAt: number; id: ReturnType<typeof setTimeout> } | null = null;
let failures = 0;
/**
 * Saves run in the order they were asked for, so an older queue can't overwrite a newer one.
 */
const writes = createQueue();

/** Records an event. Never fails and never waits: no screen depends on it. */
export function trackEvent(name: AnalyticsEventName, props?: Record<string, unknown>): void {
  if (!CONTENT_API_BASE) return;
  try {
    const allowed = sanitizeAnalyticsProps(name, props);
    if (!allowed) return;
    const event = { id: toHex(randomBytes(16)), name, at: Date.now(), props: allowed };
    if (state) {
      setQueue(enqueueAnalyticsEvent(state.queue, event));
    } else {
      early = enqueueAnalyticsEvent(early, event);
      void load();
    }
    scheduleFlush(FLUSH_DELAY_MS);
  } catch {
    // Nobody waits for this event.
  }
}

/** Sends the next batch now; one at a time. */
export const flushAnalytics = createShared(async () => {
  try {
    await load();
    await sendNextBatch();
  } catch {
    // The batch stays queued.
  }
});

/** The id that the events are sent under. Rejects when it can't be stored: the next start would make another. */
export async function getStoredInstallId(): Promise<string> {
  await load();
  // The state is read when the job runs, after the writes ahead of it, so this saves the newest
  // queue along with the id.
  await writes(() => saveAnalyticsState(state!));
  return state!.installId;
}

function load(): Promise<void> {
  // The promise is kept for good, so the listener and the first read are set up once.
  loading ??= start();
  return loading;
}

async function start() {
  onAppActivityChange((activity) => {
    if (activity === "active") scheduleFlush(FLUSH_DELAY_MS);
    else void flushAnalytics();
  });
  const stored = await loadAnalyticsState().catch(() => null);
  // Must be set before setQueue, which copies the rest of the state. A failed read counts like an
  // empty store and gives a new id.
  state = stored ?? { version: 1, installId: randomId(), queue: [] };
  setQueue(early.reduce(enqueueAnalyticsEvent, state.queue));
  early = [];
}

export async function loadAnalyticsState(): Promise<AnalyticsState | null> {
  return parseAnalyticsState(await keyValueStore.getItem(ANALYTICS_STORAGE_KEY));
}

export function saveAnalyticsState(next: AnalyticsState): Promise<void> {
  return keyValueStore.setItem(ANALYTICS_STORAGE_KEY, JSON.stringify(next));
}

function setQueue(queue: AnalyticsEvent[]) {
  const next = { ...state!, queue };
  state = next;
  // A failed save is dropped; the queue in memory still holds the events, and the next save writes
  // it whole.
  writes(() => saveAnalyticsState(next)).catch(() => undefined);
}

/** The earliest of several due times wins. */
function scheduleFlush(delayMs: number) {
  const dueAt = Date.now() + delayMs;
  // With a retry due in 30 s, a new event brings the flush forward to 10 s; a flush due in 5 s
  // stays as it is.
  if (timer && timer.dueAt <= dueAt) return;
  if (timer) clearTimeout(timer.id);
  const id = setTimeout(() => {
    // Cleared first, or a flush planned from within this one would be measured against a time
    // already past and skipped.
    timer = null;
    void flushAnalytics();
  }, delayMs);
  timer = { dueAt, id };
}

async function sendNextBatch() {
  if (!state) return;
  const { queue, batch } = nextAnalyticsBatch(state.queue, Date.now());
  if (queue.length !== state.queue.length) setQueue(queue);
  if (batch.length === 0) return;
  const status = await send(state.installId, batch).catch(() => 0);
  if (!isDelivered(status)) {
    failures += 1;
    scheduleFlush(analyticsRetryDelay(failures));
    return;
  }
  failures = 0;
  // The state is read again after the wait, so events tracked during the request stay; only the
  // batch's ids go.
  setQueue(removeSentAnalyticsEvents(state.queue, batch));
  if (state.queue.length > 0) scheduleFlush(NEXT_BATCH_DELAY_MS);
}

/** A batch that the server refuses would be refused again, so it counts as delivered. */
function isDelivered(status: number): boolean {
  // 408 and 429 are worth another try, as are 5xx and the 0 of a failed request.
  const isRefused = status >= 400 && status < 500 && status !== 408 && status !== 429;
  return isRefused || (status >= 200 && status < 300);
}

function send(installId: string, events: AnalyticsEvent[]): Promise<number> {
  return withinTime(SEND_TIMEOUT_MS, async (signal) => {
    const response = await fetch(`${CONTENT_API_BASE}/app-analytics/events`, {
      method: "POST",
      headers: { Accept: "application/json", "Content-Type": "application/json" },
      cache: "no-store",
      signal,
      body: JSON.stringify({
        schemaVersion: 1,
        installId,
        platform: "android",
        appVersion: APP_VERSION,
        environment: "production",
        sentAt: Date.now(),
        events,
      }),
    });
    return response.status;
  });
}
