import type { ScrollView } from "react-native";
import type { DragListener, DragWatch } from "./scrollDrags";

/** Scrolling that rests for this long has ended. */
const REST_MS = 150;

/** A browser tells only that it has scrolled: what the app did not cause counts as a drag. */
export function watchDrags(view: ScrollView, listener: DragListener): DragWatch {
  const node = view.getScrollableNode() as HTMLElement;
  // Or the browser would scroll by itself when a row above changes its height.
  node.style.overflowAnchor = "none";
  let known = node.scrollTop;
  let rest: ReturnType<typeof setTimeout> | null = null;

  function check() {
    const place = { offset: node.scrollTop, content: node.scrollHeight, viewport: node.clientHeight };
    // Content that gets shorter takes the view along.
    const expected = Math.min(known, place.content - place.viewport);
    known = place.offset;
    if (Math.abs(place.offset - expected) <= 1) return;
    if (rest === null) listener.dragStarted();
    else clearTimeout(rest);
    rest = setTimeout(() => {
      rest = null;
      listener.dragEnded(place);
    }, REST_MS);
  }

  node.addEventListener("scroll", check, { passive: true });
  // The event comes a frame late: by then content that shrank may have grown again, as if the user had scrolled up.
  const changes = new MutationObserver(check);
  changes.observe(node, { childList: true, characterData: true, subtree: true });
  const sizes = new ResizeObserver(check);
  for (const box of [node, ...node.children]) sizes.observe(box);
  return {
    check,
    takeOver() {
      known = node.scrollTop;
      if (rest !== null) clearTimeout(rest);
      rest = null;
    },
    stop() {
      node.removeEventListener("scroll", check);
      changes.disconnect();
      sizes.disconnect();
      if (rest !== null) clearTimeout(rest);
    },
  };
}

/** Here "on-drag" takes the focus from a field at every scroll, the app's own among them. */
export const keyboardDismissMode: "on-drag" | "none" = "none";
