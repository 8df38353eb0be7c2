import { createQueue } from "@/core/async/queue";
import { CLIENT_VERSION_HEADER, clientIdentityHeaders } from "@/core/requests/apiSource";
import { backendBase } from "@/core/requests/backendBase";
import { jsonRequestInit } from "@/core/requests/jsonRequestInit";
import { requestJson } from "@/core/requests/requestJson";
import { createRecord } from "@/core/storage/record";
import {
  addFailure,
  emptyFailureReport,
  type FailureReport,
  markSent,
  nextReport,
  parseFailureReport,
} from "./failureReport";
import type { WylaFailure } from "./wylaFailure";

const record = createRecord<FailureReport>({
  key: "@ostrel/smart-wyla/failure-report/v1",
  empty: emptyFailureReport,
  parse: parseFailureReport,
});

// A send lies between its read and its write: a failure counted meanwhile would leave with the sent day.
const inTurn = createQueue();

/** Tells whether the report could be read and written. */
function updateFailureReport(change: (report: FailureReport) => FailureReport | Promise<FailureReport>) {
  const updated = inTurn(async () => {
    const report = await record.read();
    const next = await change(report);
    if (next !== report) await record.write(next);
  });
  return updated.then(
    () => true,
    () => false,
  );
}

export async function recordFailureForReport(failure: WylaFailure): Promise<void> {
  await updateFailureReport((report) => addFailure(report, failure));
}

/** Sends one day's counts, if it is time. A day that does not get through is tried again at the next flush. */
export async function flushFailureReports(now = Date.now()): Promise<boolean> {
  const base = backendBase();
  if (!base) return false;
  return updateFailureReport(async (report) => {
    const body = nextReport(report, "android", clientIdentityHeaders()[CLIENT_VERSION_HEADER] ?? "", now);
    if (!body) return report;
    try {
      await requestJson(`${base}/api/ai/reports`, jsonRequestInit("POST", null, body), 10_000);
      return markSent(report, body.day, now);
    } catch {
      return report;
    }
  });
}
