/*
 * Drives the drag logic with made-up finger positions and records what it reports. `createDial`
 * logs the callbacks as words in one list, so the tests check their order as well as their values,
 * and `turn` moves the finger along the ring in small steps. A gesture runs through `begin`,
 * several `move` calls and `end`.
 */
import { createDialDrag, type DialInput } from "./dialDrag";
import { getTimerDialKnobPosition, TIMER_DIAL_RADIUS_RATIO } from "./timerDialGeometry";

const SIZE = 300;

/**
 * Starts at 25 minutes on a scale from 5 to 60, hence the progress of (25 - 5) / (60 - 5) = 20 /
 * 55.
 */
function createDial(overrides: Partial<DialInput> = {}) {
  const calls: string[] = [];
  const input: DialInput = {
    value: 25,
    maxMinutes: 60,
    activeProgress: 20 / 55,
    size: SIZE,
    disabled: false,
    onChange: (minutes) => calls.push(`change ${minutes}`),
    onChangeComplete: (minutes) => calls.push(`complete ${minutes}`),
    onUserDragComplete: () => calls.push("dragged"),
    onDragStateChange: (dragging) => calls.push(dragging ? "down" : "up"),
    ...overrides,
  };
  // Collects the progress drawn during a drag; the null at the end gives the dial back to its
  // running value.
  const drawn: (number | null)[] = [];
  return { drag: createDialDrag(input, (progress) => drawn.push(progress)), calls, drawn };
}

function at(progress: number) {
  return getTimerDialKnobPosition(progress, SIZE / 2, SIZE * TIMER_DIAL_RADIUS_RATIO);
}

/**
 * Steps of 0.02 keep neighbouring points close, as a real finger would. The last move lands
 * exactly on `to`, since the loop stops within one step of it.
 */
function turn(drag: ReturnType<typeof createDial>["drag"], from: number, to: number) {
  const step = Math.sign(to - from) * 0.02;
  for (let progress = from; Math.abs(to - progress) > 0.02; progress += step) drag.move(at(progress));
  drag.move(at(to));
}

test("a turn reports its value once and then that it is done", () => {
  const { drag, calls, drawn } = createDial();
  drag.begin(at(20 / 55));
  turn(drag, 20 / 55, 40 / 55);
  drag.end();
  // 40 / 55 of the way is 40 + 5 = 45 minutes. The values passed on the way are not reported.
  expect(calls).toEqual(["down", "change 45", "up", "complete 45", "dragged"]);
  expect(drawn.at(-1)).toBeNull();
});

test.each([
  ["lower right", 0, "change 5"],
  ["lower left", 1, "change 60"],
])("a finger that goes on past the %s end stays there until it comes back", (_end, end, last) => {
  const { drag, calls } = createDial();
  // The middle of the lower edge, below the gap between the two ends of the ring.
  const beyond = { x: SIZE / 2, y: SIZE };
  drag.begin(at(20 / 55));
  turn(drag, 20 / 55, end);
  drag.move(beyond);
  drag.end();
  expect(calls).toContain(last);
});

test("a touch that changes nothing completes nothing", () => {
  const { drag, calls } = createDial();
  drag.begin(at(20 / 55));
  // Out to 35 minutes and back to 25, so the value at release equals the one at the start.
  turn(drag, 20 / 55, 30 / 55);
  turn(drag, 30 / 55, 20 / 55);
  drag.end();
  expect(calls).toEqual(["down", "up"]);
});

test("the plate, the gap and a dial at rest leave the touch to others", () => {
  const { drag } = createDial();
  // One point on the ring, then the centre, then the gap straight below at the ring's own radius.
  expect(drag.accepts(at(0.8))).toBe(true);
  expect(drag.accepts({ x: SIZE / 2, y: SIZE / 2 })).toBe(false);
  expect(drag.accepts({ x: SIZE / 2, y: SIZE / 2 + SIZE * TIMER_DIAL_RADIUS_RATIO })).toBe(false);
  expect(createDial({ disabled: true }).drag.accepts(at(0.8))).toBe(false);
});
