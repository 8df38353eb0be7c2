import { WylaError, type WylaErrorDetails } from "@/companion/client/wylaError";
import { keyValueStore } from "@/platform/keyValue.fake";
import { FAILURE_REPORT_ROUTE } from "@tests/servers/services/wylaCommands";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { addFailure, emptyFailureReport, parseFailureReport, REPORT_INTERVAL_MS } from "./failureReport";
import { flushFailureReports, recordFailureForReport } from "./flushFailureReports";
import { readWylaFailure, saveWylaFailure } from "./lastFailure";
import { type FailureStage, wylaFailure } from "./wylaFailure";

jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
const servers = standInForEachTest();
const dailyLimit = { limit: "chat", resetsAt: null, extra: 3, price: 1 } as const;
beforeEach(() => keyValueStore.reset());

/**
 * Months count from zero, so 2 is March. Noon in local time keeps the failure well inside its
 * local day.
 */
const onDay = (day: number, code = "rate") =>
  wylaFailure({ code }, "send", null, new Date(2026, 2, day, 12).getTime());

// Each row gives a code, the error's details, the stage and the expected issue. Neighbouring rows
// often differ in one thing: with status 429, "other" is told as "rate", while "busy" keeps its
// own name.
test.each<[string, WylaErrorDetails, FailureStage, string]>([
  ["balance", { status: 402, aiCode: "budget" }, "send", "balance"],
  ["other", { status: 402, aiCode: "budget" }, "send", "daily_limit"],
  ["other", { aiCode: "timeout" }, "call", "timeout"],
  ["other", { aiCode: "timeout" }, "send", "slow_reply"],
  ["other", { aiCode: "constructor", status: 503 }, "send", "unavailable"],
  ["busy", { status: 429 }, "send", "busy"],
  ["other", { status: 429 }, "send", "rate"],
  ["daily_limit", { status: 429, refusal: { dailyLimit } }, "send", "daily_limit"],
  ["connection", { kind: "network" }, "call", "interrupted"],
  ["connection", { kind: "http", status: 502 }, "start", "unavailable"],
  ["timeout", { kind: "timeout" }, "send", "request_uncertain"],
  ["Not-A-Code", {}, "storage", "save"],
  ["command_timeout", {}, "execute", "request_uncertain"],
])("%s with %j at %s is told as %s", (code, details, stage, issue) => {
  expect(wylaFailure(new WylaError(code, false, details), stage).issue).toBe(issue);
});

// The failure at 19 is saved after the one at 20 and must not replace it. Status 600 is just above
// the accepted range, so that save throws.
test("the last failure only moves forward, and holds nothing of an error's words", async () => {
  await saveWylaFailure(wylaFailure(new Error("كلام خاص"), "send", null, 20));
  await saveWylaFailure(wylaFailure(new WylaError("rate"), "call", null, 19));
  await expect(saveWylaFailure({ ...onDay(1), status: 600 })).rejects.toThrow("invalid_failure");
  expect(await readWylaFailure()).toEqual({
    issue: "unknown",
    stage: "send",
    code: "unknown",
    status: null,
    kind: null,
    at: 20,
  });
});

test("a report holds seven days of forty rows", () => {
  const failures = [1, 2, 3, 4, 5, 6, 7].map((day) => onDay(day));
  // The 42 turns make 41 different codes: code40 finds the forty places taken, and the last turn
  // is code0 again, which brings the first count to 2. The eighth day also pushes out March 1.
  for (let row = 0; row < 42; row += 1) failures.push(onDay(8, `code${row % 41}`));
  const report = parseFailureReport(failures.reduce(addFailure, emptyFailureReport()))!;
  const counts = Object.values(report.days["2026-03-08"]!);
  expect([Object.keys(report.days)[0], counts.length, counts[0]]).toEqual(["2026-03-02", 40, 2]);
});

test("the earliest day is sent every six hours, and what is counted meanwhile is not lost", async () => {
  const days = () =>
    servers.received(FAILURE_REPORT_ROUTE).map(({ json }) => `${json.day} ${json.counts[0].n}`);
  // Day 2 is counted first, so that the expected order can only come from the dates.
  for (const day of [2, 1, 1]) await recordFailureForReport(onDay(day));
  servers.failNext(FAILURE_REPORT_ROUTE, { status: 400 });
  await flushFailureReports(0);
  // The 400 left day 1 in the report with its count of 2, so this flush sends it again. The
  // failure recorded alongside waits its turn and opens day 1 anew with a count of 1.
  await Promise.all([flushFailureReports(0), recordFailureForReport(onDay(1))]);
  // One millisecond before the interval nothing is sent; at the interval the new day 1 goes, and
  // after a second interval day 2.
  for (const now of [-1, 0, REPORT_INTERVAL_MS]) await flushFailureReports(REPORT_INTERVAL_MS + now);
  expect(days()).toEqual(["2026-03-01 2", "2026-03-01 2", "2026-03-01 1", "2026-03-02 1"]);
});
