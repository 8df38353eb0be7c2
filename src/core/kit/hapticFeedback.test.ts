import { playedHaptics } from "@/platform/haptics.fake";
import {
  cancelPendingHapticFeedback,
  focusCycleCompletionFeedback,
  selectionFeedback,
  slowingHoldPulseFeedback,
} from "./hapticFeedback";

beforeEach(() => {
  jest.useFakeTimers();
  playedHaptics.length = 0;
});

test("a new feedback cuts off the rest of a pattern", () => {
  focusCycleCompletionFeedback();
  jest.advanceTimersByTime(300);
  selectionFeedback();
  jest.advanceTimersByTime(1000);
  expect(playedHaptics).toEqual(["context-click", "gesture-start", "segment-tick"]);
});

test("a pattern plays to its end, or until it is cancelled", () => {
  slowingHoldPulseFeedback();
  jest.advanceTimersByTime(2150);
  expect(playedHaptics).toEqual(["gesture-start", "context-click", "gesture-end"]);
  slowingHoldPulseFeedback();
  cancelPendingHapticFeedback();
  jest.advanceTimersByTime(3000);
  expect(playedHaptics).toHaveLength(4);
});
