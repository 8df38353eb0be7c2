/*
 * Drives the gesture handlers directly, without touches or a screen, and compares the shared
 * values they leave behind. Animations are replaced by their end values, so a state can be read
 * right after a gesture ends.
 */
import { createPictureGestures } from "./pictureGestures";

jest.mock("react-native-reanimated", () => ({
  ...jest.requireActual("react-native-reanimated"),
  withSpring: (target: number) => target,
  withTiming: (target: number, _?: object, done?: (isFinished: boolean) => void) => {
    // The callback must run after the caller has stored the target. Called at once, its reset of
    // the swipe to 0 would be overwritten by the target.
    if (done) setTimeout(done, 0, true);
    return target;
  },
}));
beforeEach(() => jest.useFakeTimers());

/** Three pictures in a window of 400 by 800. */
function viewer(start: number) {
  const shown = createPictureGestures(start, 2, jest.fn());
  shown.size.set({ width: 400, height: 800 });
  // The order is that in which the gestures were combined.
  const [pinch, pan, tap] = shown.gesture.toGestureArray().map(({ handlers }) => ({
    move: (event: object) => handlers.onUpdate!(event as never),
    end(event: object = {}) {
      handlers.onEnd!(event as never, true);
      jest.runOnlyPendingTimers();
    },
  }));
  const at = () => [shown.page, shown.swipe, shown.scale, shown.x, shown.y].map((value) => value.get());
  return { pinch: pinch!, pan: pan!, tap: tap!, at };
}

test.each([
  { start: 1, travel: 80, pulled: 80, page: 1 },
  { start: 1, travel: 81, pulled: 81, page: 2 },
  { start: 1, travel: -81, pulled: -81, page: 0 },
  { start: 2, travel: 200, pulled: 50, page: 2 },
  { start: 0, travel: -200, pulled: -50, page: 0 },
])("from picture $start a swipe of $travel ends at $page", ({ start, travel, pulled, page }) => {
  // A turn needs more than 0.2 of 400, so 80 stays and 81 turns. Without a neighbour the pull is
  // quartered: 200 becomes 50.
  const { pan, at } = viewer(start);
  pan.move({ translationX: travel, translationY: 30 });
  expect(at()).toEqual([start, pulled, 1, 0, 0]);
  pan.end({ translationX: travel });
  expect(at()).toEqual([page, 0, 1, 0, 0]);
});

test("a pinch whose fingers drift zooms in place, and the zoomed picture moves only within its edges", () => {
  const { pinch, pan, tap, at } = viewer(1);
  pan.move({ translationX: 120, translationY: 0 });
  pinch.move({ scale: 6 });
  pan.end({ translationX: 120 });
  pinch.end();
  // The zoom of 6 is held at 4, and though 120 exceeds 80, a zoomed picture does not turn.
  expect(at()).toEqual([1, 0, 4, 0, 0]);
  pan.move({ translationX: 900, translationY: -2000 });
  pan.end({ translationX: 900 });
  // At zoom 4 the edges lie at 400 * 3 / 2 = 600 and 800 * 3 / 2 = 1200.
  expect(at()).toEqual([1, 0, 4, 600, -1200]);
  tap.end();
  expect(at()).toEqual([1, 0, 1, 0, 0]);
  tap.end();
  // From 2.5 this lands on 1.005, near enough to 1 to snap back.
  pinch.move({ scale: 1.005 / 2.5 });
  pinch.end();
  expect(at()).toEqual([1, 0, 1, 0, 0]);
});
