/*
 * Drives `captureError` against a mocked `fetch` and a fake clock, then reads what would have been
 * sent. The repeat throttle and the budget live in module state that `beforeEach` does not reset,
 * so what one test reports is still remembered in the next.
 */
import { captureError, setErrorReportingRoute } from "./captureError";

jest.mock("@/core/settings", () => ({
  APP_VERSION: "1.2.3",
  ERROR_REPORTING_DSN: "https://key@errors.example.org/42",
}));

const send = jest.fn(async (_url: string, _init: { body: string }) => new Response());

beforeEach(() => {
  jest.useFakeTimers({ now: new Date(2026, 0, 5) });
  globalThis.fetch = send as unknown as typeof fetch;
  send.mockClear();
});
afterEach(() => jest.useRealTimers());

/**
 * The body is three lines of JSON: envelope header, item header, event. Index 2 is the event.
 */
const sentEvent = (index: number) => JSON.parse(send.mock.calls[index]![1].body.split("\n")[2]!);

test("sends a failure once in half an hour, with the screen it happened on", () => {
  setErrorReportingRoute("/planning");
  captureError("boom");
  captureError("boom");
  // One millisecond short of the cooldown, so the repeat is still held back. The next millisecond
  // makes the gap equal to it, which is enough.
  jest.advanceTimersByTime(30 * 60_000 - 1);
  captureError("boom");
  expect(send).toHaveBeenCalledTimes(1);
  jest.advanceTimersByTime(1);
  captureError("boom");
  expect(send).toHaveBeenCalledTimes(2);
  expect(send.mock.calls[0]![0]).toBe(
    "https://errors.example.org/api/42/envelope/?sentry_key=key&sentry_version=7",
  );
  expect(sentEvent(0)).toMatchObject({
    release: "1.2.3",
    environment: "production",
    tags: { app_screen: "planning" },
  });
});

test("handled failures have a budget for each operation and for the day", () => {
  jest.advanceTimersByTime(24 * 60 * 60_000);
  const report = (operation: string, code: string) =>
    captureError(new Error(), { operation, safeMessage: "x", diagnostics: { phase: "p", code } });
  // Each code makes a new repeat key, so the throttle lets all six through and only the budget of
  // five stops the last.
  for (let code = 0; code < 6; code += 1) report("one", `${code}`);
  expect(send).toHaveBeenCalledTimes(5);
  // Five of the day's twenty are spent, so fifteen of these pass.
  for (let other = 0; other < 20; other += 1) report(`other-${other}`, "c");
  expect(send).toHaveBeenCalledTimes(20);
  jest.advanceTimersByTime(24 * 60 * 60_000);
  report("one", "9");
  expect(send).toHaveBeenCalledTimes(21);
});

test("a failure of the reporting itself stays here", async () => {
  send.mockRejectedValueOnce(new Error("offline"));
  const strange = {
    get name(): string {
      throw new Error("getter");
    },
  };
  expect(() => {
    captureError(new Error("a"));
    captureError(strange);
  }).not.toThrow();
});
