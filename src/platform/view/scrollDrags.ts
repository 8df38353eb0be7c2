import type { ScrollView } from "react-native";

export interface ScrollPlace {
  offset: number;
  content: number;
  viewport: number;
}

export interface DragListener {
  dragStarted(): void;
  dragEnded(place: ScrollPlace): void;
}

export interface DragWatch {
  /** Looks at once whether the user has scrolled, which an event would tell only a frame later. */
  check(): void;
  /** The app has scrolled, or is about to: the present place is its own, and no drag goes on. */
  takeOver(): void;
  stop(): void;
}

function nothing() {}

/** Tells of the user's scrolling where a scroll view does not; a phone's has its own events for it. */
export function watchDrags(_view: ScrollView, _listener: DragListener): DragWatch {
  return { check: nothing, takeOver: nothing, stop: nothing };
}

export const keyboardDismissMode: "on-drag" | "none" = "on-drag";
