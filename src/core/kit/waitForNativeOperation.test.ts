/*
 * Checks the race between an operation and its time limit on fake timers: who wins, when the
 * tidying runs, and that it can't change the outcome.
 */
import { NativeOperationTimeoutError, waitForNativeOperation } from "./waitForNativeOperation";

beforeEach(() => jest.useFakeTimers());

function later<T>(ms: number, settle: () => T): Promise<T> {
  return new Promise((resolve, reject) => {
    setTimeout(() => {
      // A throw inside a timer would not reach the promise by itself, so it is turned into a
      // rejection.
      try {
        resolve(settle());
      } catch (error) {
        reject(error);
      }
    }, ms);
  });
}

test("gives up at the limit, and still tidies up when the late answer comes", async () => {
  const onSettled = jest.fn();
  const result = waitForNativeOperation(
    later(200, () => "late"),
    { timeoutMs: 100, onSettled },
  );
  // Attached before the clock moves; otherwise the rejection at 100 ms would find no handler.
  const failure = expect(result).rejects.toThrow(new NativeOperationTimeoutError(100));
  await jest.advanceTimersByTimeAsync(100);
  await failure;
  // The operation runs until 200 ms, so at the limit nothing may be tidied up yet.
  expect(onSettled).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(100);
  expect(onSettled).toHaveBeenCalledTimes(1);
});

test("ends as the operation ends, whatever the tidying does", async () => {
  const onSettled = () => {
    throw new Error("tidying");
  };
  const value = waitForNativeOperation(
    later(50, () => 7),
    { timeoutMs: 100, onSettled },
  );
  const failed = waitForNativeOperation(
    later(50, () => {
      throw new Error("refused");
    }),
    { timeoutMs: 100, onSettled },
  );
  const outcomes = Promise.allSettled([value, failed]);
  await jest.advanceTimersByTimeAsync(50);
  expect(await outcomes).toEqual([
    { status: "fulfilled", value: 7 },
    { status: "rejected", reason: new Error("refused") },
  ]);
  // Both limits, due at 100 ms, were cleared when the operations ended at 50.
  expect(jest.getTimerCount()).toBe(0);
});
