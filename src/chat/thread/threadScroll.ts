import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import type { ScrollPlace } from "@/platform/view/scrollDrags";

export const NEAR_END_DISTANCE = 48;

/** The drawn thread. None of its scrolls is animated. */
export interface ThreadView {
  scrollTo(offset: number): void;
  scrollToEnd(): void;
  /** The offset at which the line stands just under the header; null while it is not drawn. */
  offsetOf(lineId: string): number | null;
  /** Reports a drag that has begun and was not told yet. */
  checkDrag(): void;
  forgetDrag(): void;
}

/**
 * Keeps the thread at its end until the user scrolls away. After a send it follows only until the
 * question has reached the top, so that a long answer is read from its beginning.
 */
export function createThreadScroll() {
  const latestShown = createSignal(false);
  let view: ThreadView | null = null;
  let isFollowing = true;
  let isDragged = false;
  let findQuestion: (() => string | null) | null = null;
  let frame: number | null = null;
  let place: ScrollPlace = { offset: 0, content: 0, viewport: 0 };
  /** Where the reader was when another view took the thread's place. */
  let restoreTo: number | null = null;

  function follow() {
    if (frame !== null) return;
    frame = requestAnimationFrame(() => {
      frame = null;
      view?.checkDrag();
      if (!view || !isFollowing || isDragged) return;
      const question = findQuestion?.() ?? null;
      const target = question === null ? null : view.offsetOf(question);
      if (target === null || place.content - place.viewport <= target) view.scrollToEnd();
      else view.scrollTo(target);
    });
  }

  function toEnd() {
    view?.forgetDrag();
    isFollowing = true;
    isDragged = false;
    findQuestion = null;
    restoreTo = null;
    latestShown.set(false);
    follow();
  }

  function settle(at: ScrollPlace) {
    isFollowing = isNearEnd(at);
    if (isFollowing) latestShown.set(false);
  }

  return {
    latestShown: latestShown as ReadonlySignal<boolean>,
    toEnd,

    /** `question` names the line to keep in sight, once its answer has begun. */
    followAnswer(question: () => string | null) {
      toEnd();
      findQuestion = question;
    },

    /** For what the user has unfolded in order to read it. */
    stay() {
      isFollowing = false;
    },

    attach(drawn: ThreadView): () => void {
      view = drawn;
      return () => {
        view = null;
        isDragged = false;
        restoreTo = isFollowing ? null : place.offset;
      };
    },

    scrolled(at: ScrollPlace) {
      place = { ...place, offset: at.offset };
      if (isNearEnd(at)) settle(at);
    },

    dragStarted() {
      isDragged = true;
      findQuestion = null;
      restoreTo = null;
    },

    dragEnded(at: ScrollPlace) {
      isDragged = false;
      settle(at);
    },

    /** A phone also reports the end of the app's own scrolls so. */
    momentumEnded(at: ScrollPlace) {
      if (findQuestion === null) settle(at);
    },

    contentResized(content: number) {
      const hasGrown = content > place.content + 1;
      place = { ...place, content };
      view?.checkDrag();
      if (restoreTo !== null) view?.scrollTo(restoreTo);
      restoreTo = null;
      if (isFollowing && !isDragged) follow();
      else if (hasGrown) latestShown.set(true);
    },

    viewportResized(viewport: number) {
      place = { ...place, viewport };
      if (isFollowing) follow();
    },
  };
}

function isNearEnd({ offset, content, viewport }: ScrollPlace): boolean {
  return content - offset - viewport <= NEAR_END_DISTANCE;
}
