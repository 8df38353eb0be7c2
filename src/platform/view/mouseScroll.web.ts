/** A press that moves less than this is a click. */
const DRAG_SLOP = 6;
/** Turns of the wheel that follow each other within this time are one movement. */
const WHEEL_PAUSE_MS = 250;
const LINE_HEIGHT = 16;

/** Lets a mouse, which has no way to move sideways, scroll every sideways strip: by its wheel and by dragging. */
export function enableMouseScroll(): void {
  scrollByWheel();
  scrollByDrag();
}

function scrollByWheel() {
  let pageScrolledAt = -Infinity;
  document.addEventListener(
    "wheel",
    (event) => {
      if (event.ctrlKey || Math.abs(event.deltaX) >= Math.abs(event.deltaY)) return;
      const distance = event.deltaY * (event.deltaMode === event.DOM_DELTA_PIXEL ? 1 : LINE_HEIGHT);
      // A strip that passes under the pointer must not stop the page that is being scrolled.
      const isPageMoving = event.timeStamp - pageScrolledAt < WHEEL_PAUSE_MS;
      const strip = isPageMoving ? null : stripUnderWheel(event.target);
      if (strip && turn(strip, distance)) event.preventDefault();
      else pageScrolledAt = event.timeStamp;
    },
    { capture: true, passive: false },
  );
}

/** Down leads on, and that is to the left. False at the strip's end, where the page takes over. */
function turn(strip: HTMLElement, distance: number): boolean {
  const before = strip.scrollLeft;
  strip.scrollBy({ left: -distance });
  return strip.scrollLeft !== before;
}

function scrollByDrag() {
  let drag: { strip: HTMLElement; x: number; y: number; scrollLeft: number; isMoving: boolean } | null = null;

  function begin(event: PointerEvent) {
    const isField = event.target instanceof Element && event.target.closest("input, textarea");
    const strip =
      event.pointerType === "mouse" && event.button === 0 && !isField && stripAround(event.target);
    drag = strip
      ? { strip, x: event.clientX, y: event.clientY, scrollLeft: strip.scrollLeft, isMoving: false }
      : null;
  }

  function move(event: PointerEvent) {
    if (!drag) return;
    const dx = event.clientX - drag.x;
    if (!drag.isMoving) {
      if (Math.abs(dx) < Math.max(DRAG_SLOP, Math.abs(event.clientY - drag.y))) return;
      drag.isMoving = true;
      // A strip of pages would jump back to its page at every step.
      Object.assign(drag.strip.style, { scrollSnapType: "none", userSelect: "none" });
      getSelection()?.removeAllRanges();
    }
    drag.strip.scrollLeft = drag.scrollLeft - dx;
  }

  function end() {
    if (drag?.isMoving) {
      Object.assign(drag.strip.style, { scrollSnapType: "", userSelect: "" });
      // The card that was held moved with the pointer, so the browser takes the release for a click on it.
      document.addEventListener("click", swallow, true);
      setTimeout(() => document.removeEventListener("click", swallow, true));
    }
    drag = null;
  }

  document.addEventListener("pointerdown", begin, true);
  document.addEventListener("pointermove", move, true);
  document.addEventListener("pointerup", end, true);
  document.addEventListener("pointercancel", end, true);
  // Or a picture in the strip would be dragged out of the page.
  document.addEventListener("dragstart", (event) => drag && event.preventDefault(), true);
}

function swallow(event: Event) {
  event.preventDefault();
  event.stopPropagation();
}

function scrollsSideways(element: HTMLElement): boolean {
  return element.scrollWidth > element.clientWidth && /auto|scroll/.test(getComputedStyle(element).overflowX);
}

function scrollsDown(element: HTMLElement): boolean {
  return (
    element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY)
  );
}

function closest(target: EventTarget | null, matches: (element: HTMLElement) => boolean): HTMLElement | null {
  for (let node = target instanceof Element ? target : null; node; node = node.parentElement) {
    if (node instanceof HTMLElement && matches(node)) return node;
  }
  return null;
}

function stripAround(target: EventTarget | null): HTMLElement | null {
  return closest(target, scrollsSideways);
}

/** A list inside a strip keeps the wheel for itself. */
function stripUnderWheel(target: EventTarget | null): HTMLElement | null {
  const nearest = closest(target, (element) => scrollsSideways(element) || scrollsDown(element));
  return nearest && !scrollsDown(nearest) ? nearest : null;
}
