/*
 * Checks with fake timers that useLightLife ends interrupted moments at their resting value and
 * reports a departure only when it is completed.
 */
import { act, renderHook } from "@testing-library/react-native";
import { type LightLife, useLightLife } from "./useLightLife";

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const pass = (ms: number) => act(() => void jest.advanceTimersByTime(ms));
const light = (life: LightLife) => renderHook(useLightLife, { initialProps: life });

// Both rows interrupt the same bloom: one by a change of state, the other by motion going off as
// well.
test.each<[string, LightLife]>([
  ["a skip that is undone", { motion: true, state: "focus" }],
  ["motion that is switched off", { motion: false, state: "break" }],
])("%s leaves no bloom half lit", (_, next) => {
  const { result, rerender } = light({ motion: true, state: "focus" });
  rerender({ motion: true, state: "break" });
  pass(500);
  expect(result.current.bloom.get()).toBeLessThan(1);
  rerender(next);
  pass(20);
  expect(result.current.bloom.get()).toBe(1);
});

// The first departure is withdrawn after 2000 of its default 2500 ms, so its timer must be
// cleared. The last one reports without any time passing.
test("whoever comes back before their light has gone stays; without motion it goes at once", () => {
  const onLeft = jest.fn();
  const { rerender } = light({ motion: true, leaving: true, onLeft });
  pass(2000);
  rerender({ motion: true, onLeft });
  pass(3000);
  expect(onLeft).not.toHaveBeenCalled();
  rerender({ motion: false, leaving: true, onLeft });
  expect(onLeft).toHaveBeenCalledTimes(1);
});
