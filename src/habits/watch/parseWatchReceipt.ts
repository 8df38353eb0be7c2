/*
 * Decides whether an unknown value can be used as a focus receipt from the watch. Small predicates
 * judge one field each, and parseWatchReceipt joins them, so the first failure ends the check with
 * null. A sound value is returned itself, not copied.
 */
import { asFields, asFinite } from "@/core/parse";
import type { ExternalFocusReceipt } from "@/intentions/records/session";
import { WATCH_CLOCK_TOLERANCE_MS } from "./watchHabitOperations";

/** One focus session that ran on the watch. */
export interface WatchReceipt extends ExternalFocusReceipt {
  /** The planned intention that the watch was given, and its day. */
  planningId?: string | null;
  planningDay?: string | null;
}

export const MAX_WATCH_TEXT_LENGTH = 200;

const isId = (value: unknown): value is string =>
  typeof value === "string" && /^[A-Za-z0-9-]{1,100}$/.test(value);
const isText = (value: unknown) => typeof value === "string" && value.length <= MAX_WATCH_TEXT_LENGTH;
const isDay = (value: unknown) => typeof value === "string" && /^\d{4}-\d{2}-\d{2}$/.test(value);
const isAbsentOr = (value: unknown, isSound: (value: unknown) => boolean) => value == null || isSound(value);

/**
 * Both bounds are inclusive, and what asFinite answers with null fails.
 */
function isWithin(value: unknown, least: number, most: number): value is number {
  const number = asFinite(value);
  return number !== null && number >= least && number <= most;
}

export function parseWatchReceipt(value: unknown, now = Date.now()): WatchReceipt | null {
  const fields = asFields(value) ?? {};
  const { id, cycleId, startedAt, endedAt } = fields;
  // The order matters: startedAt is proved a number before it bounds endedAt, and both before they
  // bound actualSeconds. Number.MIN_VALUE as the least means above zero. For long spans the cap is
  // 86,400 seconds.
  const isSound =
    isId(id) &&
    isId(cycleId) &&
    id.startsWith(`watch-${cycleId}-`) &&
    isText(fields.intention) &&
    isWithin(startedAt, Number.MIN_VALUE, Infinity) &&
    isWithin(endedAt, startedAt, now + WATCH_CLOCK_TOLERANCE_MS) &&
    isWithin(fields.actualSeconds, 0, Math.min(86_400, (endedAt - startedAt) / 1000 + 2)) &&
    isWithin(fields.plannedSeconds, 0, 7200) &&
    typeof fields.completed === "boolean" &&
    isAbsentOr(fields.intentionGroupId, isId) &&
    isAbsentOr(fields.pathId, isText) &&
    isAbsentOr(fields.planningId, isText) &&
    isAbsentOr(fields.planningDay, isDay);
  return isSound ? (value as WatchReceipt) : null;
}
