import { monitorBackgroundVideoProgress } from "./monitorBackgroundVideoProgress";

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

function watch(readCurrentTime: () => number) {
  const onStalled = jest.fn();
  const stop = monitorBackgroundVideoProgress({ readCurrentTime, canContinue: () => true, onStalled });
  return { onStalled, stop };
}

test("a film without a position counts as stalled after 16 samples, not before", () => {
  const { onStalled } = watch(() => NaN);
  jest.advanceTimersByTime(7999);
  expect(onStalled).not.toHaveBeenCalled();
  jest.advanceTimersByTime(60_000);
  expect(onStalled).toHaveBeenCalledTimes(1);
});

test("one movement ends the watch, also when the first readings failed", () => {
  let time = NaN;
  const { onStalled } = watch(() => time);
  jest.advanceTimersByTime(2000);
  time = 1;
  jest.advanceTimersByTime(500);
  time = 1.05;
  jest.advanceTimersByTime(60_000);
  expect(onStalled).not.toHaveBeenCalled();
});
