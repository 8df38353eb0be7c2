/*
 * Floods one reporter with drifts and reads what reached the mocked error capture.
 */
import { captureError } from "@/core/errors/captureError";
import { createDriftReporter } from "./createDriftReporter";

jest.mock("@/core/errors/captureError");

test("a server that drifts everywhere costs forty reports, none with the value it sent", () => {
  const report = createDriftReporter();
  for (let item = 0; item < 100; item += 1) {
    // The shift gives two items one path, so 100 calls hold 50 paths: enough to meet both the
    // repeat and the limit.
    report({ path: `lake.near[${item >> 1}].state`, repair: "dropped", value: "asleep" });
  }
  const reports = jest.mocked(captureError).mock.calls.map(([error, how]) => `${error} ${how?.safeMessage}`);
  expect([reports.length, new Set(reports).size]).toEqual([40, 40]);
  expect(reports.join()).not.toContain("asleep");
});
