/*
 * Drives the feedback object without React: `begin` opens an action, the function it returns
 * delivers the cue, and `set` stands for a new render of the scene.
 */
import { createMindDumpFeedback } from "./mindDumpFeedback";

beforeEach(() => jest.useFakeTimers());

function open() {
  // Returning true matters: a kind counts as spoken only if `play` accepts the cue.
  const play = jest.fn(() => true);
  const feedback = createMindDumpFeedback();
  const set = (change = {}) => feedback.follow({ focused: true, active: true, held: false, play, ...change });
  set();
  return { ...feedback, set, play };
}

test("a kind is spoken once in a visit", () => {
  const { begin, set, play } = open();
  begin("saved")("saved1");
  begin("saved")("saved2");
  expect(play).toHaveBeenCalledTimes(1);
  // Losing focus ends the visit and forgets the spoken kinds.
  set({ focused: false, active: false });
  set();
  begin("saved")("saved2");
  expect(play).toHaveBeenLastCalledWith("saved2", true, true);
});

test.each([
  ["a short wait", 1, () => jest.advanceTimersByTime(1199)],
  ["a long wait", 0, () => jest.advanceTimersByTime(1200)],
  ["typing", 0, ({ cancel }: ReturnType<typeof open>) => cancel()],
  ["the sheet", 0, ({ set }: ReturnType<typeof open>) => set({ active: false, held: true })],
])("after %s a cue behind the keyboard is spoken %i times", (_, times, meanwhile) => {
  const feedback = open();
  // Holding the scene makes the cue wait; the later `set()` releases it, unless 1200 ms have
  // passed or it was cancelled.
  feedback.set({ held: true });
  feedback.begin("saved")("saved1");
  meanwhile(feedback);
  feedback.set();
  expect(feedback.play).toHaveBeenCalledTimes(times);
});
