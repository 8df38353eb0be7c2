import { act, renderHook } from "@testing-library/react-native";
import { moveApp } from "@/platform/appState.fake";
import { useForegroundDeadline } from "./useForegroundDeadline";

beforeEach(() => {
  jest.useFakeTimers();
  moveApp("active");
});
afterEach(() => jest.useRealTimers());

const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));

test("time in the background does not count, a system dialog over the app does", () => {
  const { result } = renderHook(() => useForegroundDeadline(4000));
  pass(2000);
  act(() => moveApp("inactive"));
  pass(1000);
  act(() => moveApp("background"));
  pass(600_000);
  act(() => moveApp("active"));
  pass(999);
  expect(result.current).toBe(false);
  pass(1);
  expect(result.current).toBe(true);
});

test.each([
  [2000, true],
  [2001, false],
])("a timer that fires %d ms late: reached %s", (late, reached) => {
  const { result } = renderHook(() => useForegroundDeadline(4000));
  jest.setSystemTime(Date.now() + late);
  pass(4000);
  expect(result.current).toBe(reached);
  pass(4000);
  expect(result.current).toBe(true);
});
