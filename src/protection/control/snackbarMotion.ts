/*
 * Drives the bar's opacity and position and decides which way of leaving counts. The flag
 * isLeaving stops a second exit and further dragging, and isDismissed keeps the report to a single
 * call. claim() sets both, so neither the timeout nor the unmount reports a dismissal after the
 * button was used.
 */
import { Animated, Easing, PanResponder, type PanResponderGestureState } from "react-native";
import { useNativeDriver } from "@/platform/view/animation";

const STAY_MS = 7000;
const RISE = 24;

type Swipe = Pick<PanResponderGestureState, "dx" | "dy" | "vx" | "vy">;

/**
 * Only right and down count: a dx of 50 dismisses, a dx of -50 does not. A flick with a vx of 0.6
 * is enough at a short distance.
 */
export function isDismissingSwipe({ dx, dy, vx, vy }: Swipe): boolean {
  return dx > 40 || dy > 32 || vx > 0.5 || vy > 0.5;
}

interface Owner {
  reduceMotion: boolean;
  onDismiss(): void;
}

/** The life of the offer's bar: in, out by time or by a swipe, and one dismissal however it goes. */
export function createSnackbarMotion(first: Owner) {
  // Read at the time of each call, so update() also reaches the timer and handlers already made.
  let owner = first;
  let isLeaving = false;
  let isDismissed = false;
  const opacity = new Animated.Value(0);
  const x = new Animated.Value(0);
  const y = new Animated.Value(first.reduceMotion ? 0 : RISE);

  const move = (value: Animated.Value, toValue: number, ms: number) =>
    Animated.timing(value, {
      toValue,
      duration: owner.reduceMotion ? 0 : ms,
      easing: Easing.out(Easing.cubic),
      useNativeDriver,
    });

  function dismiss() {
    if (isDismissed) return;
    isDismissed = true;
    owner.onDismiss();
  }

  // The argument is how far the bar was already pulled down: let go at 40, it sinks on to 64
  // instead of jumping back up to 24.
  function leave(from = 0) {
    if (isLeaving) return;
    isLeaving = true;
    const drop = owner.reduceMotion ? 0 : from + RISE;
    Animated.parallel([move(opacity, 0, 180), move(y, drop, 180)]).start(dismiss);
  }

  function place(dx: number, dy: number) {
    if (isLeaving || owner.reduceMotion) return;
    x.setValue(Math.max(0, dx));
    y.setValue(Math.max(0, dy));
  }

  return {
    style: { opacity, transform: [{ translateX: x }, { translateY: y }] },
    handlers: PanResponder.create({
      // Up to 8 points the movement is not taken over, so a slightly shaky tap still reaches the
      // button.
      onMoveShouldSetPanResponder: (_event, { dx, dy }) => !isLeaving && (dx > 8 || dy > 8),
      onPanResponderMove: (_event, { dx, dy }) => place(dx, dy),
      onPanResponderRelease(_event, swipe) {
        if (isDismissingSwipe(swipe)) leave(Math.max(0, swipe.dy));
        else if (!isLeaving) Animated.parallel([move(x, 0, 160), move(y, 0, 160)]).start();
      },
      onPanResponderTerminate: () => place(0, 0),
    }).panHandlers,
    update: (next: Owner) => void (owner = next),
    /** Whether the button may still act; if so, no dismissal follows. */
    claim(): boolean {
      if (isLeaving) return false;
      isLeaving = isDismissed = true;
      return true;
    },
    show(): () => void {
      Animated.parallel([move(opacity, 1, 220), move(y, 0, 220)]).start();
      const timer = setTimeout(() => leave(), STAY_MS);
      return () => {
        clearTimeout(timer);
        // Stopping an exit halfway can already call dismiss through its end callback; the flag
        // keeps the call below from reporting twice.
        [opacity, x, y].forEach((value) => value.stopAnimation());
        dismiss();
      };
    },
  };
}
