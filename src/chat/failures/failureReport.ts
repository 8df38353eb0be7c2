/*
 * Counts failures by local day in plain values: no function here touches storage or the network,
 * and none changes the report it is given. addFailure counts, nextReport picks the earliest day
 * once one is due, and markSent takes that day out after it was sent. parseFailureReport holds a
 * stored value to the same row format and count limit.
 */
import { asFields, asFinite, asInteger } from "@/core/parse";
import { toLocalDayKey } from "@/core/time/days";
import { isFailureCode, type WylaFailure } from "./wylaFailure";

export const REPORT_INTERVAL_MS = 21_600_000;
const MAX_ROWS = 40;
const MAX_COUNT = 1000;
const MAX_DAYS = 7;
const NO_STATUS = "-";

export interface FailureReport {
  /** By day, then by "issue|stage|code|status". */
  days: Record<string, Record<string, number>>;
  lastSentAt: number | null;
}

export function emptyFailureReport(): FailureReport {
  return { days: {}, lastSentAt: null };
}

export function addFailure(report: FailureReport, failure: WylaFailure): FailureReport {
  const day = toLocalDayKey(failure.at);
  const row = [failure.issue, failure.stage, failure.code, failure.status ?? NO_STATUS].join("|");
  const rows = { ...report.days[day] };
  // A full day goes on counting the rows it has, up to 1000 each, but takes no 41st row.
  if (row in rows || Object.keys(rows).length < MAX_ROWS)
    rows[row] = Math.min(MAX_COUNT, (rows[row] ?? 0) + 1);
  const days = { ...report.days, [day]: rows };
  // Day keys sort by date as plain text, so this slice is everything before the newest seven: with
  // eight days, only the first is deleted.
  for (const old of Object.keys(days).sort().slice(0, -MAX_DAYS)) delete days[old];
  return { ...report, days };
}

/** The earliest day's counts, when a report is due. */
export function nextReport(report: FailureReport, platform: string, appVersion: string, now: number) {
  const isKnownApp = ["android", "ios"].includes(platform) && /^\d{1,3}\.\d{1,3}\.\d{1,3}$/.test(appVersion);
  // Null means that nothing was sent yet, and a report is due at once. After a send at 0,
  // 21,599,999 is too early and 21,600,000 is due.
  if (!isKnownApp || (report.lastSentAt !== null && now - report.lastSentAt < REPORT_INTERVAL_MS))
    return null;
  const day = Object.keys(report.days)
    .sort()
    .find((key) => Object.keys(report.days[key]!).length > 0);
  if (!day) return null;
  const counts = Object.entries(report.days[day]!).map(([row, n]) => {
    const [issue, stage, code, status] = row.split("|");
    return { issue, stage, code, status: status === NO_STATUS ? null : Number(status), n };
  });
  return { v: 1, platform, appVersion, day, counts };
}

export function markSent(report: FailureReport, day: string, sentAt: number): FailureReport {
  const days = { ...report.days };
  delete days[day];
  return { days, lastSentAt: sentAt };
}

export function parseFailureReport(value: unknown): FailureReport | null {
  const fields = asFields(value);
  const days = asFields(fields?.days);
  const lastSentAt = asFinite(fields?.lastSentAt);
  // A missing lastSentAt is refused too: the parsed value is a number or null, and neither equals
  // undefined.
  if (!days || lastSentAt !== fields?.lastSentAt) return null;
  const isSound = Object.entries(days).every(
    ([day, rows]) => /^\d{4}-\d{2}-\d{2}$/.test(day) && asFields(rows) && Object.entries(rows!).every(isRow),
  );
  return isSound ? { days: days as FailureReport["days"], lastSentAt } : null;
}

function isRow([row, count]: [string, unknown]): boolean {
  const parts = row.split("|");
  const isNamed =
    parts.length === 4 && parts.slice(0, 3).every(isFailureCode) && /^(-|\d{1,3})$/.test(parts[3]!);
  return isNamed && asInteger(count, 1, MAX_COUNT) !== null;
}
