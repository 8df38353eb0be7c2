/*
 * Drives the scroll keeper through a view that only records its offset, with fake timers to run
 * its frames. Each test opens a thread of 800 in a viewport of 500, then grows or drags it and
 * reads where it stands.
 */
import { createThreadScroll } from "./threadScroll";

const VIEWPORT = 500;
const QUESTION_AT = 700;

function openThread() {
  jest.useFakeTimers();
  const scroll = createThreadScroll();
  const place = { offset: 0, content: 0, viewport: VIEWPORT };
  const attach = () =>
    scroll.attach({
      scrollTo: (offset) => void (place.offset = offset),
      scrollToEnd: () => void (place.offset = Math.max(0, place.content - VIEWPORT)),
      offsetOf: () => QUESTION_AT,
      checkDrag() {},
      forgetDrag() {},
    });
  const detach = attach();
  scroll.viewportResized(VIEWPORT);
  function grow(content: number) {
    place.content = content;
    scroll.contentResized(content);
    // The scroll waits for an animation frame, so an offset read before this would be the old one.
    jest.runOnlyPendingTimers();
    return place.offset;
  }
  function drag(offset: number) {
    scroll.dragStarted();
    place.offset = offset;
    scroll.scrolled(place);
    scroll.dragEnded(place);
  }
  grow(800);
  return { scroll, place, grow, drag, attach, detach };
}

afterEach(() => jest.useRealTimers());

test("a growing answer is followed until its question has reached the top", () => {
  const { scroll, grow } = openThread();
  scroll.followAnswer(() => "question");
  // At 1000 the end lies at 500, short of the question at 700; from 1300 on it would lie beyond.
  expect([grow(1000), grow(1300), grow(4000)]).toEqual([500, QUESTION_AT, QUESTION_AT]);
});

test("a reader who has scrolled up stays, is offered the way back, and follows again from near the end", () => {
  const { scroll, grow, drag } = openThread();
  scroll.followAnswer(() => "question");
  drag(100);
  expect([grow(801), scroll.latestShown.get()]).toEqual([100, false]);
  expect([grow(2000), scroll.latestShown.get()]).toEqual([100, true]);
  // Leaves exactly 48 below the viewport, which still counts as near the end.
  drag(2000 - VIEWPORT - 48);
  expect([grow(3000), scroll.latestShown.get()]).toEqual([2500, false]);
});

test("the reader's place outlasts a look at the wallet", () => {
  const { place, grow, drag, attach, detach } = openThread();
  drag(120);
  detach();
  place.offset = 0;
  attach();
  expect(grow(800)).toBe(120);
});
