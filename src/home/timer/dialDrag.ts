/*
 * Turns the movement of one finger on a ring into whole minutes between DIAL_MIN_MINUTES and a
 * top. The drag lives in a closure: begin records where it starts, move adds up the turning, a
 * frame callback reports the minutes, and end or abandon clears it. The functions read the latest
 * input when they run, so update may swap values and callbacks in mid-drag.
 */
import { clamp } from "@/core/clamp";
import { lightImpactFeedback, wheelTickFeedback } from "@/core/kit/hapticFeedback";
import {
  getNextTimerDialProgress,
  getTimerDialTouchAngle,
  isPointNearTimerDialKnob,
  isPointOnTimerDialTrack,
  type Point,
  snapTimerDialMinutes,
  TIMER_DIAL_CENTER_PLATE_RATIO,
  TIMER_DIAL_RADIUS_RATIO,
} from "./timerDialGeometry";

export const DIAL_MIN_MINUTES = 5;

const KNOB_HIT_RADIUS = 38;
const TRACK_OUTER_MARGIN = 30;
const TRACK_INNER_MARGIN = 2;
const GAP_TOLERANCE = 10;
const TICK_INTERVAL_MS = 64;

export interface DialInput {
  value: number;
  maxMinutes: number;
  activeProgress: number;
  size: number;
  disabled: boolean;
  onChange: (minutes: number) => void;
  onChangeComplete?: (minutes: number) => void;
  onUserDragComplete?: () => void;
  onDragStateChange?: (dragging: boolean) => void;
}

/**
 * A maximum under 5 is raised to 5, so the range cannot turn negative.
 */
export function getDialTop(maxMinutes: number): number {
  return Math.max(DIAL_MIN_MINUTES, maxMinutes);
}

function getDialFraction(minutes: number, top: number): number {
  // With a top of 5 the range is empty and the division would be by zero, so the ring counts as
  // full. With a top of 60, 30 minutes give 25 / 55, about 0.45.
  return top === DIAL_MIN_MINUTES ? 1 : clamp((minutes - DIAL_MIN_MINUTES) / (top - DIAL_MIN_MINUTES), 0, 1);
}

function canTouchDial(point: Point, { activeProgress, disabled, size }: DialInput): boolean {
  if (disabled) return false;
  const centre = size / 2;
  const radius = size * TIMER_DIAL_RADIUS_RATIO;
  const inner = (size * TIMER_DIAL_CENTER_PLATE_RATIO) / 2 + TRACK_INNER_MARGIN;
  // The knob's reach counts as well, so it can be caught where the track alone refuses, such as
  // inside the gap.
  return (
    isPointNearTimerDialKnob(point, activeProgress, centre, radius, KNOB_HIT_RADIUS) ||
    isPointOnTimerDialTrack(point, centre, inner, radius + TRACK_OUTER_MARGIN, GAP_TOLERANCE)
  );
}

/**
 * One finger on the ring. It turns smoothly while the value moves by whole minutes, told at most
 * once a frame. `draw` gets the progress to show, or null when the dial follows its owner again.
 */
export function createDialDrag(first: DialInput, draw: (progress: number | null) => void) {
  let input = first;
  let drag: { start: number; reported: number; angle: number; progress: number; moved: boolean } | null =
    null;
  let frame: number | null = null;
  let lastTick = 0;

  function cancelFrame() {
    if (frame !== null) cancelAnimationFrame(frame);
    frame = null;
  }

  function report(withTick: boolean) {
    if (!drag) return;
    const top = getDialTop(input.maxMinutes);
    // Progress 0.5 with a top of 60 gives 32.5 before snapping. drag.progress itself stays
    // unrounded, so small movements add up.
    const raw = DIAL_MIN_MINUTES + drag.progress * (top - DIAL_MIN_MINUTES);
    const snapped = snapTimerDialMinutes(raw, drag.start, DIAL_MIN_MINUTES, top);
    const minutes = clamp(Math.round(snapped), DIAL_MIN_MINUTES, top);
    draw(getDialFraction(minutes, top));
    if (minutes === drag.reported) return;
    drag.reported = minutes;
    input.onChange(minutes);
    const now = performance.now();
    if (withTick && now - lastTick >= TICK_INTERVAL_MS) {
      lastTick = now;
      wheelTickFeedback();
    }
  }

  return {
    update: (next: DialInput) => void (input = next),
    isDragging: () => drag !== null,
    accepts: (point: Point) => canTouchDial(point, input),
    begin(point: Point) {
      cancelFrame();
      lastTick = 0;
      const progress = clamp(input.activeProgress, 0, 1);
      drag = {
        start: input.value,
        reported: input.value,
        angle: getTimerDialTouchAngle(point, input.size / 2),
        progress,
        moved: false,
      };
      draw(progress);
      input.onDragStateChange?.(true);
    },
    move(point: Point) {
      if (!drag) return;
      const angle = getTimerDialTouchAngle(point, input.size / 2);
      // Adds only the turn since the last touch, so the knob does not jump to the finger.
      drag.progress = getNextTimerDialProgress(drag.progress, drag.angle, angle);
      drag.angle = angle;
      drag.moved = true;
      // Moves that arrive before the frame share it, and report then reads the newest progress.
      frame ??= requestAnimationFrame(() => {
        frame = null;
        report(true);
      });
    },
    end() {
      if (!drag) return;
      cancelFrame();
      // The cancelled frame may have held the last movement, so it is reported now; a touch that
      // did not move leaves the value alone.
      if (drag.moved) report(false);
      const { start, reported } = drag;
      // Cleared before the callbacks, so isDragging is already false when they run.
      drag = null;
      draw(null);
      input.onDragStateChange?.(false);
      // A return to the starting minute counts as no change, even if onChange was called on the
      // way.
      if (reported === start) return;
      lightImpactFeedback();
      input.onChangeComplete?.(reported);
      input.onUserDragComplete?.();
    },
    /** The dial goes away under the finger. */
    abandon() {
      cancelFrame();
      if (!drag) return;
      drag = null;
      input.onDragStateChange?.(false);
    },
  };
}
