import { asArray, asFields, asFinite, asString, parseJson } from "@/core/parse";
import { DAY_MS } from "@/core/time/days";
import { type AnalyticsProps, sanitizeAnalyticsProps } from "./analyticsEvents";

export interface AnalyticsEvent {
  id: string;
  name: string;
  /** When it was tracked, in milliseconds. */
  at: number;
  props: AnalyticsProps;
}

export interface AnalyticsState {
  version: 1;
  installId: string;
  /** Not yet delivered, oldest first. */
  queue: AnalyticsEvent[];
}

const QUEUE_MAX = 200;
const BATCH_MAX = 25;
const EVENT_LIFETIME_MS = 30 * DAY_MS;
const FIRST_RETRY_MS = 30_000;
const LONGEST_RETRY_MS = 60 * 60_000;

/** A full queue gives up its oldest event. */
export function enqueueAnalyticsEvent(queue: AnalyticsEvent[], event: AnalyticsEvent): AnalyticsEvent[] {
  return [...queue, event].slice(-QUEUE_MAX);
}

/** The queue without events too old to tell anything, and its first events to send now. */
export function nextAnalyticsBatch(
  queue: AnalyticsEvent[],
  now: number,
): { queue: AnalyticsEvent[]; batch: AnalyticsEvent[] } {
  const fresh = queue.filter(({ at }) => now - at < EVENT_LIFETIME_MS);
  return { queue: fresh, batch: fresh.slice(0, BATCH_MAX) };
}

export function removeSentAnalyticsEvents(
  queue: AnalyticsEvent[],
  batch: AnalyticsEvent[],
): AnalyticsEvent[] {
  const sent = new Set(batch.map(({ id }) => id));
  return queue.filter(({ id }) => !sent.has(id));
}

/** Doubles with each failure in a row, up to an hour. */
export function analyticsRetryDelay(failures: number): number {
  return Math.min(LONGEST_RETRY_MS, FIRST_RETRY_MS * 2 ** (failures - 1));
}

/** Null without a usable install id; events that today's catalogue refuses are left out. */
export function parseAnalyticsState(text: string | null): AnalyticsState | null {
  const stored = asFields(parseJson(text ?? ""));
  const installId = asString(stored?.installId);
  const queue = asArray(stored?.queue);
  if (stored?.version !== 1 || !installId || !queue) return null;
  return {
    version: 1,
    installId,
    queue: queue.flatMap((event) => parseEvent(event) ?? []).slice(-QUEUE_MAX),
  };
}

function parseEvent(value: unknown): AnalyticsEvent | null {
  const fields = asFields(value);
  const id = asString(fields?.id);
  const name = asString(fields?.name);
  const at = asFinite(fields?.at);
  const props = name && sanitizeAnalyticsProps(name, fields?.props);
  return id && name && at !== null && props ? { id, name, at, props } : null;
}
