import { Gesture } from "react-native-gesture-handler";
import { clamp, makeMutable, withSpring, withTiming } from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";

const MAX_ZOOM = 4;
const DOUBLE_TAP_ZOOM = 2.5;
const SNAP_BACK = 1.01;
/** The share of the window's width that a swipe must pass. */
const TURN = 0.2;
const SLIDE_MS = 180;
/** With a mass of 1 it comes to rest at once, without swinging. */
const SETTLE = { damping: 22, stiffness: 220, mass: 1 };
const EDGE_PULL = 0.25;

export type PictureGestures = ReturnType<typeof createPictureGestures>;

/** Zooms, pans and turns pictures that run from right to left, all on the animation thread. */
export function createPictureGestures(start: number, last: number, onTurn: (page: number) => void) {
  const size = makeMutable({ width: 0, height: 0 });
  const page = makeMutable(start);
  const swipe = makeMutable(0);
  const scale = makeMutable(1);
  const x = makeMutable(0);
  const y = makeMutable(0);
  /** Where the last gesture has left the picture. */
  const saved = makeMutable({ scale: 1, x: 0, y: 0 });

  const zoomTo = (target: number) => {
    "worklet";
    saved.set({ scale: target, x: 0, y: 0 });
    scale.set(withTiming(target));
    x.set(withTiming(0));
    y.set(withTiming(0));
  };

  const hasNeighbour = (travel: number) => {
    "worklet";
    return travel > 0 ? page.get() < last : page.get() > 0;
  };

  const pinch = Gesture.Pinch()
    .onUpdate((event) => scale.set(clamp(saved.get().scale * event.scale, 1, MAX_ZOOM)))
    .onEnd(() => {
      if (scale.get() <= SNAP_BACK) return zoomTo(1);
      saved.set({ ...saved.get(), scale: scale.get() });
      // Two fingers drift, and the pan has taken that for a swipe.
      swipe.set(withSpring(0, SETTLE));
    });

  const pan = Gesture.Pan()
    .averageTouches(true)
    .onUpdate(({ translationX, translationY }) => {
      const from = saved.get();
      if (from.scale <= 1) return swipe.set(translationX * (hasNeighbour(translationX) ? 1 : EDGE_PULL));
      const limitX = (size.get().width * (from.scale - 1)) / 2;
      const limitY = (size.get().height * (from.scale - 1)) / 2;
      x.set(clamp(from.x + translationX, -limitX, limitX));
      y.set(clamp(from.y + translationY, -limitY, limitY));
    })
    .onEnd(({ translationX }) => {
      if (saved.get().scale > 1) return saved.set({ ...saved.get(), x: x.get(), y: y.get() });
      const { width } = size.get();
      const turns =
        Math.abs(translationX) > width * TURN && hasNeighbour(translationX) && scale.get() <= SNAP_BACK;
      if (!turns) return swipe.set(withSpring(0, SETTLE));
      const step = Math.sign(translationX);
      swipe.set(
        withTiming(step * width, { duration: SLIDE_MS }, (isFinished) => {
          if (!isFinished) return;
          // In one frame, so that nothing jumps while the script catches up.
          page.set(page.get() + step);
          saved.set({ scale: 1, x: 0, y: 0 });
          scale.set(1);
          swipe.set(0);
          scheduleOnRN(onTurn, page.get());
        }),
      );
    });

  const doubleTap = Gesture.Tap()
    .numberOfTaps(2)
    // Two quick swipes are no double tap.
    .maxDistance(40)
    .onEnd((_, isDone) => {
      if (isDone) zoomTo(saved.get().scale > 1 ? 1 : DOUBLE_TAP_ZOOM);
    });

  return { gesture: Gesture.Simultaneous(pinch, pan, doubleTap), size, page, swipe, scale, x, y };
}
