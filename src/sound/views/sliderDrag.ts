import { clamp } from "@/core/clamp";
/** Points of movement below which a touch may still be a tap. */
export const sliderDragSlop = 6;

type SliderDrag = "pending" | "horizontal" | "vertical";

/** A vertical touch belongs to the list or the sheet round the slider. */
export function classifySliderDrag(dx: number, dy: number): SliderDrag {
  const horizontal = Math.abs(dx);
  const vertical = Math.abs(dy);
  if (Math.max(horizontal, vertical) < sliderDragSlop) return "pending";
  return horizontal > vertical ? "horizontal" : "vertical";
}

interface Track {
  left: number;
  width: number;
}

interface Slider {
  /** Calls back with the track's place in the window. */
  measure(done: (track: Track) => void): void;
  /** Moves the knob. */
  show(level: number): void;
  report(level: number): void;
}

/** One touch after another on a slider: what it shows at once, and what it reports when. */
export function createSliderTouch() {
  let slider: Slider | null = null;
  let track: Track = { left: 0, width: 1 };
  let drag: SliderDrag = "pending";
  let level = 0;
  let frame: number | null = null;

  function measure(then = () => {}) {
    slider?.measure((measured) => {
      track = measured;
      then();
    });
  }
  function moveTo(x: number) {
    level = clamp((x - track.left) / track.width, 0, 1);
    slider?.show(level);
  }
  function reportNow() {
    if (frame !== null) cancelAnimationFrame(frame);
    frame = null;
    slider?.report(level);
  }
  function end() {
    const ended = drag;
    drag = "pending";
    if (ended === "horizontal") reportNow();
    return ended;
  }

  return {
    connect: (next: Slider) => void (slider = next),
    isDragging: () => drag === "horizontal",
    /** The level has changed from outside; a finger on the knob goes before. */
    follow(next: number) {
      if (drag === "horizontal") return;
      level = next;
      slider?.show(next);
    },
    begin() {
      drag = "pending";
      measure();
    },
    move(x: number, dx: number, dy: number) {
      if (drag === "pending") drag = classifySliderDrag(dx, dy);
      if (drag !== "horizontal") return;
      moveTo(x);
      frame ??= requestAnimationFrame(reportNow);
    },
    /** `startX`: where a tap set the finger down. */
    release(startX: number) {
      if (end() !== "pending") return;
      measure(() => {
        moveTo(startX);
        reportNow();
      });
    },
    /** Another element has taken the touch. */
    lose: () => void end(),
    dispose() {
      if (frame !== null) cancelAnimationFrame(frame);
      slider = null;
    },
  };
}
