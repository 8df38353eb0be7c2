import { asFields, asString } from "@/core/parse";
import { DAY_MS } from "@/core/time/days";
import type { ErrorReportContext } from "./errorEvent";

export const REPEAT_REPORT_COOLDOWN_MS = 30 * 60_000;
const REMEMBERED_REPORTS = 100;
const KEY_PART_LENGTH = 200;

export const HANDLED_REPORTS_PER_OPERATION = 5;
export const HANDLED_REPORTS_PER_SESSION = 20;
export const REPORT_BUDGET_WINDOW_MS = DAY_MS;

/** Names a failure by what failed and where, so that its repeats are known again. */
export function repeatReportKey(error: unknown, context?: ErrorReportContext): string {
  const fields = asFields(error) ?? { message: String(error) };
  const name = asString(fields.name) ?? typeof error;
  const frame = firstFrame(asString(fields.stack) ?? "");
  const parts = context
    ? [context.operation, context.diagnostics?.phase ?? "", context.diagnostics?.code ?? "", name, frame]
    : ["unscoped", name, asString(fields.message) ?? "", frame];
  return parts.map((part) => part.slice(0, KEY_PART_LENGTH)).join("\0");
}

function firstFrame(stack: string): string {
  const lines = stack.split("\n").slice(1);
  return lines.find((line) => /^\s*at |@/.test(line))?.trim() ?? "";
}

/** Lets each key through once in a while. A clock that went back lets it through again. */
export function createReportThrottle(cooldownMs = REPEAT_REPORT_COOLDOWN_MS, maxKeys = REMEMBERED_REPORTS) {
  const reportedAt = new Map<string, number>();
  return (key: string, now: number): boolean => {
    const last = reportedAt.get(key);
    if (last !== undefined && last <= now && now - last < cooldownMs) return false;
    // A map keeps its order of insertion: the first key is the oldest.
    reportedAt.delete(key);
    reportedAt.set(key, now);
    for (const oldest of reportedAt.keys()) {
      if (reportedAt.size <= maxKeys) break;
      reportedAt.delete(oldest);
    }
    return true;
  };
}

/** Caps what a fault that keeps changing its face can send in a day. */
export function createHandledReportBudget(
  perOperation = HANDLED_REPORTS_PER_OPERATION,
  perWindow = HANDLED_REPORTS_PER_SESSION,
  windowMs = REPORT_BUDGET_WINDOW_MS,
) {
  let windowStart: number | null = null;
  let total = 0;
  const counts = new Map<string, number>();
  return (operation: string, now: number): boolean => {
    if (windowStart === null || now < windowStart || now - windowStart >= windowMs) {
      windowStart = now;
      total = 0;
      counts.clear();
    }
    const count = counts.get(operation) ?? 0;
    if (total >= perWindow || count >= perOperation) return false;
    total += 1;
    counts.set(operation, count + 1);
    return true;
  };
}
