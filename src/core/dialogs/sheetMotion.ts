import {
  cancelAnimation,
  Easing,
  makeMutable,
  withDelay,
  withSequence,
  withSpring,
  withTiming,
} from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { endDoubleTap } from "@/core/kit/LayerGuard";

/** The way out ends this far below the window, and the way in starts this far below the surface. */
export const EXIT_OFFSET = 80;
export const EXIT_DURATION_MS = 220;
export const BACKDROP_FADE_MS = 180;
/** A dialog that its owner keeps visible comes back after this time. */
export const RESTORE_DELAY_MS = 320;

const SLIDE_IN_MS = 300;
const snapBack = { damping: 23, mass: 0.8, stiffness: 260 };
const nudgeBack = { damping: 18, mass: 0.72, stiffness: 250 };

interface SheetOwner {
  interactionEnabled: boolean;
  /** Every change at once, without a movement. */
  isInstant: boolean;
  animationScale: number;
  windowHeight: number;
  onDismiss?: () => void;
  onDismissRequest?: (proceed: () => void) => void;
}

/** Moves one shown dialog. Its offset and its backdrop live on the animation thread. */
export type SheetMotion = ReturnType<typeof createSheetMotion>;

export function createSheetMotion() {
  const offset = makeMutable(0);
  const backdrop = makeMutable(0);
  /** What the gestures on the animation thread read: no drag moves the dialog. */
  const isLocked = makeMutable(false);
  const isDragged = makeMutable(false);
  let owner: SheetOwner = {
    interactionEnabled: true,
    isInstant: false,
    animationScale: 1,
    windowHeight: 0,
  };
  let isOpen = false;
  let isDismissing = false;
  let restoreTimer: ReturnType<typeof setTimeout> | undefined;

  function setDismissing(next: boolean) {
    isDismissing = next;
    isLocked.set(next || !owner.interactionEnabled);
  }

  function timing(duration: number) {
    return { duration: duration * owner.animationScale, easing: Easing.out(Easing.cubic) };
  }

  function fadeInBackdrop() {
    backdrop.set(owner.isInstant ? 1 : withTiming(1, timing(BACKDROP_FADE_MS)));
  }

  function restore() {
    if (!isDismissing) offset.set(owner.isInstant ? 0 : withSpring(0, snapBack));
  }

  function comeBack() {
    if (!isOpen || !isDismissing) return;
    setDismissing(false);
    fadeInBackdrop();
    restore();
  }

  function finishExit() {
    if (!isOpen) return;
    owner.onDismiss?.();
    clearTimeout(restoreTimer);
    restoreTimer = setTimeout(comeBack, RESTORE_DELAY_MS);
  }

  function endExit(isComplete: boolean) {
    if (isComplete) finishExit();
    else comeBack();
  }

  function exit() {
    if (isDismissing || !owner.interactionEnabled) return;
    setDismissing(true);
    // From the touch on: once the dialog has left, the next touch is meant for the page.
    endDoubleTap();
    lightImpactFeedback();
    const below = owner.windowHeight + EXIT_OFFSET;
    if (owner.isInstant) {
      backdrop.set(0);
      offset.set(below);
      finishExit();
      return;
    }
    backdrop.set(withTiming(0, timing(BACKDROP_FADE_MS)));
    offset.set(
      withTiming(below, timing(EXIT_DURATION_MS), (isComplete) => {
        "worklet";
        scheduleOnRN(endExit, isComplete === true);
      }),
    );
  }

  return {
    offset,
    backdrop,
    isLocked,
    isDragged,
    restore,

    update(next: SheetOwner) {
      owner = next;
      setDismissing(isDismissing);
    },

    /** In place, with a small movement the first time that tells it can be dragged. */
    appear(withNudge: boolean) {
      isOpen = true;
      setDismissing(false);
      offset.set(0);
      backdrop.set(0);
      fadeInBackdrop();
      if (!withNudge || owner.isInstant) return;
      const down = withTiming(9, { duration: 130, easing: Easing.out(Easing.cubic) });
      offset.set(withDelay(280, withSequence(down, withSpring(0, nudgeBack))));
    },

    /** Out of sight until its height is known and `slideIn` is called. */
    waitBelow() {
      isOpen = true;
      setDismissing(false);
      offset.set(owner.windowHeight);
      backdrop.set(0);
    },

    slideIn(height: number) {
      if (isDismissing) return;
      fadeInBackdrop();
      offset.set(owner.isInstant ? 0 : height + EXIT_OFFSET);
      if (!owner.isInstant) offset.set(withTiming(0, timing(SLIDE_IN_MS)));
    },

    /** The owner may have a word first, while the dialog is back at rest. */
    dismiss() {
      if (isDismissing || !owner.interactionEnabled) return;
      if (!owner.onDismissRequest) return exit();
      restore();
      owner.onDismissRequest(exit);
    },

    close() {
      isOpen = false;
      if (!isDismissing) endDoubleTap();
      clearTimeout(restoreTimer);
      cancelAnimation(offset);
      cancelAnimation(backdrop);
    },
  };
}
