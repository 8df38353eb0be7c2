import { act } from "@testing-library/react-native";

/**
 * One clock for dates, timers and drawn frames, which stands still until it is moved:
 *
 *     const clock = stopClock("2026-03-02T09:00");
 *     …
 *     await clock.advance(25 * 60_000);
 *
 * Give the hour in local time. It runs again after the test.
 */
export function stopClock(now: string): { advance(ms: number): Promise<void>; setTime(now: string): void } {
  jest.useFakeTimers({ now: new Date(now) });
  return {
    advance: (ms) => act(() => jest.advanceTimersByTimeAsync(ms)),
    /** The user or the network sets the device's clock; no timer runs. */
    setTime: (time) => jest.setSystemTime(new Date(time)),
  };
}
