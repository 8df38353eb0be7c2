/*
 * Checks the time limit, the clean-up on a late answer and the passing on of a failure, with fake
 * timers.
 */
import { NativeOperationTimeoutError, waitForNativeOperation } from "./waitForNativeOperation";

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test("gives up at the limit, and still cleans up when the call answers later", async () => {
  let answer!: (value: string) => void;
  const onSettled = jest.fn(() => {
    // Throws to show that a failing clean-up is contained.
    throw new Error("clean-up failed");
  });
  const waiting = waitForNativeOperation(new Promise<string>((resolve) => (answer = resolve)), {
    timeoutMs: 1000,
    onSettled,
  });
  jest.advanceTimersByTime(1000);
  await expect(waiting).rejects.toThrow(NativeOperationTimeoutError);
  expect(onSettled).not.toHaveBeenCalled();
  answer("late");
  // One microtask turn lets the handler of the late answer run.
  await Promise.resolve();
  expect(onSettled).toHaveBeenCalledTimes(1);
});

test("passes the call's own failure on", async () => {
  const waiting = waitForNativeOperation(Promise.reject(new Error("refused")), { timeoutMs: 1000 });
  await expect(waiting).rejects.toThrow("refused");
  // A timer still counted here would mean that settling didn't clear it.
  expect(jest.getTimerCount()).toBe(0);
});
